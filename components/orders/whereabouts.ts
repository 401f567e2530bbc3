import { isCalledOff, isPaid, isPickUp, issuesOf } from '@/core/forms/order-state'
import { Cancelling, SendBy, type Order } from '@/core/records/order'
import { hasDelivery, isSentGift, isUnderWay, refundText } from './order-words'
import { bookedDates } from './reserved-time'

/** How long is left, in the two largest units. */
function timeLeftText(seconds: number): string {
  const minutes = Math.ceil(seconds / 60)
  const days = Math.floor(minutes / 1440)
  const hours = Math.floor(minutes / 60) % 24
  if (days) return `${days}天${hours ? `${hours}小时` : ''}`
  return hours ? `${hours}小时${minutes % 60 ? `${minutes % 60}分钟` : ''}` : `${minutes}分钟`
}

/** Where the parcel is, or the money, in one sentence; `left` are the seconds until the order's next step by itself. */
export function whereabouts(order: Order, left = 0): string {
  const money = `￥${order.total_pay_price}`
  const hasMoney = order.is_pay === 1 && Number(order.total_pay_price) > 0
  if (order.cancel_status === Cancelling.asked && isUnderWay(order)) return '商家同意后，没有发出的期次将退款'
  if (order.cancel_status === Cancelling.asked) return hasMoney ? `商家同意后，${money} ${refundText(order)}` : '等待商家同意取消'
  if (isCalledOff(order)) {
    const already = order.cancel_status === Cancelling.done ? '已' : ''
    return hasMoney ? `订单已取消，${money} ${already}${refundText(order)}` : '订单已取消，没有产生扣款'
  }
  if (!isPaid(order)) return left > 0 ? `请在 ${timeLeftText(left)} 内付款，超时将自动取消` : '等待付款'

  const claims = order.detail.flatMap(({ refund }) => refund?.status_text ?? [])
  if (!claims.length) return placeOf(order)
  const claim = `售后申请：${[...new Set(claims)].join('、')}`
  // What the shop has refused to take back goes on its way with the others.
  const open = claims.filter((text) => !text.includes('拒绝')).length
  if (!open) return `${claim}；${placeOf(order)}`
  return open < order.detail.length ? `${claim}；其余商品：${placeOf(order)}` : claim
}

/** Whether somebody comes on a certain day, and takes nothing home: for a stay, or a service. */
const isBooked = (order: Order) => order.sign === 'booking' || Boolean(bookedDates(order, order.detail[0]?.goods_info)?.day)

/** Where the goods of an order are that was paid. */
function placeOf(order: Order): string {
  if (isSentGift(order)) return '好友打开链接就能领取，进度见送出的礼物'
  // Nobody sends or receives what was paid at a counter, either.
  if (!hasDelivery(order) || order.goods_type === 'scan_code_pay') return '感谢光临'

  const parcels = order.detailExpress
  const isInCity = order.send_type === SendBy.city
  const rider = order.city_name || parcels[0]?.city_name
  if (!order.is_send) {
    if (order.is_waiting) return '还没成团，邀请好友一起拼；人满后发货'
    if (order.sign === 'weekly_buy') return weeklyText(order)
    if (order.sign === 'community') return '商品备好后会送到提货点'
    if (isPickUp(order)) return isBooked(order) ? '请按预约的时间到店，并出示核销码' : '请到店出示核销码取货'
    if (parcels.length) return `已发出 ${parcels.length} 个包裹，其余商品正在备货`
    // Nobody packs for a group that is not full, and not every back end says whether it is.
    const mayWait = order.is_waiting === undefined && order.sign === 'pintuan'
    return mayWait ? '发出后会在这里更新' : '商家正在备货，发出后会在这里更新'
  }
  if (order.goods_type === 'ecard') return '卡密已发放，可以直接使用'
  if (order.is_confirm && isPickUp(order)) return isBooked(order) ? '感谢光临' : '已取货，感谢光临'
  if (order.is_confirm) return '已确认收货，感谢光临'
  if (order.sign === 'community') return `提货时请报手机号${order.mobile}`
  if (isInCity) return rider ? `骑手 ${rider} 正在配送` : '等待分配骑手'
  if (parcels.length > 1) return `${parcels.length} 个包裹正在路上`
  const [parcel] = parcels
  return parcel?.last_event?.desc || parcel?.express_content || '商品已发出，正在路上'
}

function weeklyText(order: Order): string {
  const issues = issuesOf(order)
  const sent = issues.filter((issue) => issue.is_send).length
  return issues.length ? `共 ${issues.length} 期，${isPickUp(order) ? '已取' : '已发出'} ${sent} 期` : '商家正在备货'
}
