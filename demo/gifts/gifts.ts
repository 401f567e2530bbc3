import { toCents } from '@/core/base/money'
import { timeOf, timeText } from '@/core/base/time'
import type { GiftWish } from '@/core/records/gift'
import { Cancelling } from '@/core/records/order'
import { moveBalance } from '../account/balance'
import { behindLink, DEAD_LINK, inHandsOf, newToken, takeGift, type Holding } from '../account/giving'
import { people, type Account } from '../account/users'
import { chance } from '../chance'
import { keep, refuse, whenDue, type Session } from '../frame'
import { putBack } from '../goods/goods'
import { cancelOrder, changeOrder, isUntouched, orders, ordersOf, whenPaid, type BookedOrder } from '../orders/orders'
import { takeBack } from '../orders/presents'
import { earlierGifts } from './data/gifts'

type At = Pick<Session, 'mall'>

/** One piece of goods in a gift. */
export interface Piece {
  /** The line of the sender's order, by position. */
  line: number
  /** What it has cost. */
  cents: number
  /** Nobody took it in time, and the sender has the money back. */
  isBack: boolean
}

/** What one friend has got of a gift. Where the gift is drawn, it has no pieces yet, and may never get any. */
export interface Share extends Holding {
  at: number
  pieces: Piece[]
}

export interface Gift {
  id: number
  order: BookedOrder
  wish: GiftWish
  /** The token of the gift's link. */
  turn_no: string
  pieces: Piece[]
  shares: Share[]
  /** Moments, 0 for not yet. */
  paid_at: number
  drawn_at: number
}

const DAY = 86400_000
/** Pieces go back after so many days, when nobody has taken them, or whoever has them gives no address. */
const TAKEN_WITHIN = 3
const SENT_WITHIN = 7

export const isDrawn = ({ wish }: Gift) => wish.type !== 'direct_open'
export const awaitsDraw = (gift: Gift) => isDrawn(gift) && !gift.drawn_at
/** What nobody has taken yet. */
export const piecesLeft = ({ pieces, shares }: Gift) =>
  pieces.filter((piece) => !piece.isBack && !shares.some((share) => share.pieces.includes(piece)))

export const worthOfPieces = (pieces: Piece[]) => pieces.reduce((sum, { cents }) => sum + cents, 0)

/** What was paid, over all pieces by their price, to the last cent. */
function piecesOf({ detail, total_pay_price }: BookedOrder): Piece[] {
  const each = detail.flatMap(({ num, goods_info }, line) => {
    const price = toCents(goods_info.total_price) / num
    return Array.from({ length: num }, () => ({ line, price }))
  })
  const sum = each.reduce((total, { price }) => total + price, 0)
  let counted = 0
  let given = 0
  return each.map(({ line, price }) => {
    counted += price
    const cents = Math.round((toCents(total_pay_price) * counted) / (sum || 1)) - given
    given += cents
    return { line, cents, isBack: false }
  })
}

/** What the next friend gets at once. */
const portion = (gift: Gift) => (isDrawn(gift) ? [] : piecesLeft(gift).slice(0, gift.wish.open_type ? 1 : undefined))

const pack = (order: BookedOrder, more: Partial<Gift> = {}): Gift => ({
  id: order.id,
  order,
  wish: order.gift!,
  turn_no: newToken(),
  pieces: piecesOf(order),
  shares: [],
  paid_at: Date.now(),
  drawn_at: 0,
  ...more,
})

const lastShare = keep(() => ({ id: 0 }))
const newShare = (user_id: number, pieces: Piece[], at: At): Share => ({ ...inHandsOf(user_id), id: ++lastShare(at).id, at: Date.now(), pieces })

const keptGifts = keep((mall) =>
  earlierGifts().map(({ order, takers, ...more }) => {
    const gift = pack(order, more)
    for (const userId of takers) gift.shares.push(newShare(userId, portion(gift), { mall }))
    return gift
  }),
)

whenPaid((bought, session) => {
  for (const order of bought) {
    if (!order.gift) continue
    keptGifts(session).unshift(pack(order))
    // For the sender, the order is done; what follows happens between friends.
    changeOrder(order, { is_sale: 1, order_page_url: `/plugins/gift/share/share?gift_id=${order.id}` })
  }
})

/** Whether some of a gift can still go back, because nobody has taken it, or it has not left yet: until then the shop can cancel. */
export function mayReturn(wish: GiftWish, at: At): boolean {
  const gift = keptGifts(at).find((one) => one.wish === wish)
  if (!gift) return true
  const isOnItsWay = ({ id }: Share) => orders(at).some((order) => order.gift_user_order_id === id && !isUntouched(order))
  const sent = gift.shares.filter(isOnItsWay).flatMap(({ pieces }) => pieces)
  return gift.pieces.some((piece) => !piece.isBack && !sent.includes(piece))
}

/** The order by which somebody has a share sent. */
export const orderOf = (share: Share, at: At) =>
  ordersOf(share.user_id, at).find((order) => order.gift_user_order_id === share.id && order.cancel_status !== Cancelling.done)

