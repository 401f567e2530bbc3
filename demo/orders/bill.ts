import { toCents } from '@/core/base/money'
import type { UserAddress } from '@/core/records/address'
import type { CheckoutEntry, CheckoutForm, CheckoutPreviewMch, CheckoutStore } from '@/core/records/checkout'
import { CouponType, type Coupon } from '@/core/records/coupon'
import type { SkuRow } from '@/core/records/goods'
import { SendBy, type OrderSendType } from '@/core/records/order'
import { addressesOf } from '../account/addresses'
import { heldCoupons, type HeldCoupon } from '../account/coupons'
import type { Account } from '../account/users'
import { refuse, type Session } from '../frame'
import { couponFits } from '../goods/coupons'
import { isBooked, type Item } from '../goods/data/build'
import { findGoods, findVariant, recallVariant } from '../goods/goods'
import { levelPrice, unitPrice } from '../goods/member-price'
import { isSuper } from '../goods/membership'
import { cartOf, whyNot, type CartLine } from './cart'
import { bookingOf, checkDays, type Booking } from './days'
import { freight, isOutside, sendTypesOf, storesOf } from './delivery'
import { amountOf } from './presents'
import { limitFor } from '../goods/limits'
import type { GivenOrder, Use } from './orders'

/** A way to buy, as the shop's books know it, one shop of an order at a time. What is left out is as in a plain purchase. */
export interface Sale {
  /** What it uses up besides goods, such as a code, a place in a group, or points; refuses what is not there. */
  uses?: (shop: ShopBill, buyer: Account, session: Session) => Use | undefined
  /** What a line costs, in cents. */
  price?: (line: BillLine, shop: ShopBill, session: Session) => number | undefined
  /** What a line costs besides money, by the currency's name: `{ 积分: 200 }`. */
  currencies?: (line: BillLine, shop: ShopBill, session: Session) => Record<string, number>
  /** What bringing it costs, given what that usually costs. */
  freight?: (usual: number, shop: ShopBill) => number
  /** The cart that its lines lie in, in place of the mall's. */
  cart?: (entry: CheckoutEntry, buyer: Account, session: Session) => CartLine[]
  /** How it reaches the buyer, whatever the goods are. */
  sendTypes?: OrderSendType[]
  /** Where it is picked up, in place of the shop's own stores. */
  stores?: (entry: CheckoutEntry, buyer: Account, session: Session) => CheckoutStore[]
  /** What is taken off the goods, in place of the mall's full reduction. */
  reduction?: (shop: ShopBill, session: Session) => number
  /** Friends get it, who answer with their address what shops and goods ask. */
  isForFriends?: boolean
  /** Goods that are made to measure come with a form that says how. */
  takesForms?: boolean
  /** The goods were paid for and set aside before: stock, limits and what is on sale by now do not matter. */
  isSetAside?: boolean
  /** The buyer has it coming, also where it is on sale no longer; only the stock counts. */
  isOwed?: boolean
  /** The way to buy says how many, so that the item's least number doesn't count. */
  isCounted?: boolean
  /** A part may be paid with points. */
  takesPoints?: boolean
  /** Further fields of the preview, such as rows or bundles. */
  preview?: (shop: ShopBill, session: Session) => Partial<CheckoutPreviewMch>
  /** Fields of its order. */
  order?: (shop: ShopBill, session: Session) => Partial<GivenOrder>
}

/** What is bought, priced from the shop's own books. All amounts are cents. */
export interface Bill {
  shops: ShopBill[]
  sendTypes: OrderSendType[]
  sendType: OrderSendType
  address?: UserAddress
  isOutside: boolean
  /** Points that can be used; each is worth a cent. */
  points: number
  total: number
}

export interface BillLine {
  item: Item
  row: SkuRow
  num: number
  booked?: Booking
  original: number
  /** What the buyer's level takes off, and then the super member card. */
  member: number
  superMember: number
  total: number
  currencies: Record<string, number>
  isOutside: boolean
}

export interface ShopBill {
  entry: CheckoutEntry
  lines: BillLine[]
  use?: Use
  /** Goods at what this buyer pays for them, before the shop's reductions. */
  goods: number
  fullReduce: number
  coupon?: HeldCoupon
  couponCut: number
  couponMsg: string
  points: number
  freight: number
  stores: CheckoutStore[]
  store?: CheckoutStore
  total: number
}

export const sum = <T>(list: T[], amount: (one: T) => number) => list.reduce((total, one) => total + amount(one), 0)

