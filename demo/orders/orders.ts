import { toCents } from '@/core/base/money'
import { timeOf, timeText } from '@/core/base/time'
import { isPaid, issuesOf } from '@/core/forms/order-state'
import { sendNames } from '@/core/forms/send-names'
import type { UserAddress } from '@/core/records/address'
import type { CheckoutReceipt } from '@/core/records/checkout'
import type { GiftWish } from '@/core/records/gift'
import { Cancelling, PayBy, SendBy, type Flag, type Order, type PayType } from '@/core/records/order'
import { moveBalance, paidEarlier } from '../account/balance'
import type { HeldCoupon } from '../account/coupons'
import { countSpent } from '../account/levels'
import { movePoints } from '../account/points'
import { member, people, tellFirstOfUser, type Account } from '../account/users'
import { digits } from '../chance'
import { worths } from '../goods/data/gift-cards'
import { keep, refuse, whenDue, type Session } from '../frame'
import { putBack } from '../goods/goods'
import { countBought } from '../goods/limits'
import { afterSaleOf, afterSaleState, isGone, isUnsettled, reachesMall, stillPaid, type AfterSale } from './after-sale'
import { earlierRequests } from './data/after-sales'
import { earlierOrders, ecard_rule, orderNo } from './data/orders'
import { earlierPayments } from './data/payments'
import { shopOrders } from './data/shop-orders'
import { createPayment, settleFree } from '../account/payment'
import { thankFor, type Earned, type Promised } from './presents'

/** Something that an order uses up, such as a redemption code. */
export interface Use {
  take: () => void
  /** `isRefused`: the shop has cancelled, and not the buyer or the time. */
  giveBack: (isRefused?: boolean) => void
}

/** Who has handed something over at a store, and what they noted. */
interface HandedOver {
  clerk_id: number
  at: number
  remark: string
}

/** An order in the shop's books: the record that the buyer sees, and what the shop must know to undo it. */
export interface BookedOrder extends Order {
  user_id: number
  /** What was taken from stock, or of the places of some days, line by line. */
  taken: { goods_id: number; row_id: number; num: number; days?: string[] }[]
  /** That was for a deposit, and stays so when the order is cancelled before it is paid. */
  isSetAside?: boolean
  coupon?: HeldCoupon
  use?: Use
  /** The pre-sale order, the bargain, the group or the community-buying activity that gave the order its price. */
  made_from?: `${'advance' | 'bargain' | 'pintuan' | 'community'} ${number}`
  /** Where its address lies. The buyer may edit or delete that one later. */
  place?: Pick<UserAddress, 'latitude' | 'longitude'>
  /** The captain who hands it over. */
  captain_id?: number
  /** A moment by which it must be paid, when that is sooner than usual. */
  pay_until?: number
  /** Others must have joined by then, or it is paid back; nothing is sent before. 0 once they have. */
  waits_until?: number
  /** Points that pay a part of it. */
  points?: number
  /** What it will bring besides what its goods promise. */
  brings?: Promised
  /** What it has brought its buyer, once its money was final; null for nothing. */
  earned?: Earned | null
  /** For a gift, what the sender has chosen for it. */
  gift?: GiftWish
  /** Pieces of a gift that nobody took: the line of each, and the cents that its sender has got back. */
  returned?: { line: number; cents: number }[]
  /** Whether some of its money can still go back by itself, as with a gift that nobody has taken yet; `mayGoBack` asks it. */
  mayReturn?: (at: At) => boolean
  /** The share of a gift that its receiver has sent with this order. */
  gift_user_order_id?: number
  /** The id of the super member card's duration that is bought. */
  vip_card_id?: number
  /** Where paying for it leads, when that is not to the orders. */
  order_page_url?: string
  /** The payment that covers it, maybe together with other shops' orders. */
  payment_id: string
  /** Moments, 0 for not yet. */
  sent_at: number
  confirmed_at: number
  /** The after-sale requests, the latest last. */
  after_sales: AfterSale[]
  handedOver?: HandedOver
  /** Periodic purchases: the days of the rhythm from the first delivery on, and the issues that were fetched, by their numbers. */
  deliveries?: string[]
  issuesHandedOver?: Record<number, HandedOver>
}

