import type { VipCardSetting, VipSubCard } from '@/core/records/vip-card'
import { picture } from '../../pictures'

/** What the super member card gives, and on what. */
export const vipCard = {
  discount: 9,
  is_free_delivery: 1 as const,
  type_info: { all: false, ignore_goods: [], ignore_cats: [], cats: [4], goods: [205, 301, 504, 701] },
}

type SoldCard = Pick<VipSubCard, 'id' | 'name' | 'price' | 'expire_day' | 'send_integral_num' | 'send_balance'> & { coupons: number[]; cards: number[] }

/** The times for which it is sold; coupons and card vouchers by the mall's ids. */
export const subCards: SoldCard[] = [
  { id: 1, name: '月卡', price: '15.00', expire_day: 30, send_integral_num: 0, send_balance: 0, coupons: [], cards: [] },
  { id: 2, name: '季卡', price: '39.00', expire_day: 90, send_integral_num: 100, send_balance: '5.00', coupons: [1], cards: [] },
  { id: 3, name: '年卡', price: '128.00', expire_day: 365, send_integral_num: 300, send_balance: '10.00', coupons: [1, 2, 4], cards: [2] },
]

const icon = (of: string, name: string) => ({ img: picture({ of, view: 'icon', bg: 'cream', w: 120, h: 120 }), name })
const usual = (name: string) => `statics/img/app/vip_card/${name}.png`

export const vipSetting: VipCardSetting = {
  name: '拾光超级会员卡',
  is_agreement: 1,
  agreement_title: '超级会员服务协议',
  agreement_content: `<p>会员卡从付款时起生效，到期后权益自动停止，不会自动续费。</p>
<p>会员折扣用于指定分类和指定商品；自营商品的快递免运费。</p><p>会员卡一经开通，不支持退款。</p>`,
  is_order_form: 1,
  order_form: [
    { key: 'text', label: '怎么称呼您', is_required: 1, hint: '用在生日祝福里' },
    { key: 'date', label: '生日' },
  ],
  form: {
    card_bg: '#3a3331',
    head_card: usual('default-card'),
    card_color: '#fbdec7',
    vip_bg: '#fffaf3',
    vip_color: '#8a5a2b',
    vip_icon_list: [
      [icon('🧴', '洁面九折'), icon('💄', '彩妆九折'), icon('💐', '鲜花九折'), icon('🍵', '好茶九折')],
      [icon('🎧', '耳机九折'), icon('👟', '跑鞋九折'), icon('🍳', '锅具九折'), icon('🧼', '香皂九折')],
    ],
    right_list: [
      { img: usual('off'), big: '会员九折', big_color: '#4b3020', small: '美妆个护和指定商品，每一件都省', small_color: '#86694f' },
      { img: usual('free-shipping'), big: '自营包邮', big_color: '#4b3020', small: '自营商品快递免运费，不用凑单', small_color: '#86694f' },
    ],
    integral_icon: usual('integral'),
    balance_icon: usual('balance'),
    coupon_icon: usual('coupon'),
    card_icon: usual('card'),
    rubik: {
      height: 140,
      list: [
        { x: 0, y: 0, w: 174, h: 140, pic: picture({ of: '🧴', bg: 'lilac', w: 348, h: 280 }), url: '/pages/goods/list?cat_id=4', open_type: 'navigate' },
        { x: 177, y: 0, w: 174, h: 140, pic: picture({ of: '🍵', bg: 'mint', w: 348, h: 280 }), url: '/pages/goods/goods?id=205', open_type: 'navigate' },
      ],
    },
    sort: ['gift', 'right', 'member', 'rubik'],
    bottom_style_1: '#25201f',
    bottom_style_2: '#fbdec7',
    bottom_btn_style_1: '#e2a15e',
    bottom_btn_style_2: '#4b3020',
  },
}
