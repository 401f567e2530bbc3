import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { timeOf, timeText } from '@/core/base/time'
import type { GiftGoods, GiftGroup, GiftSummary, GiftUserOrder, GiftView, GiftWish } from '@/core/records/gift'
import type { GoodsListItem } from '@/core/records/goods'
import { SendBy, type OrderGoodsLine } from '@/core/records/order'
import { faceOf, nameOf } from '../account/giving'
import { member } from '../account/users'
import { desk, safe } from '../desk'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import type { Item } from '../goods/data/build'
import { goodsCard, lookFor } from '../goods/goods'
import { takeUpload } from '../upload'
import { sellBy } from '../orders/checkout'
import { sendTypesOf } from '../orders/delivery'
import { awaitsPayment } from '../orders/orders'
import { giftConfig } from './data/gifts'
import { ageGift, awaitsDraw, behindGiftLink, gifts, isDrawn, isHeld, piecesLeft, mayReturn, orderOf, allShares, takeShare, worthOfPieces, type Gift, type Piece, type Share } from './gifts'

serve($api.gift.config, () => giftConfig)

/** Whether goods can be sent as a gift: they have to be the mall's own, need no further choice or question, and reach friends anywhere. */
function isPresent(item: Item): boolean {
  const { mch_id, type, is_negotiable, buy_goods_auth, min_number, sale_in, form_config } = item
  const isPlain = type === 'goods' && !is_negotiable && Boolean(buy_goods_auth) && min_number === 1 && !sale_in && !form_config
  return !mch_id && isPlain && sendTypesOf(item).includes(SendBy.express)
}

const giftCard = (item: Item, session: Session): GoodsListItem => ({ ...goodsCard(item, session), page_url: `/plugins/gift/goods/goods?id=${item.id}` })
sellsAs('gift', (session) => lookFor({}, session).filter(isPresent).map((item) => giftCard(item, session)))

serve($api.gift.goods_list, ({ page, ...asked }, session) => {
  const { list, pagination } = pageOf(lookFor(asked, session).filter(isPresent), page)
  return { list: list.map((item) => giftCard(item, session)), pagination }
})

// ---- Buying a pack, and having a share sent ----

const DAY = 86400_000
const plainWish: GiftWish = { type: 'direct_open', open_type: 0, open_time: '', open_num: 0, bless_word: '', bless_music: '' }

/** What the sender has chosen for a pack. The checkout asks for a price before anything was chosen, and then gets a plain gift. */
function wishOf(asked: GiftWish | undefined, session: Session): GiftWish {
  const { type, open_type, open_time, open_num, bless_word, bless_music } = { ...plainWish, ...asked }
  if (!giftConfig.type.includes(type)) refuse('请选择礼物玩法')
  if ([...String(bless_word)].length > 12) refuse('祝福留言最多12个字')
  if (bless_music && !takeUpload(bless_music, 'audio/', session)) refuse('语音祝福无法播放，请重新录制')
  if (type === 'time_open' && !(timeOf(open_time) > Date.now())) refuse('开奖时间已过，请重新选择')
  if (type === 'num_open' && !(Number.isInteger(open_num) && open_num >= 1)) refuse('开奖人数至少1人')
  return { type, open_type, open_time, open_num, bless_word, bless_music }
}

const nothing = { take() {}, giveBack() {} }

sellBy('gift', {
  isForFriends: true,
  uses({ entry, lines }, _, session) {
    // A gift card would come to the sender at once, and its price back when nobody takes the gift.
    const other = lines.find(({ item }) => !isPresent(item))
    if (other) refuse(`${other.item.name} 不能作为礼物送出`)
    return wishOf(entry.gift, session) && nothing
  },
  order({ entry }, session) {
    const gift = wishOf(entry.gift, session)
    // A gift with a set time for its draw must be paid before that, so that friends can still join.
    const pay_until = gift.type === 'time_open' ? Math.min(timeOf(gift.open_time), Date.now() + DAY) : undefined
    return { sign: 'gift', is_comment: 1, gift, pay_until, mayReturn: (at) => mayReturn(gift, at) }
  },
})

