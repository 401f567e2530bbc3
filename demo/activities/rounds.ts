import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { variantKey } from '@/core/forms/specifications'
import type { GoodsListItem, PluginSign, SkuRow } from '@/core/records/goods'
import { desk } from '../desk'
import { keep, thisSecond, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import { priceSpan, type Item, type Offer } from '../goods/data/build'
import { addShelf, findGoods, goodsCard, shelves } from '../goods/goods'

/** Rounds begin at times that are easy to remember. */
const STEP = 5 * 60_000

/** One of the rounds in which an activity sells, counting from 1. */
export type Round = ReturnType<Offer['period']>

/** What a round sells of an item. */
export interface RoundOffer {
  goods_id: number
  /** Gives the price in a round, from the usual one; both in cents. */
  priced: (usual: number) => number
  stock: number
  /** Sold already, in the rounds that were on when the mall opened. */
  sold: number
  forMembers?: boolean
  more?: Partial<Item>
}

interface Plan {
  sign: PluginSign
  name: string
  page: string
  isCartOpen?: boolean
  /** Its goods have ids from here on. */
  ids: number
  length: number
  /** The first round is over when the mall opens; the second one goes on for at least so long. */
  firstLeft: number
  offers: (number: number) => RoundOffer[]
  /** What the activity adds to its goods' cards. */
  card?: (item: Item) => Partial<GoodsListItem>
}

/** An item as an activity sells it: under an id of its own, with its own price and stock. */
export function roundItem(item: Item, id: number, { stock, sold, forMembers, more }: RoundOffer, offer: Offer): Item {
  const stocked = (index: number) => Math.floor((stock + index) / item.attr.length)
  const attr = item.attr.map((row, index) => ({ ...row, id: id * 1000 + index, goods_id: id, stock: stocked(index) }))
  const level = forMembers ? {} : { level_show: 0, member_rate: 0 }
  return {
    ...structuredClone(item), ...level, id, attr, offer,
    goods_num: stock, sales: sold, sale_in: 0, goods_activity: undefined, plugin_extra: {},
    // Its own limit counts in place of the usual ones.
    limits: more?.limit_buy ? undefined : item.limits,
    ...more,
  }
}

/** What was left of variants that the owner has taken out, and may put back. */
const setAside = new WeakMap<SkuRow, number>()

/**
 * What the owner does to the usual item holds here, too, such as another price, a variant taken out, other presents or the
 * end of its sale. Only the variants with their stock, and what was sold of them, are the activity's own.
 */
export function updateRoundItem(item: Item, usual: Item, terms: RoundOffer): Item {
  const rows = new Map(usual.attr.map((row) => [variantKey(row), row]))
  for (const row of item.attr) {
    // What had no variants before is sold on without.
    const now = rows.get(variantKey(row)) ?? (item.attr.length === 1 ? usual.attr[0] : undefined)
    const left = row.stock + (setAside.get(row) ?? 0)
    setAside.set(row, now ? 0 : left)
    row.stock = now ? left : 0
    if (now) row.price = row.price_member = toYuan(terms.priced(toCents(now.price)))
  }
  const goods_num = item.attr.reduce((sum, { stock }) => sum + stock, 0)
  const { id, offer, attr, attr_groups, sales } = item
  const own = { attr, attr_groups, sales, goods_num, original_price: usual.price }
  return Object.assign(item, roundItem(usual, id, terms, offer!), priceSpan(attr), own)
}

/** An activity that sells in rounds, one after the other without an end. */
export function heldInRounds({ sign, name, page, isCartOpen, ids, length, firstLeft, offers, card: more }: Plan) {
  /** When the second round ends. */
  const clock = keep((mall) => ({ end: Math.ceil((shelves({ mall }).openedAt + firstLeft) / STEP) * STEP }))
  const shelf = keep(() => new Map<number, Item>())

  function roundAt(number: number, session: Session): Round {
    const until = clock(session).end + (number - 2) * length
    return { number, from: until - length, until }
  }
  const present = (session: Session) => roundAt(3 + Math.floor((Date.now() - clock(session).end) / length), session)

  function find(id: number, session: Session): Item | undefined {
    const number = Math.floor((id - ids) / 100)
    const offer = number > 0 && number < 10_000 ? offers(number)[(id - ids) % 100] : undefined
    if (!offer) return undefined
    const kept = shelf(session)
    const { goods_id } = offer
    const usual = findGoods(goods_id, session)
    if (!kept.has(id)) {
      const period = () => roundAt(number, session)
      const sold = number > 2 ? 0 : offer.sold
      kept.set(id, roundItem(usual, id, { ...offer, sold }, { sign, page, goods_id, isCartOpen, period }))
    }
    return updateRoundItem(kept.get(id)!, usual, offer)
  }
  addShelf(find)

  const goodsOf = (number: number, session: Session) =>
    offers(number).map((_, index) => find(ids + number * 100 + index, session)!).filter(({ is_finish_sell }) => !is_finish_sell)

  sellsAs(sign, (session) => {
    const { number, from, until } = present(session)
    return goodsOf(number, session).map((item): GoodsListItem => ({
      ...goodsCard(item, session),
      sign,
      start_time: timeText(from),
      end_time: timeText(until),
      end_prepayment_time: Math.round((until - Date.now()) / 1000),
      ...more?.(item),
    }))
  })

  desk(
    name,
    (session) => `<p>这一场到 ${timeText(present(session).until)} 结束。<button name="end" value="10">10 秒后结束</button>`,
    ({ end }, session) => {
      clock(session).end += thisSecond() + Number(end) * 1000 - present(session).until
      return `${end} 秒后进入下一场`
    },
  )

  /** What sells now, for whoever tries its page. */
  const example = (session: Session) => ({ id: ids + present(session).number * 100 })

  return { present, roundAt, goodsOf, example }
}

/** The share of an item that is gone, as lists write it. */
export const soldShare = ({ sales, goods_num }: Item) => `${Math.round((100 * sales) / Math.max(1, sales + goods_num))}%`
