/*
 * Builds the visitor's own page in two forms, a list of blocks or one fixed layout, and sends the
 * one that the session's userCenterLayout names. Both forms take their menus from menusOf, their
 * order counts from orderNums and their drawings from `icons`, so switching changes the look but
 * not the facts. The page is put together again for each request, because menus and counts depend
 * on the visitor; the drawings and the common menu entries are made once at loading. A button at
 * the desk switches the form, and the next request follows it.
 */
import { $api } from '@/core/backend/api'
import type { DiyBlock } from '@/core/records/diy'
import type { AccountBlock, FixedUserCenter, FootBlock, MenuBlock, MenuEntry, OrderBlock, UserBlock } from '@/core/records/user-center'
import { captainOf } from '../community/captains'
import { desk } from '../desk'
import { svgAddress } from '../drawing'
import { keep, serve, type Session } from '../frame'
import { shops } from '../goods/shops'
import { picture, type Backdrop } from '../pictures'
import { infoOf, visitor } from '../account/users'

/** A line drawing on a field of 24 by 24. */
const drawing = (path: string, colour = '#4a4a4a') =>
  svgAddress(`viewBox="0 0 24 24" fill="none" stroke="${colour}" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round"><path d="${path}"/>`)

/**
 * The fixed layout picks its order icons by these keys, so renaming one means changing its order
 * bar too. In the paths, 'h.01' is a line so short that the round caps turn it into a dot. The
 * circles end .01 beside their start, because SVG leaves out an arc whose two ends are the same
 * point.
 */
const icons = {
  code: drawing('M4.5 4.5h6v6h-6ZM13.5 4.5h6v6h-6ZM4.5 13.5h6v6h-6ZM14 14h.01M19 14v5.5h-5'),
  pay: drawing('M5.5 5.5h13A2.5 2.5 0 0 1 21 8v9a2.5 2.5 0 0 1-2.5 2.5h-13A2.5 2.5 0 0 1 3 17V8a2.5 2.5 0 0 1 2.5-2.5ZM3 10h18M16 15h1.5'),
  send: drawing('M12 3l8 4.5v9L12 21l-8-4.5v-9ZM4 7.5l8 4.5 8-4.5M12 12v9M8 5.3l8 4.5'),
  confirm: drawing('M2.5 6h11.5v10.5H2.5ZM14 9.5h4l3.5 3.5v3.5H14M7 18.5a1.8 1.8 0 1 0 0-.01M17.5 18.5a1.8 1.8 0 1 0 0-.01'),
  review: drawing('M5 4.5h14A2 2 0 0 1 21 6.5v8a2 2 0 0 1-2 2h-6l-4.5 4v-4H5a2 2 0 0 1-2-2v-8a2 2 0 0 1 2-2ZM8 10.5h.01M12 10.5h.01M16 10.5h.01'),
  refund: drawing('M8.5 4.5 4.5 8.5l4 4M4.5 8.5h10a5 5 0 0 1 0 10.5H8'),
  star: drawing('M12 3.5l2.6 5.4 5.9.8-4.3 4.1 1 5.9L12 16.9l-5.2 2.8 1-5.9L3.5 9.7l5.9-.8Z'),
  foot: drawing('M12 3.5a8.5 8.5 0 1 0 .01 0M12 7.5V12l3 2'),
  place: drawing('M12 21.5s7-6.2 7-11.5a7 7 0 0 0-14 0c0 5.3 7 11.5 7 11.5ZM12 7.5a2.5 2.5 0 1 0 .01 0', '#666'),
}

/**
 * Entries open by 'navigate' unless another open_type is given, as for customer service, which has
 * no link, and for the mall's office.
 */
const entry = (name: string, of: string, bg: Backdrop, link_url: string, open_type = 'navigate'): MenuEntry => ({
  name,
  icon_url: picture({ of, bg, view: 'icon', w: 120, h: 120 }),
  link_url,
  open_type,
})

/**
 * The entries that each visitor gets. menusOf copies them into a new array, so this one must not
 * be pushed to or sorted for a single visitor: it is shared by all sessions.
 */