/** What somebody has got of gifts, also what they have passed on since. */
const sharesOf = (userId: number, session: Session) =>
  allShares(session).filter(({ share }) => share.user_id === userId || share.given.some((one) => one.user_id === userId))
const ownShare = (id: number | string | undefined, session: Session) =>
  sharesOf(member(session).id, session).find(({ share }) => share.id === Number(id)) ?? refuse('礼物不存在')

sellBy('gift_convert', {
  isSetAside: true,
  uses({ entry, lines }, buyer, session) {
    const { gift, share } = ownShare(entry.gift_user_order_id, session)
    if (share.user_id !== buyer.id || !isHeld(share)) refuse('这份礼物已经不能领取了')
    if (orderOf(share, session)) refuse('这份礼物已经填写过地址了')
    const asked = lines.map(({ row, num }) => `${row.id} ${num}`)
    const won = giftGoods(gift, share.pieces).map(({ goods_attr_id, num }) => `${goods_attr_id} ${num}`)
    if (asked.sort().join() !== won.sort().join()) refuse('礼物有变动，请重新打开')
    // Where the shop cancels, there is as much time for another address as at first.
    return {
      take() {},
      giveBack(isRefused) {
        if (isRefused) share.at = Date.now()
      },
    }
  },
  price: () => 0,
  order: ({ entry, lines }) => ({
    sign: 'gift',
    gift_user_order_id: Number(entry.gift_user_order_id),
    // Its pieces have left the stock with the gift.
    taken: lines.map(({ item, row }) => ({ goods_id: item.id, row_id: row.id, num: 0 })),
  }),
})

// ---- What people see ----

/** Pieces as lines of goods. */
function giftGoods({ order }: Gift, pieces: Piece[], is_convert: GiftGoods['is_convert'] = 0): GiftGoods[] {
  return order.detail.flatMap(({ goods_info }, line) => {
    const num = pieces.filter((piece) => piece.line === line).length
    const { goods_id, row_id } = order.taken[line]!
    const attr = goods_info.attr_list.map(({ attr_name }) => attr_name).join('，')
    return num ? [{ goods_id, goods_attr_id: row_id, name: goods_info.name, cover_pic: goods_info.pic_url, attr, num, is_convert }] : []
  })
}

const isBig = (goods: GiftGoods[]) => (goods.length > 1 ? 1 : 0)

/** How far a gift has got, in its sender's words. */
function giftState(gift: Gift): string {
  if (gift.pieces.every(({ isBack }) => isBack)) return '无人领取，已退款'
  if (awaitsDraw(gift)) return '待开奖'
  if (isDrawn(gift)) return '已开奖'
  return piecesLeft(gift).length ? '待领取' : '已领完'
}

/** How far somebody has got with a share. */
function shareState(gift: Gift, share: Share, userId: number, session: Session): Pick<GiftUserOrder, 'status' | 'status_num' | 'notPayOrder'> {
  const state = (status: string, status_num = 0, notPayOrder = false) => ({ status, status_num, notPayOrder })
  if (share.user_id !== userId) return state('已转赠')
  if (awaitsDraw(gift)) return state('待开奖')
  if (!share.pieces.length) return state(gift.pieces.every(({ isBack }) => isBack) ? '人数不足，未开奖' : '未中奖')
  if (!isHeld(share)) return state('已过期')
  const order = orderOf(share, session)
  if (!order) return state('待填写地址', 1)
  if (awaitsPayment(order)) return state('待付运费', 1, true)
  return state(order.status_text, order.is_confirm ? 4 : order.is_send ? 2 : 3)
}

/** From whom somebody has got a share: a friend who passed it on, or the gift's sender. */
function senderOf({ order }: Gift, { given, user_id }: Share, userId: number): number {
  const holders = [order.user_id, ...given.map((one) => one.user_id), user_id]
  return holders[holders.lastIndexOf(userId) - 1] ?? order.user_id
}

