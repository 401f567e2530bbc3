import { $api } from '@/core/backend/api'
import { isAmount, toCents, toYuan } from '@/core/base/money'
import { CouponFor } from '@/core/records/coupon'
import type { CounterBill, CounterPayment } from '@/core/records/counter'
import { PayBy, SendBy, type Order, type PayType } from '@/core/records/order'
import { moveBalance } from '../account/balance'
import type { HeldCoupon } from '../account/coupons'
import { levelNamed } from '../account/data/levels'
import { levelOf } from '../account/levels'
import { member, people, tellOfUser, type Account } from '../account/users'
import { digits } from '../chance'
import { desk, safe } from '../desk'
import { example, keep, refuse, serve, type Received, type Session } from '../frame'
import { stores } from '../config/stores'
import { picture } from '../pictures'
import { qrImage, qrPicture } from '../qr'
import { couponsOf, cutFrom } from './bill'
import { heldCoupon } from './checkout'
import { addOrder, bookPaid, changeOrder, orders, payTypes, type GivenOrder } from './orders'
import { createPayment } from '../account/payment'

// Money that is paid on the spot: the customer scans the shop's code, or the counter scans the customer's.

/** Whether a clerk works in one of the mall's own stores, not for a merchant. */
export const isMallClerk = ({ clerkAt }: Account): boolean => stores.some(({ id }) => clerkAt.includes(id))

/** In cents. */
interface Sum {
  price: number
  member: number
  held?: HeldCoupon
  coupon: number
  total: number
}

function sumOf(price: number, user: Account, session: Session, held?: HeldCoupon): Sum {
  const level = levelOf(user, session)
  const member = level ? price - Math.round((price * Number(levelNamed(level).discount)) / 10) : 0
  const coupon = held ? cutFrom(price - member, held.coupon) : 0
  return { price, member, held: coupon ? held : undefined, coupon, total: price - member - coupon }
}

const atCounterOnly = (user: Account, session: Session) =>
  couponsOf(user, session).filter(({ coupon }) => Number(coupon.appoint_type) === CouponFor.counter)
const usableFor = (price: number, user: Account, session: Session) =>
  atCounterOnly(user, session).filter((held) => sumOf(price, user, session, held).coupon)

/** Writes a payment into the books as an order that needs nothing more. */
function enterInBooks({ price, member, held, coupon, total }: Sum, user: Account, pay_type: PayType, session: Session, how: Partial<GivenOrder>) {
  const [paid, original] = [toYuan(total), toYuan(price)]
  const pic_url = picture({ of: '🏪', bg: 'sand', view: 'icon', w: 200, h: 200 })
  const order = addOrder(session, {
    user_id: user.id,
    name: user.nickname,
    mobile: user.mobile,
    goods_type: 'scan_code_pay',
    send_type: SendBy.automatic,
    is_show_send_type: 0,
    is_comment: 1,
    detail: [{
      id: 0, num: 1, total_original_price: original, goods_type: 'scan_code_pay', attr_list: [],
      goods_info: {
        name: '到店付款', pic_url, num: 1, total_price: paid, total_original_price: original, attr_list: [], page_url: '/plugins/scan_code/index/index', goods_attr: {},
      },
    }],
    goods_num: 1,
    total_goods_original_price: original,
    total_goods_price: original,
    member_deduction_price_count: toYuan(member),
    coupon_discount_price: toYuan(coupon),
    total_pay_price: paid,
    coupon: held,
    ...how,
  })
  if (held) held.is_use = true
  bookPaid(order, pay_type, session)
  changeOrder(order, { is_sale: 1 })
  return order
}

/** What the shop's codes ask for in cents, by their ids; a code without an id asks for any amount. */
const fixed = keep(() => new Map([['demo', 38_00]]))

const readPrice = (text: string | undefined) => (isAmount(text ?? '') && toCents(text) ? toCents(text) : refuse('请输入正确的金额'))

serve($api.scan_code_pay.code, ({ price }, session) => {
  const user = member(session)
  if (!user.is_admin && !isMallClerk(user)) refuse('只有管理员和门店的店员可以收款')
  const address = `${session.host}/?#/plugins/scan_code/index/index`
  if (!price) return { pic_url: qrPicture(address) }
  const id = crypto.randomUUID().slice(0, 8)
  fixed(session).set(id, readPrice(price))
  return { pic_url: qrPicture(`${address}?id=${id}`) }
})

const fixedBy = (id: string, session: Session) => fixed(session).get(id) ?? refuse('收款码已失效，请让店员重新出示')
const askedFor = ({ id, price }: { id?: string; price: string }, session: Session) => (id ? fixedBy(id, session) : readPrice(price))

serve($api.scan_code_pay.index, ({ id }, session) => {
  member(session)
  return { price: id ? toYuan(fixedBy(id, session)) : '' }
})

type Paying = Received<{ id?: string; price: string; user_coupon_id: number }>
function readSum(asked: Paying, session: Session): Sum {
  const user = member(session)
  const price = askedFor(asked, session)
  return sumOf(price, user, session, atCounterOnly(user, session).find(({ id }) => id === Number(asked.user_coupon_id)))
}

serve($api.scan_code_pay.preview, (asked, session): CounterBill => {
  const sum = readSum(asked, session)
  return {
    price: toYuan(sum.price),
    member_discount_price: toYuan(sum.member),
    coupon_discount_price: toYuan(sum.coupon),
    coupon: sum.held ? heldCoupon(sum.held) : undefined,
    coupon_count: usableFor(sum.price, member(session), session).length,
    total_price: toYuan(sum.total),
  }
})