const menus = [
  entry('领券中心', '🎫', 'peach', '/pages/coupon/list/list'),
  entry('会员中心', '👑', 'butter', '/pages/member/index/index'),
  entry('每日签到', '📅', 'mint', '/plugins/check_in/index/index'),
  entry('积分商城', '🎁', 'rose', '/plugins/integral_mall/index/index'),
  entry('好店推荐', '🛍️', 'butter', '/plugins/mch/list/list'),
  entry('送礼物', '💝', 'lilac', '/plugins/gift/index/index'),
  entry('礼品卡', '💌', 'peach', '/plugins/exchange/list/list'),
  entry('兑换中心', '🔖', 'mint', '/plugins/exchange/index/index'),
  entry('超级会员', '💎', 'cream', '/plugins/vip_card/index/index'),
  entry('红包墙', '🧧', 'peach', '/plugins/fission/index/index'),
  entry('拆红包', '🧨', 'rose', '/plugins/fxhb/detail/detail'),
  entry('九宫格抽奖', '🎰', 'lilac', '/plugins/pond/index/index'),
  entry('刮刮卡', '🎟️', 'butter', '/plugins/scratch/index/index'),
  entry('幸运抽奖', '🍀', 'mint', '/plugins/lottery/index/index'),
  entry('砍价', '🪓', 'peach', '/plugins/bargain/index/index'),
  entry('我的拼团', '🤝', 'mint', '/plugins/pt/order/order'),
  entry('我的预约', '⏰', 'sky', '/plugins/book/reservationList/reservationList'),
  entry('社区团购', '🏘️', 'mint', '/plugins/community/list/list'),
  entry('分销中心', '📣', 'sky', '/pages/share/index/index'),
  entry('素材中心', '🖼️', 'sand', '/plugins/quick_share/index/index'),
  entry('提交记录', '📝', 'cream', '/plugins/diy/list/list'),
  entry('我的账单', '🧾', 'mint', '/pages/foot/summary/summary'),
  entry('收货地址', '📍', 'rose', '/pages/address/address'),
  entry('帮助中心', '📖', 'sand', '/pages/article/article-list/article-list'),
  entry('联系客服', '🎧', 'lilac', '', 'customer_service'),
]

/** Who works for the mall, or runs a shop in it, finds the way to work here; others the way to a shop of their own. */
function menusOf(session: Session): MenuEntry[] {
  // May be nobody, hence the `?.` on each use below.
  const user = visitor(session)
  const office = entry('商城管理', '💼', 'sky', '/pages/app_admin/index/index', 'app_admin')
  const clerk = entry('核销中心', '✅', 'mint', '/plugins/clerk/index/index')
  // Captain and shop each give exactly one entry: the way to the work for those who have it, the
  // way to apply for the others.
  const captain = captainOf(user?.id, session)
    ? entry('团长中心', '🧺', 'butter', '/plugins/community/index/index')
    : entry('申请团长', '🧺', 'butter', '/plugins/community/recruit/recruit')
  const shop = shops(session).some(({ owner }) => owner === user?.id)
    ? entry('商家后台', '🏪', 'peach', '/plugins/mch/mch/myshop/myshop')
    : entry('商家入驻', '🏪', 'peach', '/plugins/mch/apply/apply')
  // The last two entries appear only for those entitled to them; an empty clerkAt has length 0 and
  // counts as no. Somebody without an account gets the 25 common entries and two more, while an
  // admin who is also a clerk gets 29 in all.
  return [...menus, captain, shop, ...(user?.clerkAt.length ? [clerk] : []), ...(user?.is_admin ? [office] : [])]
}

/** How many orders a visitor has in each state; the orders' own file tells it. */
function orderNums(session: Session): number[] {
  // Without a visitor, or without counts for one, the result is an empty array. Reading a place in
  // it then gives undefined, so `num` is undefined rather than 0.
  const user = visitor(session)
  return (user && infoOf(user, session).order_nums) ?? []
}
/**
 * Statuses count from 1, while the places in orderNums count from 0; both layouts have to shift by
 * one.
 */
const orderPage = (status: number) => `/pages/order/index/index?status=${status}`

/**
 * Naming the type, as in block<UserBlock>, has the data checked against that record; without it
 * the type is simply taken from what is passed.
 */
const block = <Data>(id: string, data: Data): DiyBlock<Data> => ({ id, data })

/**
 * The blocks are listed in the order of the page. In the order block the icons are separate
 * fields, while order_bar carries only links and counts, so its five places must keep the order
 * pay, send, confirm, review, refund. Status 3, for example, links to status=3 and takes its count
 * from place 2. The background's drawing gives up its proportions, so that its gradient can
 * stretch to any size.
 */
