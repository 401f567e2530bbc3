import type { GiftCardStatus } from '@/core/records/exchange'
import { moveBalance } from '../account/balance'
import { giveCoupon } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { giftOf, inHandsOf, type Holding } from '../account/giving'
import { movePoints } from '../account/points'
import type { Account } from '../account/users'
import { keep, refuse, type Session } from '../frame'
import { changeOrder, whenPaid } from '../orders/orders'
import { claims } from '../orders/ways'
import { worths, type Worth } from '../goods/data/gift-cards'

/** What a code has brought; goods can be claimed with a token of their own. */
export interface Reward extends Worth {
  token: string
}

export interface HeldGiftCard extends Holding {
  goods_id: number
  /** The code that can be redeemed. Whoever gets the card next has another one. */
  code: string
  at: number
  /** When and by whom it was redeemed. */
  redeemed?: { at: number; user_id: number; rewards: Reward[] }
}

const DAY = 86400_000
const GOOD_FOR = 365 * DAY
const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
/** Easy to read out, and impossible to guess. */
export const newCode = () => Array.from(crypto.getRandomValues(new Uint8Array(12)), (byte) => SIGNS[byte % SIGNS.length]).join('')

const hold = (user_id: number, goods_id: number, more: Partial<HeldGiftCard> = {}) => ({
  ...inHandsOf(user_id), goods_id, code: newCode(), at: Date.now(), ...more,
})

/** The shopper has one card to use, one that is used, and one that has expired; a friend's waits behind its link. */
export const giftCardsHeld = keep((): HeldGiftCard[] => {
  const now = Date.now()
  const redeemed = { at: now - 4 * DAY, user_id: 1, rewards: [{ type: 'goods' as const, value: 205000, token: 'demo' }] }
  return [
    hold(1, 9102, { code: 'TEATIME88888', at: now - 2 * DAY }),
    hold(1, 9101, { code: 'TEA2468', at: now - 5 * DAY, redeemed }),
    hold(1, 9103, { at: now - 400 * DAY }),
    hold(2, 9103, { at: now - DAY, token: 'demo-gift-card' }),
  ].map((card, at) => ({ ...card, id: at + 1 }))
})

whenPaid((bought, session) => {
  const all = giftCardsHeld(session)
  for (const order of bought) {
    const sold = order.taken.flatMap(({ goods_id, num }) => (goods_id in worths ? Array.from({ length: num }, () => goods_id) : []))
    for (const goods_id of sold) all.push({ ...hold(order.user_id, goods_id), id: all.length + 1 })
    // A gift card can be spent at once, so it is not paid back.
    if (sold.length) changeOrder(order, { is_sale: 1, is_comment: 1, order_page_url: '/plugins/exchange/list/list?tab=1' })
  }
})

export const giftCardStatus = ({ redeemed, at }: HeldGiftCard): GiftCardStatus => (redeemed ? 'used' : at + GOOD_FOR < Date.now() ? 'expired' : 'unused')

/** The cards in somebody's hands, the newest first. */
export const cardsOf = (userId: number, session: Session) =>
  giftCardsHeld(session).filter((card) => card.user_id === userId && !giftOf(card, userId)).toSorted((a, b) => b.at - a.at)

const isClaimed = (code: string, { type, token }: Reward, session: Session) =>
  type !== 'goods' || claims(session).some(({ proof, isUsed }) => isUsed && proof.code === code && proof.token === token)

/** What a redeemed card has brought, and whether it was claimed. */
export const rewardsOf = ({ code, redeemed }: HeldGiftCard, session: Session) =>
  (redeemed?.rewards ?? []).map((reward) => ({ ...reward, isClaimed: isClaimed(code, reward, session) }))

/** Turns a code into what it is worth, once. */
export function redeem(typed: string, user: Account, session: Session): HeldGiftCard {
  const code = typed.replace(/[\s-]/g, '').toUpperCase()
  const card = giftCardsHeld(session).find((one) => one.code === code) ?? refuse('兑换码不存在，请核对后重新输入')
  // A buyer whose answer got lost is led to the records, and finds the rewards there.
  if (card.redeemed) refuse(card.redeemed.user_id === user.id ? '您已经兑换过了，请到兑换记录里查看' : '这个兑换码已经使用过了')
  if (giftCardStatus(card) === 'expired') refuse('这个兑换码已经过期了')
  const rewards = worths[card.goods_id]!.map((worth) => ({ ...worth, token: crypto.randomUUID() }))
  card.redeemed = { at: Date.now(), user_id: user.id, rewards }
  for (const { type, value, token } of rewards) {
    if (type === 'goods') claims(session).push({ sign: 'exchange', proof: { code, token }, row_id: value, num: 1, isUsed: false })
    if (type === 'integral') movePoints(user, value, '礼品卡兑换', session)
    if (type === 'balance') moveBalance(user, value, '礼品卡兑换', session)
    if (type === 'coupon') giveCoupon(user.id, coupons.find(({ id }) => id === value)!, session)
  }
  return card
}