type At = Pick<Session, 'mall'>

const DAY = 86400_000
/** After so many days an order takes the next step by itself. */
const PAY_WITHIN = 1
const CONFIRMED_AFTER = 10
const DONE_AFTER = 7

const placedAt = (order: Order) => timeOf(order.created_at)
const secondsLeft = (since: number, days: number) => Math.max(0, Math.ceil((since + days * DAY - Date.now()) / 1000))

/** Paid, and nobody else is waited for. */
export const isReady = (order: BookedOrder) => isPaid(order) && !order.waits_until
export const awaitsPayment = (order: Order) => !isPaid(order) && !order.cancel_status
/**
 * Whether an order can bring anybody anything. Shops' goods can't: it would be worth more than the fee that the mall takes,
 * and a shop could buy from itself. Nor can gift cards, or the same money would count again when a card's balance is spent,
 * nor what is paid on delivery, because the buyer's word alone makes it paid.
 */
export const isOwnSale = ({ mch_id, pay_type, taken }: BookedOrder) =>
  !mch_id && pay_type !== PayBy.onDelivery && !taken.some(({ goods_id }) => goods_id in worths)
/** Whether its money can still go back by itself, because others must join first, or nobody has taken a gift yet. */
export const mayGoBack = (order: BookedOrder, at: At) => Boolean(order.waits_until || order.mayReturn?.(at))
/**
 * Whether the mall has the money of its own sale for good: it was paid, and does not go back by itself. What an order
 * brings, such as points, a member level or a commission, comes with this and no sooner.
 */
export const isFinal = (order: BookedOrder, at: At) =>
  order.is_pay === 1 && isOwnSale(order) && order.cancel_status !== Cancelling.done && !mayGoBack(order, at)

/** Whether cash on delivery won't do, because others rely on the money or the goods come in several parts. */
const isPrepaid = (order: BookedOrder) => Boolean(order.waits_until) || issuesOf(order).length > 0
/** Whether nothing has left yet. Otherwise the order can't be cancelled, or what has left would be paid back as well. */
export const isUntouched = (order: BookedOrder) => !order.is_send && !order.detailExpress.length && !issuesOf(order).some(({ is_send }) => is_send)

/** The order's state in words, as the buyer reads it. */
function orderState(order: BookedOrder): string {
  if (order.cancel_status === Cancelling.done) return '已取消'
  if (order.cancel_status === Cancelling.asked) return '申请取消中'
  if (order.gift && isPaid(order)) return '已送出'
  if (order.is_sale) return '已完成'
  if (!isPaid(order)) return '待付款'
  if (order.waits_until) return '待成团'
  if (!order.is_send && order.detailExpress.length) return '部分发货'
  if (!order.is_send) return order.send_type === SendBy.pickup && order.sign !== 'community' ? '待核销' : '待发货'
  return order.is_confirm ? '已收货' : '待收货'
}

/** Changes an order and everything that follows from it. */
export function changeOrder(order: BookedOrder, changes: Partial<BookedOrder>) {
  Object.assign(order, changes)
  if (order.is_send) order.sent_at ||= Date.now()
  if (order.is_confirm) order.confirmed_at ||= Date.now()
  order.status_text = orderState(order)
  order.new_status = order.cancel_status === Cancelling.done ? 2 : 1
  // With cash on delivery, the buyer has paid nothing before the goods arrive, and can't ask for money back.
  const canClaim: Flag = order.is_pay && order.is_send && !order.is_sale ? 1 : 0
  for (const line of order.detail) {
    const latest = afterSaleOf(order, line.id)
    line.refund = latest && { id: latest.id, status_text: afterSaleState(latest, order).status_text }
    line.is_show_apply_refund = latest && !latest.reopened_at ? 0 : canClaim
  }
  tellTimeLeft(order)
}

