import { $api } from '@/core/backend/api'
import { checkoutKinds, type CheckoutSign } from '@/core/backend/api/checkouts'
import { toYuan } from '@/core/base/money'
import { sendNames } from '@/core/forms/send-names'
import { Opening } from '@/core/records/business-hours'
import type {
  CheckoutDiscount, CheckoutForm, CheckoutPreview, CheckoutPreviewLine, CheckoutPreviewMch, FormField, UserCoupon,
} from '@/core/records/checkout'
import { Cancelling, SendBy, type FormAnswer, type OrderGoodsLine } from '@/core/records/order'
import { addressesOf } from '../account/addresses'
import { cityDelivery } from '../config/stores'
import type { HeldCoupon } from '../account/coupons'
import { movePoints } from '../account/points'
import { member } from '../account/users'
import { example, keep, refuse, serve, type Received, type Session } from '../frame'
import { goodsPage, sell } from '../goods/goods'
import { mallConfig } from '../config/mall'
import { shopStatus } from '../goods/shops'
import { dayOf } from '../periods'
import { checkAnswered } from '../upload'
import { billOf, couponCut, couponsOf, sum, sumCurrencies, type Bill, type BillLine, type Sale, type ShopBill } from './bill'
import { leaveCart, pictureOf, shopName } from './cart'
import { goodsForms, shopForms } from './data/forms'
import { addOrder, ordersOf, receiptOf, type BookedOrder } from './orders'

/** Reductions are negative; those of nothing are left out. */
const reductions = (cuts: Record<string, number>): CheckoutDiscount[] =>
  Object.entries(cuts).flatMap(([name, cut]) => (cut ? [{ name, value: toYuan(-cut) }] : []))

/** "200积分"; nothing where only money counts. */
const currencyTexts = (lines: BillLine[]) => {
  const texts = Object.entries(sumCurrencies(lines)).map(([name, amount]) => `${amount}${name}`)
  return texts.length ? texts : undefined
}

const formWith = ({ item }: BillLine) => goodsForms.find(({ goods }) => goods.includes(item.id))

const attrsOf = ({ row }: BillLine) =>
  row.attr_list.map(({ attr_id, attr_group_name = '', attr_name = '' }) => ({ attr_id, attr_group_name, attr_name }))

export function previewLine(line: BillLine, at: number, lines: BillLine[]): CheckoutPreviewLine {
  const { item, row, num, booked } = line
  const form = formWith(line)
  return {
    name: item.name,
    num,
    cover_pic: item.cover_pic,
    goods_attr: { pic_url: pictureOf(item, row), select_date: booked?.select_date },
    attr_list: attrsOf(line),
    custom_currency: currencyTexts([line]),
    total_original_price: toYuan(line.original),
    total_price: toYuan(line.total),
    discounts: reductions({ 会员价优惠: line.member, 超级会员优惠: line.superMember }),
    address_disabled: line.isOutside,
    form: form ? { id: form.id, name: form.name, value: form.value, same_form: lines.slice(0, at).some((one) => formWith(one) === form) } : undefined,
  }
}

function shownShop(shop: ShopBill, sale: Sale, session: Session): CheckoutPreviewMch {
  const id = Number(shop.entry.mch_id)
  const forms = new Set(shop.lines.map(formWith).filter(Boolean))
  return {
    mch_id: id,
    name: shopName(id, session),
    goods_list: shop.lines.map(previewLine),
    discounts: reductions({ 满减优惠: shop.fullReduce, 优惠券: shop.couponCut, 积分抵扣: shop.points }),
    user_coupon_id: shop.coupon?.id ?? 0,
    coupon_msg: shop.couponMsg,
    express_price: toYuan(shop.freight),
    store_list: shop.stores,
    store: shop.store,
    order_form: shopForms[id],
    show_remark: true,
    has_goods_form: forms.size > 0,
    diff_goods_form_count: forms.size,
    total_price: toYuan(shop.total),
    custom_currency: currencyTexts(shop.lines),
    ...sale.preview?.(shop, session),
  }
}

/** Who takes the goods; a number that was told before the checkout comes first. */
function contactOf({ shops }: Bill, session: Session) {
  const user = member(session)
  const { name, mobile } = addressesOf(session, user)[0] ?? { name: '', mobile: user.mobile }
  return { name, mobile: shops[0]!.entry.mobile || mobile }
}

const linesOf = ({ shops }: Bill) => shops.flatMap(({ lines }) => lines)