/** Gives pieces back to the sender: into stock, and onto the balance; what had come with them is taken back. */
function returnPieces({ order, pieces }: Gift, back: Piece[], at: At) {
  if (!back.length) return
  if (back.length === pieces.length) {
    for (const piece of back) piece.isBack = true
    return cancelOrder(order, at)
  }
  const lines = order.taken.flatMap(({ goods_id, row_id }, line) => {
    const isOfLine = (piece: Piece) => piece.line === line && !piece.isBack
    const num = back.filter(isOfLine).length
    if (!num) return []
    putBack(goods_id, row_id, num, at as Session)
    return { at: line, part: num / pieces.filter(isOfLine).length }
  })
  for (const piece of back) piece.isBack = true
  const sender = people(at).accounts.find(({ id }) => id === order.user_id)!
  moveBalance(sender, worthOfPieces(back), '礼物无人领取，退回实付款', at, order.order_no)
  order.returned = pieces.filter(({ isBack }) => isBack)
  const rest = pieces.filter(({ isBack }) => !isBack)
  takeBack(order, { lines, kept: worthOfPieces(rest), why: '礼物退回' }, at)
  // As where all go back together.
  if (!rest.length && order.coupon) order.coupon.is_use = false
}

/** Each winner gets a piece, in an order that nobody knows before. */
function drawWinners(gift: Gift, at: At) {
  gift.drawn_at = Date.now()
  const chances = gift.shares.map((share) => ({ share, luck: chance() })).sort((a, b) => a.luck - b.luck)
  for (const { share } of chances) share.pieces = piecesLeft(gift).slice(0, 1)
  returnPieces(gift, piecesLeft(gift), at)
}

/** Takes the steps that were due since somebody last looked. */
function catchUp(gift: Gift, at: At): Gift {
  const { wish, shares, paid_at } = gift
  const isFull = wish.type === 'num_open' && shares.length >= wish.open_num
  const isTime = wish.type === 'time_open' && timeOf(wish.open_time) <= Date.now()
  if (awaitsDraw(gift) && (isFull || isTime)) drawWinners(gift, at)
  if (wish.type !== 'time_open' && paid_at + TAKEN_WITHIN * DAY < Date.now()) {
    if (awaitsDraw(gift)) gift.drawn_at = Date.now()
    returnPieces(gift, piecesLeft(gift), at)
  }
  for (const share of shares) {
    const since = Math.max(share.at, gift.drawn_at)
    const isLate = since + SENT_WITHIN * DAY < Date.now() && !orderOf(share, at)
    if (isLate) returnPieces(gift, share.pieces.filter(({ isBack }) => !isBack), at)
  }
  return gift
}

/** All gifts, the newest first. */
export const gifts = (at: At) => keptGifts(at).map((gift) => catchUp(gift, at))
whenDue(gifts)

/** Every friend's share, the newest first, with its gift. */
export const allShares = (at: At) =>
  gifts(at).flatMap((gift) => gift.shares.map((share) => ({ gift, share }))).sort((a, b) => b.share.at - a.share.at)

/** Whether a share's holder can still say where it goes, or pass it on. */
export const isHeld = ({ pieces }: Share) => pieces.some(({ isBack }) => !isBack)

/** What a link leads to: a gift, or somebody's share of one. */
export function behindGiftLink(giftId: number | string, turn_no: string, at: At) {
  const gift = gifts(at).find(({ id }) => id === Number(giftId)) ?? refuse(DEAD_LINK)
  const passed = behindLink(gift.shares, turn_no)
  if (turn_no !== gift.turn_no && !passed) refuse(DEAD_LINK)
  return { gift, passed, giver: passed?.giver ?? gift.order.user_id }
}

/** Puts what a link offers into somebody's hands, once; answers their share. */
export function takeShare({ gift, passed }: ReturnType<typeof behindGiftLink>, user: Account, at: At): Share {
  if (passed) {
    if (!passed.taker && (!isHeld(passed.thing) || orderOf(passed.thing, at))) refuse('这份礼物已经不能转赠了')
    if (takeGift(passed, user)) passed.thing.at = Date.now()
    return passed.thing
  }
  const mine = gift.shares.find(({ user_id }) => user_id === user.id)
  if (mine) return mine
  if (gift.order.user_id === user.id) refuse('这是您自己送出的礼物，请把链接发给好友')
  if (gift.pieces.every(({ isBack }) => isBack)) refuse('礼物过期没有人领取，已经退回了')
  if (gift.drawn_at) refuse('来晚了一步，已经开奖了')
  if (!piecesLeft(gift).length) refuse('来晚了一步，礼物已经被领完了')
  const share = newShare(user.id, portion(gift), at)
  gift.shares.push(share)
  catchUp(gift, at)
  return share
}

/** Lets so many days pass for a gift. */
export function ageGift(gift: Gift, days: number) {
  gift.paid_at -= days * DAY
  if (gift.drawn_at) gift.drawn_at -= days * DAY
  for (const share of gift.shares) share.at -= days * DAY
  if (gift.wish.open_time) gift.wish.open_time = timeText(timeOf(gift.wish.open_time) - days * DAY)
}