function tellTimeLeft(order: BookedOrder) {
  const { sent_at, confirmed_at, is_confirm, is_sale, pay_until, after_sales } = order
  const payable = pay_until ? secondsLeft(pay_until, 0) : secondsLeft(placedAt(order), PAY_WITHIN)
  order.auto_cancel = awaitsPayment(order) ? payable : 0
  order.auto_confirm = sent_at && !is_confirm ? secondsLeft(sent_at, CONFIRMED_AFTER) : 0
  const claimable = Math.max(confirmed_at, ...after_sales.map(({ reopened_at = 0 }) => reopened_at))
  order.auto_sales = confirmed_at && !is_sale ? secondsLeft(claimable, DONE_AFTER) : 0
}

/** Takes the steps that were due since somebody last looked. */
function catchUp(order: BookedOrder, at: At) {
  tellTimeLeft(order)
  if (awaitsPayment(order) && !order.auto_cancel) cancelOrder(order, at)
  if (order.waits_until && order.waits_until <= Date.now()) cancelOrder(order, at)
  // What the shop never sends can then be asked back, like a parcel that got lost; on delivery, nobody has paid for it.
  const [first] = order.detailExpress
  if (order.is_pay && !order.is_send && first && !secondsLeft(timeOf(first.created_at), CONFIRMED_AFTER)) changeOrder(order, { is_send: 1 })
  if (order.is_send && !order.is_confirm && !order.auto_confirm) changeOrder(order, { is_confirm: 1, is_pay: 1 })
  // What may still be paid back is not the shop's yet.
  if (order.is_confirm && !order.is_sale && !order.auto_sales && !isDisputed(order)) changeOrder(order, { is_sale: 1 })
  if (order.earned === undefined && isFinal(order, at)) order.earned = thankFor(order, at)
  return order
}

type Given = 'user_id' | 'detail' | 'total_pay_price' | 'total_goods_original_price' | 'total_goods_price' | 'goods_num'
export type GivenOrder = Pick<BookedOrder, Given> & Partial<BookedOrder>

export function writeOrder(id: number, given: GivenOrder): BookedOrder {
  const created_at = given.created_at ?? timeText()
  const send_type = given.goods_type === 'ecard' ? SendBy.automatic : (given.send_type ?? SendBy.express)
  const order: BookedOrder = {
    id,
    order_no: orderNo(id, created_at),
    created_at,
    status: 1,
    status_text: '',
    new_status: 1,
    is_pay: 0,
    pay_type: 0,
    is_send: 0,
    is_confirm: 0,
    is_sale: 0,
    cancel_status: Cancelling.none,
    auto_cancel: 0,
    auto_confirm: 0,
    auto_sales: 0,
    sign: '',
    goods_type: 'goods',
    // A gift travels by the orders of its receivers.
    is_show_send_type: given.gift ? 0 : 1,
    platform: '拾光小集',
    name: '',
    mobile: '',
    address: '',
    remark: '',
    express_price: '0.00',
    member_deduction_price_count: '0.00',
    integral_deduction_price: '0.00',
    coupon_discount_price: '0.00',
    full_reduce_price: '0.00',
    back_price: 0,
    detailExpress: [],
    detailExpressRelation: [],
    plugin_data: {},
    taken: [],
    after_sales: [],
    payment_id: '',
    sent_at: 0,
    confirmed_at: 0,
    ...given,
    send_type,
    send_type_text: sendNames[send_type],
  }
  for (const [at, line] of order.detail.entries()) line.id ||= id * 10 + at
  changeOrder(order, {})
  return order
}

type Earlier = (at: At) => (GivenOrder & Pick<Order, 'id'>)[]
const earlier: Earlier[] = [earlierOrders, shopOrders]
/** Lets an activity tell what was ordered there before the mall's copy was opened. */
export const orderedEarlier = (given: Earlier) => void earlier.push(given)

/** All orders: each buyer's stand in their order, the newest first. */
export const orders = keep((mall): BookedOrder[] =>
  earlier.flatMap((given) => given({ mall })).map((given) =>
    // What was paid before the mall's copy was opened was thanked for then.
    writeOrder(given.id, { ...given, after_sales: earlierRequests(given.id, given.detail), earned: isPaid(given) ? null : undefined }),
  ),
)