const checkoutPreview = (bill: Bill, sale: Sale, session: Session): CheckoutPreview => ({
  mch_list: bill.shops.map((shop) => shownShop(shop, sale, session)),
  send_list: bill.sendTypes.map((send_type) => ({ send_type, name: sendNames[send_type] })),
  send_type: bill.sendType,
  address: bill.address,
  address_disabled: bill.isOutside,
  contact: contactOf(bill, session),
  city_explain: bill.sendType === SendBy.city ? '满 100 元免配送费，下单后两小时内送达' : '',
  integral: bill.points ? { num: bill.points, price: toYuan(bill.points) } : undefined,
  total_price: toYuan(bill.total),
  custom_currency: currencyTexts(linesOf(bill)),
})

function checkAnswers(fields: FormField[], answers: FormAnswer[] = [], session: Session) {
  checkAnswered(answers, session)
  for (const { label, is_required } of fields) {
    if (is_required && !answers.find((answer) => answer.label === label)?.value?.length) refuse(`请填写${label}`)
  }
}

/** What must be settled before an order is placed. */
function checkOrder(form: CheckoutForm, bill: Bill, sale: Sale, session: Session) {
  for (const { entry, lines } of bill.shops) {
    const id = Number(entry.mch_id)
    if (shopStatus(id, session).is_open === Opening.closed) refuse(`${shopName(id, session)}已经打烊`)
    if (sale.isForFriends) continue
    checkAnswers(shopForms[id]?.value ?? [], entry.order_form, session)
    for (const line of lines) {
      const own = formWith(line)
      if (own) checkAnswers(own.value, entry.goods_form?.[own.id], session)
    }
  }
  if ((bill.sendType === SendBy.express || bill.sendType === SendBy.city) && !bill.address) refuse('请选择收货地址')
  // When the chosen address was deleted meanwhile, the bill has another one, which the buyer must see first.
  if (bill.address && bill.address.id !== Number(form.address_id)) refuse('收货地址有变动，请确认后重新提交')
  if (bill.isOutside) refuse('收货地址不在配送范围内')
  if (bill.sendType === SendBy.pickup && !(form.name?.trim() && /^\d{7,12}$/.test(form.mobile))) refuse('请填写提货人和联系电话')
}

export function orderedLine(line: BillLine, shop: ShopBill): OrderGoodsLine {
  const { item, row, num, booked } = line
  const attr_list = attrsOf(line)
  const total_original_price = toYuan(line.original)
  const form = formWith(line)
  return {
    id: 0,
    num,
    total_original_price,
    goods_type: item.type,
    attr_list,
    ...(form && { form_id: form.id, form_data: shop.entry.goods_form[form.id] }),
    goods_info: {
      name: item.name,
      pic_url: pictureOf(item, row),
      num,
      total_price: toYuan(line.total),
      total_original_price,
      attr_list,
      page_url: goodsPage(item),
      goods_attr: { pic_url: pictureOf(item, row), name: item.name, price: row.price, number: num, select_date: booked?.select_date },
    },
  }
}

/** Books one order for each shop. */
function placeOrders(form: CheckoutForm, bill: Bill, sale: Sale, session: Session): BookedOrder[] {
  const user = member(session)
  const placed = bill.shops.map((shop) => {
    const { entry, lines, coupon, use, points } = shop
    const sold = sale.isSetAside ? [] : lines
    for (const { item, row, num } of sold) sell(item, row, num)
    if (coupon) coupon.is_use = true
    use?.take()
    movePoints(user, -points, '下单抵扣', session)
    const to = bill.address ?? { name: form.name ?? '', mobile: form.mobile || user.mobile, address: '' }
    return addOrder(session, {
      user_id: user.id,
      mch_id: Number(entry.mch_id),
      platform: shopName(Number(entry.mch_id), session),
      goods_type: lines[0]!.item.type,
      send_type: bill.sendType,
      name: to.name,
      mobile: to.mobile,
      address: to.address,
      place: bill.address && { latitude: bill.address.latitude, longitude: bill.address.longitude },
      store: shop.store,
      remark: entry.remark ?? '',
      order_form: entry.order_form?.length ? entry.order_form : undefined,
      select_date: lines[0]!.booked?.select_date,
      detail: lines.map((line) => orderedLine(line, shop)),
      goods_num: sum(lines, ({ num }) => num),
      total_goods_original_price: toYuan(sum(lines, ({ original }) => original)),
      total_goods_price: toYuan(shop.goods),
      member_deduction_price_count: toYuan(sum(lines, (line) => line.member + line.superMember)),
      full_reduce_price: toYuan(shop.fullReduce),
      coupon_discount_price: toYuan(shop.couponCut),
      integral_deduction_price: toYuan(points),
      express_price: toYuan(shop.freight),
      total_pay_price: toYuan(shop.total),
      taken: sold.map(({ item, row, num, booked }) => ({ goods_id: item.id, row_id: row.id, num, days: booked?.days })),
      coupon,
      use,
      points,
      ...sale.order?.(shop, session),
    })
  })
  const bought = form.list.flatMap(({ goods_list }) => goods_list.flatMap(({ cart_id }) => (cart_id ? [Number(cart_id)] : [])))
  if (!sale.cart) leaveCart(user.id, bought, session)
  return placed
}