serve($api.scan_code_pay.coupon_list, ({ price }, session) => ({ list: usableFor(readPrice(price), member(session), session).map(heldCoupon) }))

/** The payments that were asked for, by person and token. */
const sentPayments = keep(() => new Map<string, { id: number; what: string }>())
const isPaidWith = (id: number, session: Session) => orders(session).some(({ payment_id }) => payment_id === String(id))

serve($api.scan_code_pay.submit, ({ token, total_price, ...what }, session) => {
  const user = member(session)
  const key = `${user.id} ${token}`
  const text = JSON.stringify([what.id, what.price, what.user_coupon_id])
  const before = sentPayments(session).get(key)
  if (before && (before.what === text || isPaidWith(before.id, session))) return { pay_id: before.id, payment_order_union_id: before.id }
  const sum = readSum(what, session)
  if (toYuan(sum.total) !== total_price) refuse('优惠有变化，请核对金额后重新付款')
  const id = createPayment(session, {
    amount: sum.total,
    title: '到店付款',
    entry: '到店付款',
    paid(payer, method) {
      if (sentPayments(payer).get(key)?.id !== id) refuse('付款金额已修改，请重新付款')
      if (sum.held && !couponsOf(user, payer).includes(sum.held)) refuse('优惠券已经用掉了，请重新付款')
      enterInBooks(sum, user, payTypes[method] ?? PayBy.online, payer, { payment_id: String(id) })
    },
  })
  sentPayments(session).set(key, { id, what: text })
  return { pay_id: id, payment_order_union_id: id }
})

/** Somebody who shows codes at the counter, until it has taken money by one of them. */
interface Showing {
  id: number
  user_id: number
  codes: { text: string; until: number }[]
  payment_id: string
}
const showings = keep((): Showing[] => [])
const LIFE = 60

const isValid = ({ until }: { until: number }) => until > Date.now()
const newCode = () => `28${digits(16)}`

serve($api.teller.pay_code, async ({ id }, session) => {
  const user = member(session)
  const all = showings(session)
  // This also finds one whose money was taken a moment ago, because the phone has yet to learn of that.
  let showing = all.find((one) => one.id === Number(id) && one.user_id === user.id)
  if (!showing) all.push((showing = { id: all.length + 1, user_id: user.id, codes: [], payment_id: '' }))
  const code = { text: newCode(), until: Date.now() + LIFE * 1000 }
  // The counter may have read the last code a moment ago, so that one stays valid.
  showing.codes = [code, ...showing.codes.filter(isValid)]
  return { id: showing.id, pic_url: await qrImage(code.text), seconds: LIFE, balance: toYuan(user.balance) }
})

serve($api.teller.taken, ({ id }, session) => {
  const user = member(session)
  return { payment_id: showings(session).find((one) => one.id === Number(id) && one.user_id === user.id)?.payment_id ?? '' }
})

/** Takes money from whoever has shown a code. */
function charge(code: string, price: string, session: Session) {
  const showing = showings(session).find(({ payment_id, codes }) => !payment_id && codes.some((one) => one.text === code && isValid(one)))
  if (!showing) return refuse('付款码已失效，请顾客刷新后再出示')
  const customer = people(session).accounts.find(({ id }) => id === showing.user_id)!
  const sum = sumOf(readPrice(price), customer, session)
  if (customer.balance < sum.total) refuse('顾客的余额不足')
  const payment_id = `till-${showing.id}`
  const order = enterInBooks(sum, customer, PayBy.balance, session, { payment_id, sign: 'teller' })
  moveBalance(customer, -sum.total, '到店付款', session, order.order_no)
  showing.payment_id = payment_id
  return `已收款 ${toYuan(sum.total)} 元`
}

const nicknameOf = (id: number, session: Session) => people(session).accounts.find((user) => user.id === id)?.nickname
desk(
  '收银台',
  (session) => {
    const choices = showings(session).flatMap(({ payment_id, codes: [code], user_id }) =>
      !payment_id && code && isValid(code) ? `<option value="${code.text}">${safe(nicknameOf(user_id, session))}</option>` : [],
    )
    if (!choices.length) return '<p>顾客打开“付款码”以后，在这里收款'
    return `<p><select name="code" aria-label="付款码">${choices.join('')}</select> 金额 <input name="price" size="8"> <button name="charge" value="1">收款</button>`
  },
  ({ code = '', price }, session) => charge(code, price ?? '', session),
)

const payWords: Partial<Record<PayType, string>> = { [PayBy.online]: '在线支付', [PayBy.balance]: '余额支付' }
const paymentRecord = (order: Order): CounterPayment => ({
  amount: order.total_pay_price,
  total_goods_original_price: order.total_goods_original_price,
  member_discount_price: order.member_deduction_price_count,
  integral_deduction_price: order.integral_deduction_price,
  coupon_discount_price: order.coupon_discount_price,
  full_reduce_price: order.full_reduce_price,
  vip_card_discount: '0.00',
  pay_type: payWords[order.pay_type] ?? '',
  created_at: order.created_at,
  order_no: order.order_no,
})

serve($api.teller.detail, ({ payment_id }, session) => {
  const user = member(session)
  const order = orders(session).find((one) => one.payment_id === payment_id && one.user_id === user.id)
  return paymentRecord(order ?? refuse('没有找到这笔付款'))
})

tellOfUser(() => ({ is_show_pay_code: 1 }))

example('/plugins/scan_code/index/index', { id: 'demo' })
example('/plugins/scan_code/index/coupon', { price: '100.00' })
example('/plugins/teller/result/result', { payment_id: 'seeded' })
