import { $api } from '@/core/backend/api'
import { CardStatus, type GivenCard, type UserCard } from '@/core/records/card'
import { CouponStatus } from '@/core/records/coupon'
import type { StoreItem } from '@/core/records/store'
import { digits } from '../chance'
import { example, keep, pageOf, refuse, serve, tell, type Session } from '../frame'
import { stores } from '../config/stores'
import { minuteOf } from '../periods'
import { cards, earlierCards, type Card } from './data/cards'
import { giftButtons } from './data/gift-buttons'
import { behindLink, DEAD_LINK, faceOf, giftOf, inHandsOf, nameOf, takeGift, type Holding } from './giving'
import { member, tellOfUser, visitor } from './users'

/** A card voucher in somebody's hands. */
export interface HeldCard extends Holding {
  card: Card
  from: number
  until: number
  /** What clerks have written off, the latest last. */
  uses: { at: number; use_number: number; store_id: number; clerk_id: number }[]
  /** What the holder shows at the counter; whoever gets the card next has another. */
  code: string
}

const DAY = 86400_000
export const newCode = () => digits(12)

const hold = (user_id: number, card: Card, from: number) => ({
  ...inHandsOf(user_id), card, from, until: from + card.days * DAY, uses: [], code: newCode(),
})

export const heldCards = keep((): HeldCard[] =>
  earlierCards(Date.now()).map(({ kind, ...one }, at) => ({ ...hold(1, cards.find(({ id }) => id === kind)!, one.from), ...one, id: 1 + at })),
)

/** Puts a card into somebody's hands. */
export function giveCard(user_id: number, card: Card, session: Session): HeldCard {
  const given = { ...hold(user_id, card, Date.now()), id: 1 + heldCards(session).length }
  heldCards(session).push(given)
  return given
}

/** The uses written off, as far as somebody may know: what happens to a card that was given away is no longer theirs to see. */
export function usesFor(held: HeldCard, userId: number) {
  const gift = giftOf(held, userId)
  return gift ? held.uses.filter(({ at }) => at < gift.at) : held.uses
}
export const usedOf = (uses: HeldCard['uses']) => uses.reduce((sum, { use_number }) => sum + use_number, 0)

export function cardStatus(held: HeldCard, userId: number): number {
  if (giftOf(held, userId)) return CardStatus.given
  return usedOf(held.uses) >= held.card.number ? CardStatus.used : held.until > Date.now() ? CardStatus.usable : CardStatus.expired
}

function cardRecord(held: HeldCard, userId: number, session: Session): UserCard {
  const { id, card, token } = held
  const status = cardStatus(held, userId)
  const uses = usesFor(held, userId)
  const use_number = usedOf(uses)
  const takenBy: StoreItem[] = stores.filter(({ id }) => card.stores.includes(id))
  const gift = giftOf(held, userId)
  return {
    id,
    name: card.name,
    card_name: card.name,
    pic_url: card.pic_url,
    status,
    receive_id: gift?.to ?? 0,
    receive_user_name: gift ? nameOf(gift.to, session) : '',
    is_allow_send: card.is_allow_send,
    is_use: status === CardStatus.usable ? 0 : 1,
    is_may_use: status === CardStatus.usable ? 1 : 0,
    number: card.number,
    use_number,
    surplus_number: card.number - use_number,
    start_time: minuteOf(held.from),
    end_time: minuteOf(held.until),
    clerked_at: uses.length ? minuteOf(uses.at(-1)!.at) : '',
    is_show_history: uses.length > 0,
    content: card.content,
    store_list: takenBy,
    store_count: takenBy.length,
    token: status === CardStatus.usable && card.is_allow_send ? token : undefined,
  }
}

/** What somebody holds or has given away, the newest first; what the mall has taken back is forgotten. */
const cardsWith = (userId: number, session: Session) =>
  heldCards(session).filter((one) => one.until && (one.user_id === userId || giftOf(one, userId))).toReversed()

tellOfUser((user, session) => ({ card: cardsWith(user.id, session).filter((one) => cardStatus(one, user.id) === CardStatus.usable).length }))

serve($api.card.list, ({ status, page }, session) => {
  const { id } = member(session)
  // Those that were given away are asked for by another number than theirs.
  const asked = Number(status) === 4 ? CardStatus.given : Number(status)
  const { list, pagination } = pageOf(cardsWith(id, session).filter((one) => cardStatus(one, id) === asked), page)
  return { list: list.map((one) => cardRecord(one, id, session)), pagination }
})

/** A card of the visitor's own, also one that was given away; nobody else gets to see it. */
export const ownCard = (id: number | string, session: Session): HeldCard =>
  cardsWith(member(session).id, session).find((one) => one.id === Number(id)) ?? refuse('卡券不存在')

serve($api.card.detail, ({ id }, session) => cardRecord(ownCard(id, session), member(session).id, session))

/** What the holder of a card needs to give it away. */
export function ownCardToGive(id: number | string, session: Session): UserCard {
  const card = cardRecord(ownCard(id, session), member(session).id, session)
  return card.token ? card : refuse('这张卡券不能转赠')
}

function givenCard(token: string, session: Session): GivenCard {
  const { thing, giver, taker } = behindLink(heldCards(session), token) ?? refuse(DEAD_LINK)
  const user = visitor(session)
  const isOwn = user && (giver === user.id || taker === user.id)
  const { card_name, pic_url, surplus_number, start_time, end_time } = cardRecord(thing, giver, session)
  return {
    card_name, pic_url, start_time, end_time,
    number: surplus_number,
    ...faceOf(giver, session),
    ...giftButtons(taker ? CouponStatus.given : cardStatus(thing, giver)),
    is_waiting: !taker,
    card: isOwn ? cardRecord(thing, user.id, session) : undefined,
  }
}

serve($api.card.given, ({ token }, session) => givenCard(token, session))

serve($api.card.receive, ({ token }, session) => {
  const user = member(session)
  const gift = behindLink(heldCards(session), token) ?? refuse(DEAD_LINK)
  if (!gift.taker && cardStatus(gift.thing, gift.giver) !== CardStatus.usable) refuse('这张卡券已经用完或过期了')
  if (takeGift(gift, user)) gift.thing.code = newCode()
  return tell('领取成功，已放入您的卡券', givenCard(token, session))
})

example('/pages/card/details/details', { id: 1 })
example('/pages/card/details/details-no-share', { id: 5 })
example('/pages/card/give/give', { token: 'demo-card' })