const blocks = (session: Session) => [
  block('background', {
    backgroundColor: '#f7f7f7',
    backgroundPicUrl: svgAddress(
      'viewBox="0 0 10 10" preserveAspectRatio="none"><linearGradient id="g" x2="0" y2="1"><stop stop-color="#ffdcd2"/><stop offset="1" stop-color="#f7f7f7"/></linearGradient><path fill="url(#g)" d="M0 0h10v10H0z"/>',
    ),
    backgroundWidth: 100,
    backgroundHeight: 45,
    position: 2,
    mode: 1,
  }),
  block<UserBlock>('user', {
    bg_style: 0,
    top_style: 1,
    top_size: 120,
    top_margin: 24,
    nickname_color: '#353535',
    nickname_size: 36,
    login_style: 1,
    general_user_text: '普通会员',
    code: 1,
    code_pic: icons.code,
    address: { status: 1, mode: 1, style: 1, pic_url: icons.place, text_color: '#666666', bg_color: '#ffffff', top_margin: 56 },
  }),
  block<AccountBlock>('account', {
    mode: 2, integral: 1, balance: 1, coupon: 1, card: 1, recharge_setting: { status: 1 }, card_bg: '#ffffff',
  }),
  block('svip', { margin: 20 }),
  block<OrderBlock>('order', {
    mode: 1,
    card_margin: 20,
    card_color: '#ffffff',
    title_color: '#353535',
    title_size: 30,
    icon_color: '#666666',
    icon_size: 24,
    pay_icon: icons.pay,
    send_icon: icons.send,
    confirm_icon: icons.confirm,
    sale_icon: icons.review,
    refund_icon: icons.refund,
    order_bar: [1, 2, 3, 4, 5].map((status) => ({ link_url: orderPage(status), num: orderNums(session)[status - 1] })),
  }),
  block<FootBlock>('foot', { card: 1, card_color: '#ffffff', style: 2, mode: 1, favorite_icon: icons.star, foot_icon: icons.foot }),
  block<MenuBlock>('menu', { show_title: 1, title: '我的服务', title_style: 2, card: 1, titleInCard: 1, card_margin: 20, menus: menusOf(session) }),
]

/**
 * Says the same as the blocks in another shape. In its order bar, icon, name, page and count are
 * matched by place alone: 'pay' at 0 gets the first name, status 1 and the first count, and
 * 'refund' at 4 gets the last name, status 5 and the fifth count. Moving one of the icons without
 * its name would mislabel the orders. The `as const` keeps the keys literal, so that TypeScript
 * accepts them for `icons`.
 */
const fixedLayout = (session: Session): FixedUserCenter => ({
  top_style: '1',
  top_pic_url: svgAddress(
    'viewBox="0 0 750 300"><linearGradient id="g"><stop stop-color="#ff6b57"/><stop offset="1" stop-color="#ff4544"/></linearGradient><path fill="url(#g)" d="M0 0h750v300H0z"/><circle cx="640" cy="40" r="190" fill="#fff" opacity=".08"/>',
  ),
  address: { status: 1, bg_color: '#ffffff', text_color: '#666666', pic_url: icons.place },
  is_foot_bar_status: 1,
  foot_bar: [
    { name: '我的收藏', icon_url: icons.star },
    { name: '我的足迹', icon_url: icons.foot },
  ],
  account_bar: {
    status: 1,
    integral: { icon: icons.star, text: '积分' },
    balance: { icon: icons.pay, text: '余额' },
    coupon: { icon: icons.review, text: '优惠券' },
  },
  is_order_bar_status: 1,
  order_bar: (['pay', 'send', 'confirm', 'review', 'refund'] as const).map((icon, at) => ({
    name: ['待付款', '待发货', '待收货', '已完成', '售后'][at],
    icon_url: icons[icon],
    link_url: orderPage(at + 1),
    open_type: 'navigate',
    num: orderNums(session)[at],
  })),
  is_menu_status: 1,
  menu_title: '我的服务',
  menu_style: 2,
  menus: menusOf(session),
})

/** Whether the mall's owner has chosen the fixed layout in place of the blocks. */
const userCenterLayout = keep(() => ({ isFixed: false }))

// The layout is read at each request, so a switch needs no restart. Only the chosen form is built.
serve($api.user.center, (_, session) => ({ title: '我的', data: userCenterLayout(session).isFixed ? fixedLayout(session) : blocks(session) }))

// The button offers the layout that isn't in use: while the fixed one is on, it sends 'blocks',
// otherwise 'fixed'. Its value and its label must therefore turn on the same flag.
desk(
  '用户中心',
  (session) => `<button name="center" value="${userCenterLayout(session).isFixed ? 'blocks' : 'fixed'}">换成${userCenterLayout(session).isFixed ? '装修' : '固定'}布局</button>`,
  ({ center }, session) => {
    // Anything but 'fixed' leads back to the blocks, which are also the layout at the start.
    userCenterLayout(session).isFixed = center === 'fixed'
    return '用户中心的布局已更换'
  },
)
