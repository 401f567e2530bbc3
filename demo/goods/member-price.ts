import { toCents, toYuan } from '@/core/base/money'
import type { SkuRow } from '@/core/records/goods'
import { levelOf } from '../account/levels'
import { memberLevels } from '../account/data/levels'
import { visitor } from '../account/users'
import type { Session } from '../frame'
import { seenBy } from './membership'
import { priceSpan, type Item } from './data/build'

/** An item with the prices of the visitor's level. Who has none sees what the first level would pay. */
function atLevel(item: Item, session: Session): Item {
  if (!item.member_rate) return item
  const user = visitor(session)
  const own = user ? levelOf(user, session) : 0
  const { discount } = memberLevels.find(({ level }) => level === own) ?? memberLevels[0]!
  const attr = item.attr.map((row) => ({ ...row, price_member: toYuan(Math.round((toCents(row.price) * Number(discount)) / 10)) }))
  return { ...item, attr, ...priceSpan(attr), level_show: own ? item.level_show : 2 }
}

/** An item with the visitor's prices, also those of the super member card. */
export const forVisitor = (item: Item, session: Session) => seenBy(atLevel(item, session), session)

function priceIn({ level_show, attr }: Item, row: SkuRow) {
  const { price, price_member = price } = attr.find(({ id }) => id === row.id) ?? row
  return level_show === 1 ? price_member : price
}

/** What the visitor pays for one piece, and what it would be without the super member card. */
export const unitPrice = (item: Item, row: SkuRow, session: Session) => priceIn(forVisitor(item, session), row)
export const levelPrice = (item: Item, row: SkuRow, session: Session) => priceIn(atLevel(item, session), row)