function checkNumbers(lines: BillLine[], sale: Sale, user: Account, session: Session) {
  for (const line of lines) {
    const { item, row } = line
    const pieces = sum(lines, (one) => (one.item === item ? one.num : 0))
    const ofRow = sum(lines, (one) => (one.row === row ? one.num : 0))
    if (ofRow > row.stock) refuse(`${item.name} 库存不足`)
    if (line.booked) checkDays(line, ofRow, session)
    if (sale.isOwed) continue
    if (!sale.isCounted && pieces < item.min_number) refuse(`${item.name} ${item.min_number}${item.unit}起售`)
    if (item.rise_num && pieces < item.rise_num) refuse(`${item.name} 至少采购${item.rise_num}${item.unit}`)
    const limit = limitFor(item, user, session)
    if (limit && pieces > limit.rest_number) refuse(`${item.name}：${limit.text}`)
  }
}

function readLine(line: CheckoutEntry['goods_list'][number], entry: CheckoutEntry, sale: Sale, user: Account, session: Session): BillLine {
  const obstacle = !sale.isSetAside && !sale.isOwed && whyNot(findGoods(line.id, session), session)
  if (obstacle) refuse(obstacle)
  const { item, row } = (sale.isSetAside || sale.isOwed ? recallVariant : findVariant)(line.id, line.goods_attr_id, session)
  if (item.mch_id !== Number(entry.mch_id)) refuse('商品不属于这家店铺')
  const cart = sale.cart?.(entry, user, session) ?? cartOf(user.id, session)
  if (line.cart_id && !cart.some(({ id, attr_id }) => id === Number(line.cart_id) && attr_id === row.id)) {
    refuse('商品已经不在购物车里，可能已经下单')
  }
  const num = Number(line.num)
  if (!Number.isInteger(num) || num < 1) refuse('请选择数量')
  const booked = isBooked(item) ? bookingOf(item, entry.date) : undefined
  const times = num * (booked?.days.length ?? 1)
  const original = toCents(row.price) * times
  const member = original - toCents(levelPrice(item, row, session)) * times
  const total = toCents(unitPrice(item, row, session)) * times
  return { item, row, num, booked, original, member, superMember: original - member - total, total, currencies: {}, isOutside: false }
}

/** Amounts of several currencies, each summed up. */
export function sumCurrencies(lines: BillLine[]): Record<string, number> {
  const sums: Record<string, number> = {}
  for (const [name, amount] of lines.flatMap(({ currencies }) => Object.entries(currencies))) sums[name] = (sums[name] ?? 0) + amount
  return sums
}

function readShop(entry: CheckoutEntry, sale: Sale, user: Account, session: Session): ShopBill {
  const lines = entry.goods_list.map((line) => readLine(line, entry, sale, user, session))
  if (!sale.takesForms && lines.some(({ item }) => item.form_config?.customization_status)) refuse('请先填写这件商品的定制表单')
  const stores = sale.stores?.(entry, user, session) ?? storesOf(Number(entry.mch_id), lines.map(({ item }) => item))
  const shop: ShopBill = { entry, lines, stores, goods: 0, fullReduce: 0, couponCut: 0, couponMsg: '', points: 0, freight: 0, total: 0 }
  for (const line of lines) {
    const price = sale.price?.(line, shop, session)
    if (price !== undefined) Object.assign(line, { original: price, total: price, member: 0, superMember: 0 })
    line.currencies = sale.currencies?.(line, shop, session) ?? {}
  }
  shop.use = sale.uses?.(shop, user, session)
  shop.goods = sum(lines, ({ total }) => total)
  shop.fullReduce = sale.reduction?.(shop, session) ?? fullReduceOf(lines)
  return shop
}

/** The best step of a full reduction that the goods in it reach. */
function fullReduceOf(lines: BillLine[]): number {
  const inIt = lines.filter(({ item }) => item.goods_activity?.full_reduce)
  const value = sum(inIt, ({ total }) => total)
  const steps = inIt[0]?.item.goods_activity?.full_reduce?.discount_rule ?? []
  return Math.max(0, ...steps.filter(({ min_money }) => toCents(min_money) <= value).map(({ cut }) => toCents(cut)))
}

/** What a coupon takes off these goods; 0 when it does not fit. */
export const couponCut = ({ coupon }: HeldCoupon, lines: BillLine[]): number =>
  cutFrom(sum(lines, ({ item, total }) => (couponFits(coupon, item) ? total : 0)), coupon)

