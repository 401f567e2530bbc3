import type { Flag, Order, PayType } from '@/core/records/order'
import type { HeldCoupon } from './coupons'
import { findVariant, sell } from './goods'
import { keep, refuse, type Session } from './frame'
import { member, people } from './users'

/** An order in the shop's books: the record that the buyer sees, and what the shop must know to undo it. */
export interface BookedOrder extends Order {
  user_id: number
  /** What was taken from stock. */
  taken: { goods_id: number; row_id: number; num: number }[]
  coupon?: HeldCoupon
  /** The payment that covers it, maybe together with other shops' orders. */
  payment_id: string
}

const DAY = 86400
const sendTypes = ['快递配送', '上门自提', '同城配送', '自动发货']

export const twoPlaces = (cents: number) => (cents / 100).toFixed(2)
export const cents = (yuan: number | string) => Math.round(Number(yuan) * 100)

/** "2026-01-31 09:00:00" in local time. */
export function timeText(time = Date.now()): string {
  const date = new Date(time)
  const two = (value: number) => String(value).padStart(2, '0')
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-')
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`
}

export const orders = keep((): BookedOrder[] => [])

/** The order's state in words, as the buyer reads it. */
function stateOf(order: Order): string {
  if (order.cancel_status === 1) return '已取消'
  if (order.cancel_status === 2) return '申请取消中'
  if (order.is_sale) return '已完成'
  if (!order.is_pay && order.pay_type !== 2) return '待付款'
  if (!order.is_send) return order.detailExpress.length ? '部分发货' : order.send_type === 1 ? '待核销' : '待发货'
  return order.is_confirm ? '已收货' : '待收货'
}

/** Changes an order and everything that follows from it. */
export function change(order: BookedOrder, changes: Partial<BookedOrder>) {
  Object.assign(order, changes)
  order.status_text = stateOf(order)
  order.new_status = order.cancel_status === 1 ? 2 : 1
  order.auto_cancel = !order.is_pay && order.pay_type !== 2 && !order.cancel_status ? DAY : 0
  order.auto_confirm = order.is_send && !order.is_confirm ? 10 * DAY : 0
  const canClaim: Flag = order.is_send && !order.is_sale ? 1 : 0
  for (const line of order.detail) line.is_show_apply_refund = line.refund ? 0 : canClaim
}

type Given = 'user_id' | 'detail' | 'total_pay_price' | 'total_goods_original_price' | 'total_goods_price' | 'goods_num'

/** Writes an order into the books; what is not given is that of an unpaid express order. */
export function addOrder(at: Pick<Session, 'mall'>, given: Pick<BookedOrder, Given> & Partial<BookedOrder>): BookedOrder {
  const all = orders(at)
  const id = 1 + Math.max(1000, ...all.map((order) => order.id))
  const send_type = given.send_type ?? 0
  const order: BookedOrder = {
    id,
    order_no: `${timeText().replace(/\D/g, '')}${String(id).padStart(6, '0')}`,
    created_at: timeText(),
    status: 1,
    status_text: '',
    new_status: 1,
    is_pay: 0,
    pay_type: 0,
    is_send: 0,
    is_confirm: 0,
    is_sale: 0,
    cancel_status: 0,
    auto_cancel: 0,
    auto_confirm: 0,
    auto_sales: 0,
    sign: '',
    goods_type: 'goods',
    send_type,
    send_type_text: sendTypes[send_type]!,
    is_show_send_type: 1,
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
    payment_id: '',
    ...given,
  }
  change(order, {})
  all.unshift(order)
  return order
}

/** An order of the visitor's own; nobody else's can be read or changed. */
export function ownOrder(id: number | string, session: Session): BookedOrder {
  const user = member(session)
  return orders(session).find((order) => order.id === Number(id) && order.user_id === user.id) ?? refuse('订单不存在')
}

export const markPaid = (order: BookedOrder, pay_type: PayType) => change(order, { is_pay: pay_type === 2 ? 0 : 1, pay_type })

/** Cancels: stock and coupon return, and what was paid goes back to the balance. */
export function cancelOrder(order: BookedOrder, session: Pick<Session, 'mall'>) {
  if (order.cancel_status === 1) return
  for (const { goods_id, row_id, num } of order.taken) {
    const { item, row } = findVariant(goods_id, row_id, session as Session)
    sell(item, row, -num)
  }
  if (order.coupon) order.coupon.is_use = false
  const user = people(session).accounts.find((one) => one.id === order.user_id)
  if (order.is_pay && user) user.balance += cents(order.total_pay_price)
  change(order, { cancel_status: 1 })
}
