/*
 * Holds the configuration of the demo mall and answers the configuration request with it. The
 * function given to `keep` puts together the mall's settings, its tabs, theme and titles, and the
 * pictures and sharing rules of the neighbouring modules. The request and `mallFace` both reach it
 * through `mallConfig` with a session, so they read the same source. Literals are made anew on
 * each run of that function, whereas imported parts such as `mallPictures` are put in by
 * reference.
 */
import { $api } from '@/core/backend/api'
import type { MallConfig, NavItem } from '@/core/records/mall'
import { signInPicture } from './sign-in-picture'
import { keep, serve, type Session } from '../frame'
import { formPictures } from './form-pictures'
import { qrPicture } from '../qr'
import { mallPictures } from './mall-pictures'
import { shareSetting, shareWords } from './share'

/**
 * One picture name stands for two files: `home` gives home.png and home-active.png in the tabbar
 * folder, so a new tab needs both. The active colour equals the theme's `color` but is written
 * separately; a new theme colour has to be entered here too.
 */
const tab = (url: string, text: string, picture: string): NavItem => ({
  url,
  text,
  open_type: 'redirect',
  params: [],
  icon: `/static/image/tabbar/${picture}.png`,
  active_icon: `/static/image/tabbar/${picture}-active.png`,
  color: '#666666',
  active_color: '#ff4544',
})

/** The mall's configuration; other files and tests may change their copy. */
export const mallConfig = keep(
  (): Required<Omit<MallConfig, 'video'>> & Pick<MallConfig, 'video'> => ({
    mall: {
      name: '拾光小集',
      setting: {
        is_icon_members_grade: 1,
        is_icon_super_vip: 1,
        mall_logo_pic: '/static/image/logo.png',
        is_must_login: 0,
        is_mobile_auth: 0,
        is_official_account: 1,
        is_purchase_frame: 1,
        is_comment: 1,
        is_remind_sell_time: 1,
        is_show_stock: 1,
        is_use_stock: 1,
        isListUnderlinePrice: 1,
        is_show_hot_goods: 1,
        sell_out_pic: '',
        negotiable_text: '价格面议',
        new_good_negotiable: ['contact_tel', 'contact'],
        buy_goods_auth_text: '仅限会员购买',
        show_contact_type: 4,
        contact_type: 'contact_qy',
        contact_tel: '400-000-0000',
        web_service_url: '',
        current_customer_service: { qrcode_url: qrPicture('shiguang-kefu'), name: 'shiguang-kefu' },
        contact_customer: { url: '', enterprise_id: '', id: 1 },
      },
    },
    navbar: {
      navs: [
        tab('/pages/index/index', '首页', 'home'),
        tab('/pages/cats/cats', '分类', 'category'),
        tab('/pages/cart/cart', '购物车', 'cart'),
        tab('/pages/user-center/user-center', '我的', 'user'),
      ],
      top_background_color: '#ffffff',
      top_text_color: '#000000',
      bottom_background_color: '#ffffff',
      shadow: true,
    },
    bar_title: [
      { value: '/plugins/vip_card/index/index', new_name: '超级会员卡' },
      { value: '/plugins/check_in/index/index', new_name: '每日签到' },
      { value: '/plugins/integral_mall/index/index', new_name: '积分商城' },
      { value: '/plugins/lottery/index/index', new_name: '幸运抽奖' },
      { value: '/plugins/lottery/prize/prize', new_name: '抽奖记录' },
    ],
    auth_page: signInPicture,
    plugin: { diy: { app_image: formPictures } },
    __wxapp_img: mallPictures,
    share_setting: shareSetting,
    share_setting_custom: shareWords,
    copyright: { status: 1, description: '拾光小集 · 演示商城', sub_description: '好好生活，慢慢挑选', pic_url: '', link: {} },
    theme: {
      key: 'classic-red',
      color: '#ff4544',
      background: '#ff4544',
      border: '#ff4544',
      background_o: '#ffecec',
      main_text: '#ffffff',
      secondary_text: '#ff4544',
    },
    user_center: {},
    vip: { status: 1 },
  }),
)

// The request's own data is ignored; only the session decides which configuration goes out, and it
// goes out whole.
serve($api.index.config, (_, session) => mallConfig(session))

/** How the mall itself stands where a person could. */
export function mallFace(session: Session) {
  // Read at each call rather than once at load, so a name or logo changed in the session's
  // configuration shows from the next call on.
  const { name, setting } = mallConfig(session).mall
  return { nickname: name, avatar: setting.mall_logo_pic }
}
