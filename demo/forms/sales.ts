import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { lastFailure } from '@/core/forms/answers'
import { formulaAmount, purchasePrice, type Priced } from '@/core/forms/formula'
import { member } from '../account/users'
import { refuse, serve, type Session } from '../frame'
import { formTicket } from '../goods/data/goods'
import type { BillLine, ShopBill } from '../orders/bill'
import { orderedLine, previewLine, sellBy } from '../orders/checkout'
import { awaitsPayment, cancelOrder, ordersOf, whenPaid } from '../orders/orders'
import { goodsForms } from './data/goods-forms'
import { answeredForm } from './goods-forms'
import { boughtWith, checkAnswers, checkPlaces, finishForm, formNamed, giftsOf } from './page-forms'
import { submittedForms, type MadePrice, type Submitted } from './submitted'

/** The stored form that a shop of an order names. It has to be the buyer's own, and to wait for its order. */
function formBehind({ entry }: ShopBill, session: Session): Submitted {
  const user = member(session)
  const found = submittedForms(session).find(({ id, user_id }) => id === Number(entry.form_id) && user_id === user.id)
  if (found?.state === 'void') refuse('这份表单的订单已取消，请返回重新提交')
  return found?.state === 'open' ? found : refuse('表单不存在或已经下单，请到我的订单里查看')
}

const isMade = ({ item }: BillLine) => Boolean(item.form_config?.customization_status)

/** The price of goods that are made to measure, and how it came about. Only the stored answers and the mall's own form and prices count. */
function priceMade({ item, row, num, total, booked }: BillLine, { form_data }: Submitted): MadePrice {
  const form = goodsForms[item.id]!
  const { elements, hidden } = answeredForm(form, form_data)
  const error = lastFailure(elements, hidden)
  if (error) refuse(error)
  const state: Priced = { elements, hidden, price: toYuan(total / num), stock: num }
  const formula = state.elements.at(-1)!.data.calc ?? []
  const { amount } = purchasePrice(formula, state)
  const days = booked?.days ?? []
  return {
    total_price: amount ?? refuse('这份表单的价格无法计算，请返回修改'),
    goods_price: state.price,
    number: num,
    attr_list: row.attr_list.map(({ attr_group_name = '', attr_name = '' }) => ({ attr_group_name, attr_name })),
    eval_calc_list: formula.map((token) => ({
      type: token.type,
      label: token.label,
      value: token.type === 'operation' ? undefined : formulaAmount([token], state).amount,
    })),
    select_date: days.map((day) => ({ [day]: toYuan(total / num / days.length) })),
  }
}

sellBy('form', {
  takesForms: true,
  price(line, shop, session) {
    if (!isMade(line)) return undefined
    const one = formBehind(shop, session)
    if (shop.lines.length > 1 || one.goods_id !== line.item.id) refuse('表单和商品不一致，请返回重新提交')
    one.made = priceMade(line, one)
    return toCents(one.made.total_price)
  },
  uses(shop, _, session) {
    if (!isMade(shop.lines[0]!)) return undefined
    const one = formBehind(shop, session)
    return { take: () => (one.state = 'ordered'), giveBack: () => (one.state = 'open') }
  },
  order({ entry, lines: [line] }) {
    const form = isMade(line!) && goodsForms[line!.item.id]
    return form ? { customization_status: 1, btn_name: form.name, form_record_id: Number(entry.form_id) } : {}
  },
})

sellBy('diy', {
  takesForms: true,
  price(_, shop, session) {
    const { form_list_id, form_data, cents } = formBehind(shop, session)
    checkAnswers(formNamed(form_list_id, session), form_data)
    return cents
  },
  uses(shop, _, session) {
    const one = formBehind(shop, session)
    const [line, ...others] = shop.lines
    // The form says what is paid, whatever goods the address names.
    if (others.length || line!.item.id !== formTicket.id || line!.num !== 1) refuse('表单和商品不一致，请返回重新提交')
    if (one.form_list_id !== Number(shop.entry.form_list_id)) refuse('表单不存在或已支付')
    checkPlaces(one, session)
    return { take: () => (one.state = 'ordered'), giveBack: () => (one.state = 'void') }
  },
  preview(shop, session) {
    const one = formBehind(shop, session)
    const attr_list = boughtWith(one, session)
    return {
      goods_list: shop.lines.map((line, at) => ({ ...previewLine(line, at, shop.lines), name: one.form_list_name, attr_list })),
      show_remark: false,
    }
  },
  order(shop, session) {
    const one = submittedForms(session).find(({ id }) => id === Number(shop.entry.form_id))!
    const { id, form_list_name: name } = one
    const attr_list = boughtWith(one, session)
    const detail = shop.lines.map((line) => {
      const ordered = orderedLine(line, shop)
      return { ...ordered, attr_list, goods_info: { ...ordered.goods_info, name, attr_list } }
    })
    // The order counts as reviewed, because a form has no goods to review.
    return { sign: 'diy', form_record_id: id, is_comment: 1, detail, brings: giftsOf(one, session) }
  },
})

whenPaid((bought, session) => {
  for (const { sign, form_record_id, total_pay_price, brings } of bought) {
    const one = submittedForms(session).find(({ id }) => id === form_record_id)
    if (!one) continue
    if (sign === 'diy') one.paid = toCents(total_pay_price)
    // Where a coupon has paid for all, nothing comes with the money.
    finishForm(one, one.paid ? brings : undefined)
  }
})

serve($api.diy.cancel, ({ pay_id }, session) => {
  for (const order of ordersOf(member(session).id, session)) {
    if (order.sign === 'diy' && order.payment_id === String(pay_id) && awaitsPayment(order)) cancelOrder(order, session)
  }
})