function giftSummary(gift: Gift, userId: number, session: Session, share?: Share): GiftSummary {
  const goods = giftGoods(gift, share?.pieces.length ? share.pieces : gift.pieces)
  return {
    id: share?.id ?? gift.id,
    name: goods[0]!.name,
    num: goods.reduce((sum, { num }) => sum + num, 0),
    is_big_gift: isBig(goods),
    cover_pic: goods[0]!.cover_pic,
    type: gift.wish.type,
    status: share ? shareState(gift, share, userId, session).status : giftState(gift),
    nickname: nameOf(share ? senderOf(gift, share, userId) : gift.order.user_id, session),
    created_at: timeText(share?.at ?? gift.paid_at),
  }
}

const personRecord = (userId: number, session: Session) => {
  const { nickname, avatar } = faceOf(userId, session)
  return { nickname, userInfo: { avatar } }
}

serve($api.gift.incoming, ({ gift_id, turn_no }, session) => {
  const { gift, giver } = behindGiftLink(gift_id, turn_no, session)
  const { bless_word, bless_music, type } = gift.wish
  return { list: { bless_word, bless_music, type, user: personRecord(giver, session) } }
})

serve($api.gift.receive, ({ gift_id, turn_no }, session) => {
  const user = member(session)
  const share = takeShare(behindGiftLink(gift_id, turn_no, session), user, session)
  return { gift_id: Number(gift_id), status: share.pieces.length ? (1 as const) : (2 as const) }
})

serve($api.gift.list, ({ status, page }, session) => {
  const { id } = member(session)
  if (Number(status) === 0) {
    const { list, pagination } = pageOf(gifts(session).filter(({ order }) => order.user_id === id), page)
    return { list: list.map((gift) => giftSummary(gift, id, session)), pagination }
  }
  const { list, pagination } = pageOf(allShares(session).filter(({ gift, share }) => isDrawn(gift) && share.user_id === id), page)
  return { list: list.map(({ gift, share }) => giftSummary(gift, id, session, share)), pagination }
})

const warehouseOf = ({ goods_info }: OrderGoodsLine) => ({ goods: { goodsWarehouse: { cover_pic: goods_info.pic_url } } })

function userOrder(gift: Gift, share: Share, session: Session): GiftUserOrder {
  const { id: userId } = member(session)
  const { wish, order: sent } = gift
  const state = shareState(gift, share, userId, session)
  const order = share.user_id === userId ? orderOf(share, session) : undefined
  const back = share.pieces.filter(({ isBack }) => isBack)
  const detail = [
    ...giftGoods(gift, share.pieces.filter(({ isBack }) => !isBack), order ? 1 : 0),
    ...giftGoods(gift, back, -1),
  ]
  return {
    id: share.id,
    gift_id: gift.id,
    turn_no: state.status_num === 1 && !order ? share.token : '',
    order_no: order?.order_no ?? '',
    ...state,
    is_big_gift: isBig(detail),
    detail,
    sendUser: { nickname: nameOf(senderOf(gift, share, userId), session) },
    giftLog: {
      type: wish.type,
      open_time: wish.open_time,
      open_num: wish.open_num,
      bless_word: wish.bless_word,
      sendOrder: [{ pay_time: timeText(gift.paid_at), detail: sent.detail.map(warehouseOf) }],
    },
    giftOrder: order && [
      { order_id: order.id, order: { send_type: order.send_type, is_send: order.is_send, store: order.store, detailExpress: order.detailExpress } },
    ],
  }
}

serve($api.gift.received, ({ page }, session) => {
  const { list, pagination } = pageOf(sharesOf(member(session).id, session).filter(({ share }) => share.pieces.length), page)
  return { list: list.map(({ gift, share }) => userOrder(gift, share, session)), pagination }
})

serve($api.gift.user_detail, ({ id }, session) => {
  const { gift, share } = ownShare(id, session)
  return userOrder(gift, share, session)
})

const ownGift = (id: number | string, session: Session) =>
  gifts(session).find((gift) => gift.id === Number(id) && gift.order.user_id === member(session).id) ?? refuse('礼物不存在')