/** What a coupon takes off a sum for which it is meant; 0 when that is too small. */
export function cutFrom(value: number, coupon: Coupon): number {
  if (!value || value < toCents(coupon.min_price ?? 0)) return 0
  if (Number(coupon.type) !== CouponType.rate) return Math.min(value, toCents(coupon.sub_price!))
  const cut = Math.round((value * (10 - Number(coupon.discount))) / 10)
  return Number(coupon.discount_limit) ? Math.min(cut, toCents(coupon.discount_limit!)) : cut
}

export const couponsOf = (user: Account, session: Session) =>
  heldCoupons(session).filter((held) => held.user_id === user.id && !held.is_use && held.until > Date.now() && held.from <= Date.now())

/** One held coupon serves one shop: the first whose goods it fits. */
function applyCoupons(shops: ShopBill[], user: Account, session: Session) {
  const free = new Set(couponsOf(user, session))
  for (const shop of shops) {
    const id = Number(shop.entry.user_coupon_id)
    if (!id) continue
    const held = [...free].find((one) => one.id === id)
    const cut = held ? couponCut(held, shop.lines) : 0
    if (!held) shop.couponMsg = '这张优惠券已经用在另一家店铺或已失效'
    else if (!cut) shop.couponMsg = '这张优惠券不适用于这些商品'
    else {
      free.delete(held)
      shop.coupon = held
      shop.couponCut = Math.min(cut, shop.goods - shop.fullReduce)
    }
  }
}

function addressOf(form: CheckoutForm, sendType: OrderSendType, user: Account, session: Session) {
  if (sendType !== SendBy.express && sendType !== SendBy.city) return undefined
  const all = addressesOf(session, user)
  // Also where the riders don't reach the default one: the checkout says so, and nobody's flowers go to an old office.
  return all.find(({ id }) => id === Number(form.address_id)) ?? all[0]
}

/** How much of a line points can pay: a tenth, unless the item says otherwise. */
const deductible = ({ item, num, total }: BillLine) => Math.min(total, amountOf(item.forehead_integral ?? '10%', num, total))

/** The most pieces in an order: gifts and codes become a record each, and a million of them would stop the mall. */
const MOST = 9999

/** Prices all shops of an order together. */
export function billOf(form: CheckoutForm, sale: Sale, user: Account, session: Session): Bill {
  if (!form.list?.length || form.list.some(({ goods_list }) => !goods_list?.length)) refuse('没有要结算的商品')
  // A bargain or the last place of a group is checked for each shop, so a shop that came twice would get it twice.
  if (new Set(form.list.map(({ mch_id }) => Number(mch_id))).size < form.list.length) refuse('同一家店铺的商品请合并下单')
  const shops = form.list.map((entry) => readShop(entry, sale, user, session))
  const lines = shops.flatMap((shop) => shop.lines)
  if (!sale.isSetAside) checkNumbers(lines, sale, user, session)
  if (sum(lines, ({ num }) => num) > MOST) refuse(`一次最多购买${MOST}件商品`)

  const [first, ...others] = lines.map(({ item }) => sale.sendTypes ?? sendTypesOf(item))
  const sendTypes = first!.filter((type) => others.every((types) => types.includes(type)))
  if (!sendTypes.length) refuse('选中的商品配送方式不同，请分开下单')
  const sendType = sendTypes.find((type) => type === Number(form.send_type)) ?? sendTypes[0]!
  const address = addressOf(form, sendType, user, session)
  for (const line of lines) line.isOutside = isOutside(line.item, sendType, address)

  applyCoupons(shops, user, session)
  const own = sale.takesPoints ? shops.find(({ entry }) => Number(entry.mch_id) === 0) : undefined
  const payable = (shop: ShopBill) => shop.goods - shop.fullReduce - shop.couponCut
  const points = own ? Math.min(Math.max(0, user.integral), Math.floor((payable(own) * sum(own.lines, deductible)) / Math.max(1, own.goods))) : 0
  if (own && Number(form.use_integral)) own.points = points
  for (const shop of shops) {
    const worth = sale.isSetAside ? sum(shop.lines, ({ row, num }) => toCents(row.price) * num) : shop.goods
    const usual = isSuper(user.id, session) && shop.entry.mch_id === 0 && sendType === SendBy.express ? 0 : freight(sendType, worth, address)
    shop.freight = sale.freight?.(usual, shop) ?? usual
    shop.total = payable(shop) - shop.points + shop.freight
    if (sendType === SendBy.pickup) shop.store = shop.stores.find(({ id }) => id === Number(shop.entry.store_id)) ?? shop.stores[0]
  }
  return { shops, sendTypes, sendType, address, isOutside: lines.some((line) => line.isOutside), points, total: sum(shops, ({ total }) => total) }
}
