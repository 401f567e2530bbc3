import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import { today } from '@/core/forms/days'
import { isPaid } from '@/core/forms/order-state'
import { Cancelling, SendBy, type OrderReview } from '@/core/records/order'
import { member } from '../account/users'
import { example, keep, pageOf, refuse, serve, serveOnce, type Session } from '../frame'
import { findGoods, reviews } from '../goods/goods'
import { checkPictures } from '../upload'
import { qrPicture } from '../qr'
import { counterCode, dueIssue, isAtLastIssue, issueOf } from './issues'
import { awaitsPayment, cancelOrder, changeOrder, isReady, isUntouched, ordersOf, orderTabs, ownOrder, receiptOf, type BookedOrder } from './orders'
import { orderRecord } from './shipping'

serve($api.order.list, ({ status, page, keyword = '', start, end, sign }, session) => {
  const word = keyword.trim().toLowerCase()
  const holds = orderTabs[Number(status)] ?? orderTabs[0]!
  const found = ordersOf(member(session).id, session).filter((order) => {
    const words = [order.order_no, order.name, order.mobile, ...order.detail.map((line) => line.goods_info.name)]
    const day = order.created_at.slice(0, 10)
    return holds(order) && (!sign || order.sign === sign) && words.join(' ').toLowerCase().includes(word) && (!start || day >= start) && (!end || day <= end)
  })
  const { list, pagination } = pageOf(found, page)
  return { list: list.map(orderRecord), pagination }
})

serve($api.order.detail, ({ id }, session) => ({ detail: orderRecord(ownOrder(id, session)) }))

serve($api.order.pay_data, ({ id }, session) => {
  const order = ownOrder(id, session)
  if (!awaitsPayment(order)) refuse('订单状态已变化，请核对')
  return receiptOf([order], session)
})

/** Repeating a step that was taken already changes nothing and is no failure. */
const step = (done: (order: BookedOrder) => boolean, may: (order: BookedOrder) => boolean, take: (order: BookedOrder, session: Session) => void) =>
  ({ id }: { id: string }, session: Session) => {
    const order = ownOrder(id, session)
    if (!done(order)) {
      if (!may(order)) refuse('订单状态已变化，请核对')
      take(order, session)
    }
    return { order: orderRecord(ownOrder(id, session)) }
  }

serve($api.order.cancel, step((order) => order.cancel_status === Cancelling.done, awaitsPayment, cancelOrder))

serve(
  $api.order.apply_refund,
  step(
    (order) => order.cancel_status > 0,
    (order) => isPaid(order) && (isUntouched(order) || isAtLastIssue(order)) && order.sign !== 'gift',
    (order) => changeOrder(order, { cancel_status: Cancelling.asked, cancel_time: timeText(), cancel_data: undefined }),
  ),
)

serve(
  $api.order.confirm,
  step(
    (order) => order.is_confirm === 1,
    (order) => order.is_send === 1 && !order.cancel_status,
    // Whoever pays on delivery has paid by now.
    (order) => changeOrder(order, { is_confirm: 1, is_pay: 1 }),
  ),
)

serve($api.order.clerk_code, ({ id, week_number }, session) => {
  const order = ownOrder(id, session)
  if (order.send_type !== SendBy.pickup || !isReady(order) || order.is_send || order.cancel_status) refuse('这个订单没有可用的核销码')
  const issue = week_number ? issueOf(order, week_number) : dueIssue(order)
  if (issue?.is_send) refuse('这一期已经核销')
  const code = counterCode(order, issue, session)
  const counter = `${session.host}/?#/pages/order/clerk/clerk?id=${order.id}&code=${code}`
  return { file_path: qrPicture(issue ? `${counter}&week_number=${issue.week_number}` : counter), code }
})

const lastReview = keep(() => ({ id: 900_000 }))

serveOnce($api.order.appraise, ({ id, comments }, session) => {
  const user = member(session)
  const order = ownOrder(id, session)
  if (!order.is_confirm || order.cancel_status) refuse('收货后才能评价')
  if (order.is_comment) refuse('这个订单已经评价过了')
  const written = JSON.parse(comments) as OrderReview[]
  const lines = order.detail.flatMap((line, at) => {
    const said = written.find((one) => one.id === line.id)
    // What the buyer has asked after-sale for may go without a review.
    return said ? { line, said, item: findGoods(order.taken[at]!.goods_id, session) } : line.refund ? [] : refuse('请评价每件商品')
  })
  if (!lines.length || lines.some(({ said }) => ![1, 2, 3].includes(said.score))) refuse('请选择评价等级')
  checkPictures(lines.flatMap(({ said }) => said.pic_url), session)
  for (const { line, said, item } of lines) {
    // An activity sells it under an id of its own.
    const goodsId = item.offer?.goods_id ?? item.id
    const all = reviews(session)
    const review = {
      id: ++lastReview(session).id,
      avatar: said.is_anonymous ? '' : user.avatar,
      nickname: said.is_anonymous ? '匿名用户' : user.nickname,
      time: today(),
      attr_name: line.attr_list.map((value) => `${value.attr_group_name}：${value.attr_name}`).join('，'),
      score: said.score,
      content: said.content.trim() || '此用户没有填写评价',
      pic_url: said.pic_url,
      reply_content: '',
    }
    all.set(goodsId, [review, ...(all.get(goodsId) ?? [])])
  }
  changeOrder(order, { is_comment: 1 })
})

example('/pages/order/order-detail/order-detail', { id: 1018 })
example('/pages/order/appraise/appraise', { id: 1009 })