/** Writes an order into the books; what is not given is that of an unpaid express order. */
export function addOrder(at: At, given: GivenOrder): BookedOrder {
  const all = orders(at)
  const order = writeOrder(1 + Math.max(1000, ...all.map((one) => one.id)), given)
  all.unshift(order)
  return order
}

whenDue((session) => orders(session).forEach((order) => catchUp(order, session)))

// What earlier rooms ask of the orders.
paidEarlier(earlierPayments)
countSpent((user, at) =>
  orders(at).reduce((sum, order) => {
    const counts = order.user_id === user.id && isFinal(order, at)
    return counts ? sum + stillPaid(order) : sum
  }, 0))
countBought((id, userId, session) =>
  orders(session).flatMap((order) =>
    order.user_id === userId && order.cancel_status !== Cancelling.done
      ? order.taken.flatMap(({ goods_id, num }, at) => (goods_id === id && !isGone(order, order.detail[at]!) ? { num, at: order.created_at } : []))
      : [],
  ))

export const ordersOf = (userId: number, at: At) =>
  orders(at).flatMap((order) => (order.user_id === userId ? catchUp(order, at) : []))

/** What was bought from a shop; 0 is the mall itself. */
export const ordersIn = (shop: number, at: At) => orders(at).flatMap((order) => ((order.mch_id ?? 0) === shop ? catchUp(order, at) : []))

/** An order of the visitor's own; nobody else's can be read or changed. */
export const ownOrder = (id: number | string, session: Session): BookedOrder =>
  ordersOf(member(session).id, session).find((order) => order.id === Number(id)) ?? refuse('订单不存在')

export const payTypes: Record<string, PayType> = { online_pay: PayBy.online, huodao: PayBy.onDelivery, balance: PayBy.balance }

export function markPaid(order: BookedOrder, pay_type: PayType) {
  changeOrder(order, { is_pay: pay_type === PayBy.onDelivery ? 0 : 1, pay_type })
  if (order.goods_type === 'ecard') changeOrder(order, { type_data: { ecard_rule, ecard: newCodes(order) } })
  // Codes, cards and forms need nobody to send them.
  if (order.send_type === SendBy.automatic) changeOrder(order, { is_send: 1, is_confirm: 1 })
}

const newCodes = ({ goods_num }: Order) =>
  Array.from({ length: goods_num }, () => [{ key: '兑换码', value: digits(12) }, { key: '密码', value: digits(6) }])

/** What else happens when orders are paid, such as a reward; they are paid together. */
type Effect = (bought: BookedOrder[], session: Session) => void
const effects: Effect[] = []
export const whenPaid = (effect: Effect) => void effects.push(effect)

/** A clerk hands an order over at the counter. */
export function handOver(order: BookedOrder, clerk: Account, remark = '') {
  changeOrder(order, { is_send: 1, is_confirm: 1, handedOver: { clerk_id: clerk.id, at: Date.now(), remark } })
}

function settleOrders(bought: BookedOrder[], session: Session) {
  for (const effect of effects) effect(bought, session)
  for (const order of bought) catchUp(order, session)
}

/** Books an order that is paid already. */
export function bookPaid(order: BookedOrder, pay_type: PayType, session: Session) {
  markPaid(order, pay_type)
  settleOrders([order], session)
}

/** Books the money that a buyer has handed over at the counter. */
export const payInCash = (order: BookedOrder, session: Session) => bookPaid(order, PayBy.cash, session)

const titleOf = (order: Order) => order.detail[0]!.goods_info.name
const amountOf = (bought: BookedOrder[]) => bought.reduce((sum, order) => sum + toCents(order.total_pay_price), 0)

/** The payments of orders, by what is paid with them: two phones that pay the same have the same one. */
const offered = keep(() => new Map<string, number>())

/**
 * Lets the visitor pay orders together; answers the payment's id. An order that was paid or cancelled meanwhile stops
 * it, and so does another price.
 */
