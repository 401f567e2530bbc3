import { toCents, toYuan } from '@/core/base/money'
import type { Money } from '@/core/records/goods'
import { tellOfUser, visitor } from '../account/users'
import { keep, type Session } from '../frame'
import { priceSpan, type Item } from './data/build'
import { liesIn } from './data/categories'
import { vipCard } from './data/vip-card'

type At = Pick<Session, 'mall'>

export interface Membership {
  since: number
  until: number
  log: { detail_name: string; expire: number; at: number }[]
}

/** Who holds the super member card, by person. */
export const memberships = keep(() => new Map<number, Membership>())

export const isSuper = (userId: number | undefined, at: At) => (memberships(at).get(userId ?? 0)?.until ?? 0) > Date.now()

tellOfUser((user, session) => ({ is_vip_card_user: isSuper(user.id, session) ? 1 : 0 }))

const { cats, goods } = vipCard.type_info
const isCovered = (item: Item) =>
  !item.mch_id && item.offer?.sign !== 'wholesale' && !item.is_negotiable && (goods.includes(item.id) || cats.some((cat) => liesIn(item, cat)))

/** What the card takes off a price, in cents. */
const saving = (price: Money) => Math.round((toCents(price) * (10 - vipCard.discount)) / 10)

/** An item with the visitor's prices. Others are told what they would save with the card. */
export function seenBy(item: Item, session: Session): Item {
  const is_vip_card_user = isSuper(visitor(session)?.id, session) ? 1 : 0
  if (!isCovered(item)) return { ...item, vip_card_appoint: { is_vip_card_user } }
  if (!is_vip_card_user) {
    const price = item.level_show === 1 ? item.price_member_min : item.price
    return { ...item, vip_card_appoint: { discount: toYuan(saving(price)), is_vip_card_user } }
  }
  const cut = (price: Money) => toYuan(toCents(price) - saving(price))
  const attr = item.attr.map((row) => ({ ...row, price: cut(row.price), price_member: row.price_member && cut(row.price_member) }))
  return { ...item, attr, ...priceSpan(attr), vip_card_appoint: { discount: '0.00', is_vip_card_user } }
}