/** What earlier submits have placed, by buyer and token. */
const submits = keep(() => new Map<string, { form_data: string; ids: number[] }>())

/** The orders of a submit that arrives again. Cancelled ones are not found, so that the buyer can order anew. */
function placedBefore(key: string, form_data: string, session: Session): BookedOrder[] {
  const earlier = submits(session).get(key)
  const own = ordersOf(member(session).id, session)
  const found = own.filter(({ id, cancel_status }) => earlier?.ids.includes(id) && cancel_status !== Cancelling.done)
  if (found.length && earlier!.form_data !== form_data) refuse('这笔订单已经提交过，请到我的订单里付款或取消')
  return found
}

/** Places what is asked for, once for each token, and has it paid. Asking again finds the same orders. */
export function placeOnce({ token, form_data }: { token: string; form_data: string }, session: Session, order: () => BookedOrder[]) {
  const key = `${member(session).id} ${token}`
  const earlier = placedBefore(key, form_data, session)
  if (earlier.length) return receiptOf(earlier, session)
  const placed = order()
  if (token) submits(session).set(key, { form_data, ids: placed.map(({ id }) => id) })
  return receiptOf(placed, session)
}

const readForm = ({ form_data }: Received<{ form_data: CheckoutForm }>): CheckoutForm => JSON.parse(form_data || '{}')

const sales = new Map<string, Sale>()

/** Answers the two routes of a way to buy. */
export function sellBy(sign: CheckoutSign, given: Sale) {
  const { preview, submit, isWithoutDelivery } = checkoutKinds[sign]
  const sale: Sale = { sendTypes: isWithoutDelivery ? [SendBy.automatic] : undefined, ...given }
  sales.set(sign, sale)

  serve(preview, (data, session) => checkoutPreview(billOf(readForm(data), sale, member(session), session), sale, session))

  serve(submit, (data, session) =>
    placeOnce(data, session, () => {
      const form = readForm(data)
      const bill = billOf(form, sale, member(session), session)
      checkOrder(form, bill, sale, session)
      const seen = [data.total_price, data.custom_currency ?? '[]']
      if (seen.join() !== [toYuan(bill.total), JSON.stringify(currencyTexts(linesOf(bill)) ?? [])].join()) refuse('价格有变动，请确认后重新提交')
      return placeOrders(form, bill, sale, session)
    }),
  )
}

/** A coupon in the buyer's hands, as the ways to pay show it. */
export const heldCoupon = ({ id, coupon, from, until }: HeldCoupon): UserCoupon => ({
  id,
  type: Number(coupon.type),
  discount: coupon.discount,
  sub_price: coupon.sub_price,
  coupon_min_price: coupon.min_price ?? 0,
  discount_limit: coupon.discount_limit,
  start_time: dayOf(from),
  end_time: dayOf(until),
  coupon_data: { name: coupon.name, appoint_type: coupon.appoint_type },
})

for (const route of [$api.order.usable_coupon_list, $api.diy.usable_coupon_list]) {
  serve(route, ({ form_data, is_cant_use_list, sign }, session) => {
    const user = member(session)
    const entry = { ...JSON.parse(form_data ?? '{}'), user_coupon_id: 0 }
    // Goods that are made to measure have no sign of their own; their form tells them.
    const sale = sales.get(sign ?? '') ?? sales.get(entry.form_id ? 'form' : 'plain')!
    const { lines } = billOf({ list: [entry] } as CheckoutForm, sale, user, session).shops[0]!
    const priced = couponsOf(user, session).map((held) => ({ held, cut: couponCut(held, lines) }))
    const wanted = priced.filter(({ cut }) => (Number(is_cant_use_list) ? !cut : cut))
    return { list: wanted.toSorted((a, b) => b.cut - a.cut).map(({ held }) => heldCoupon(held)) }
  })
}

serve($api.order.city_range, (_, session) => ({ ...cityDelivery, mobile: mallConfig(session).mall.setting.contact_tel ?? '' }))

const oneOf = (mch_id: number, id: number, goods_attr_id: number) => ({ mch_id, goods_list: [{ id, attrs: [], num: 1, cat_id: 0, goods_attr_id }] })
example('/pages/order-submit/order-submit', { mch_list: JSON.stringify([oneOf(0, 101, 101000), oneOf(1, 102, 102000)]) })