function payFor(session: Session, bought: BookedOrder[]): number {
  const amount = amountOf(bought)
  const key = [amount, ...bought.map(({ id }) => id)].join()
  const known = offered(session).get(key)
  if (known) return known
  const id = createPayment(session, {
    amount,
    title: titleOf(bought[0]!),
    parts: bought.map((order) => ({ amount: toCents(order.total_pay_price), title: titleOf(order), order_no: order.order_no })),
    onDelivery: bought.every((order) => order.goods_type === 'goods' && (order.send_type === SendBy.express || order.send_type === SendBy.city) && !isPrepaid(order)),
    paid(payer, method) {
      if (!bought.every((order) => awaitsPayment(catchUp(order, payer)))) refuse('订单已付款或已取消，请到我的订单里查看')
      if (amountOf(bought) !== amount) refuse('商家修改了订单价格，请到我的订单里重新付款')
      for (const order of bought) {
        markPaid(order, payTypes[method] ?? PayBy.online)
        // The order may have got another payment's id meanwhile, where it was opened for payment again.
        order.payment_id = String(id)
      }
      settleOrders(bought, payer)
    },
    isOver: () => bought.every((order) => order.is_pay),
    isCancelled: (payer) => bought.every((order) => catchUp(order, payer).cancel_status === Cancelling.done && !order.is_pay),
  })
  offered(session).set(key, id)
  for (const order of bought) order.payment_id = String(id)
  settleFree(session, id)
  return id
}

/** One payment for all orders that still wait for it, or the one that was made. */
export function receiptOf(placed: BookedOrder[], session: Session): CheckoutReceipt {
  const open = placed.filter(awaitsPayment)
  const id = open.length ? payFor(session, open) : Number(placed[0]!.payment_id)
  return { pay_id: id, payment_order_union_id: id }
}

/** Cancels: stock, coupon, points and whatever else was used return, what was paid goes back to the balance, and what that earned is taken back. */
export function cancelOrder(order: BookedOrder, at: At, isRefused = false) {
  if (order.cancel_status === Cancelling.done) return
  const back = order.isSetAside && !order.is_pay ? [] : order.taken
  for (const { goods_id, row_id, num } of back) putBack(goods_id, row_id, num, at as Session)
  if (order.coupon) order.coupon.is_use = false
  order.use?.giveBack(isRefused)
  const user = people(at).accounts.find((one) => one.id === order.user_id)
  const { integral = 0, balance = 0, coupon, presents = [] } = order.earned ?? {}
  for (const present of presents) present.until = 0
  if (coupon) coupon.until = 0
  if (user) {
    movePoints(user, order.points ?? 0, '订单取消，退回抵扣的积分', at)
    // Points that were spent by now are owed. Otherwise the same money could earn new ones again and again.
    movePoints(user, -integral, '订单取消，收回赠送的积分', at)
    moveBalance(user, order.is_pay && reachesMall(order) ? toCents(order.total_pay_price) : 0, '订单取消，退回实付款', at, order.order_no)
    moveBalance(user, -Math.min(balance, user.balance), '订单取消，收回赠送的余额', at, order.order_no)
  }
  changeOrder(order, { cancel_status: Cancelling.done, cancel_time: order.cancel_time ?? timeText() })
}

const hasRefund = (order: Order) => order.cancel_status === Cancelling.asked || order.detail.some((line) => line.refund)

/** Which orders each tab of the buyer's list shows; the order bar counts them from the second on. */
export const orderTabs: ((order: Order) => boolean)[] = [
  () => true,
  awaitsPayment,
  (order) => isPaid(order) && !order.is_send && !order.cancel_status,
  (order) => order.is_send === 1 && !order.is_confirm && !order.cancel_status,
  (order) => order.is_confirm === 1 && !order.cancel_status,
  (order) => hasRefund(order) || (order.cancel_status === Cancelling.done && order.is_pay === 1),
]

const awaitsReview = (order: Order) => orderTabs[4]!(order) && !order.is_comment
const isDisputed = (order: BookedOrder) => order.cancel_status === Cancelling.asked || order.after_sales.some(isUnsettled)

tellFirstOfUser((user, session) => {
  const all = ordersOf(user.id, session)
  return { order_nums: [orderTabs[1]!, orderTabs[2]!, orderTabs[3]!, awaitsReview, isDisputed].map((holds) => all.filter(holds).length) }
})