serve($api.gift.detail, ({ id }, session) => {
  const gift = ownGift(id, session)
  const { wish, order, pieces } = gift
  const group = (holds: (piece: Piece, share: Share | undefined) => boolean): GiftGroup => {
    const found = pieces.filter((piece) => holds(piece, gift.shares.find((share) => share.pieces.includes(piece))))
    return { list: giftGoods(gift, found), total_price: toYuan(worthOfPieces(found)) }
  }
  const isDone = (share: Share) => orderOf(share, session)?.is_confirm === 1
  return {
    id: gift.id,
    order_no: order.order_no,
    status: giftState(gift),
    type: wish.type,
    pay_time: timeText(gift.paid_at),
    open_time: wish.open_time,
    open_num: wish.open_num,
    wait_list: group((piece, share) => !share && !piece.isBack),
    convert_list: group((piece, share) => !!share && !piece.isBack && !isDone(share)),
    success_list: group((piece, share) => !!share && !piece.isBack && isDone(share)),
    refund_list: group(({ isBack }) => isBack),
  }
})

serve($api.gift.view, ({ gift_id, status }, session): GiftView => {
  const { id: userId } = member(session)
  const isSender = Number(status) === 0
  const gift = isSender ? ownGift(gift_id, session) : (gifts(session).find(({ id }) => id === Number(gift_id)) ?? refuse('礼物不存在'))
  // Friends may have passed on theirs, or hold several: one that waits for an address comes first.
  const mine = sharesOf(userId, session).flatMap((one) => (one.gift === gift ? one.share : []))
  const share = mine.find((one) => shareState(gift, one, userId, session).status_num === 1) ?? mine.find((one) => one.user_id === userId) ?? mine[0]
  if (!isSender && !share) refuse('礼物不存在')
  const { wish, order, pieces } = gift
  const goods = giftGoods(gift, share?.pieces.length && !isSender ? share.pieces : pieces)
  const rest = piecesLeft(gift)
  const isAllTaken = !rest.length && pieces.some(({ isBack }) => !isBack)
  const winners = gift.shares.filter((one) => one.pieces.length)
  const people = (list: Share[]) => list.toReversed().map((one) => ({ user: personRecord(one.user_id, session) }))
  const state = share && shareState(gift, share, userId, session)
  return {
    ...wish,
    gift_user_order_id: isSender ? 0 : share!.id,
    turn_no: isSender || (wish.type === 'num_open' && awaitsDraw(gift)) ? gift.turn_no : '',
    address_status: !isSender && state!.status_num === 1 && !state!.notPayOrder ? 1 : 0,
    win_goods_status: rest.length ? 0 : isAllTaken ? 1 : 3,
    open_status: awaitsDraw(gift) ? 0 : 1,
    ...faceOf(isSender ? order.user_id : senderOf(gift, share!, userId), session),
    is_big_gift: isBig(goods),
    cover_pic: goods[0]!.cover_pic,
    big_gift_pic: giftConfig.big_gift_pic,
    name: goods[0]!.name,
    status: isSender ? giftState(gift) : state!.status,
    userOrder: people(gift.shares),
    winUser: people(winners),
    num: pieces.length,
    is_status: wish.open_type && isAllTaken ? 0 : 1,
    win_time: winners.length ? timeText(Math.max(...winners.map(({ at }) => at))).slice(5, 16) : '',
  }
})

desk(
  '礼物',
  (session) => {
    const rows = gifts(session).map((gift) => {
      const sender = safe(nameOf(gift.order.user_id, session))
      return `<tr><td>${safe(gift.order.detail[0]!.goods_info.name)}<br><small>${sender}送出 ${giftState(gift)}</small><td><button name="id" value="${gift.id}">过三天</button>`
    })
    return `<table>${rows.join('')}</table>`
  },
  ({ id }, session) => {
    const gift = gifts(session).find((one) => one.id === Number(id)) ?? refuse('礼物不存在')
    ageGift(gift, 3)
    gifts(session)
    return `礼物 ${gift.id}：${giftState(gift)}`
  },
)

example('/plugins/gift/goods/goods', { id: 304 })
example('/plugins/gift/index/index', { gift_id: 4, turn_no: 'demo-gift' })
example('/plugins/gift/detail/detail', { gift_id: 1, status: 0 })
example('/plugins/gift/receive/receive', { gift_id: 2, status: 1 })
example('/plugins/gift/share/share', { gift_id: 1 })
example('/plugins/gift/address/address', { id: 3, status: 1 })
example('/pages/order-submit/gift', { id: 3, status: 1 })
