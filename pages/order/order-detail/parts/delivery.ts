import { ParcelBy, SendBy, type Order, type WeeklyIssue } from '@/core/records/order'
import { buildAddress } from '@/core/screens/address'

/** Who brings a city delivery: each from the order, else from the first shipment. */
export const riderOf = (order: Order) => ({
  name: order.city_name || order.detailExpress[0]?.city_name || '',
  mobile: order.city_mobile || order.detailExpress[0]?.city_mobile || '',
})

export const hasRiderCard = (order: Order) =>
  order.send_type === SendBy.city
  && order.is_send === 1
  && order.sign !== 'weekly_buy'
  && (order.detailExpress.length === 1 || Boolean(order.city_name))

/** How the shipments show: one in short, or as a link to several. */
export function shipmentOf(order: Order): 'express' | 'other' | 'parcels' | '' {
  const { length } = order.detailExpress
  if (order.sign === 'weekly_buy' || !length) return ''
  if (length > 1 || order.is_send === 0) return 'parcels'
  if (order.send_type === SendBy.city) return ''
  return order.detailExpress[0]!.send_type === ParcelBy.carrier ? 'express' : 'other'
}

/** The page that follows the order's shipments. */
export function shipmentPage(order: Order): string {
  const { id, name: customer_name } = order
  if (shipmentOf(order) === 'parcels') return buildAddress('/pages/order/express-list/express-list', { id, customer_name })
  const { express, express_no } = order.detailExpress[0] ?? {}
  const cover_pic = order.detail[0]?.goods_info.pic_url
  return buildAddress('/pages/order/express-detail/express-detail', { id, express, express_no, cover_pic, customer_name })
}

/** What the right end of an issue's row says; undefined for the arrow alone. */
export function issueNews(order: Order, issue: WeeklyIssue): string | undefined {
  if (issue.is_send)
    return order.send_type === SendBy.express && issue.express?.send_type === ParcelBy.other ? `${issue.express.created_at} 已发货` : undefined
  if (issue.is_delay === 0) return `${issue.send_time}发货`
  if (issue.is_delay === 4) return '超时未发货已自动顺延'
  return `已顺延${issue.is_delay === 1 ? '，可取消' : ''}`
}
