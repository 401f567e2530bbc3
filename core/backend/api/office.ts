import type { Money } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import type {
  Choice, OfficeFigures, OfficeHome, OfficeOrder, OfficeRefund, OfficeSearch, ReturnAddress, Shipment,
} from '@/core/records/office'
import type { Flag } from '@/core/records/order'
import { route } from './route'

type One = { id: number | string }

/** What the mall's owner and each merchant can do in their back offices, with routes of their own. */
export const officeRoutes = (group: 'app_admin' | 'mch') => ({
  order_list: route<OfficeSearch, ListPage<OfficeOrder>>(`${group}/order-list`),
  order_detail: route<One, OfficeOrder>(`${group}/order-detail`),
  /** What the buyer pays for the goods, and the freight. */
  order_price: route<One & { price: Money; express_price: Money }>(`${group}/order-price`),
  order_cancel: route<One>(`${group}/order-cancel`),
  /** Answers a buyer who asks to cancel a paid order. */
  order_answer: route<One & { agrees: Flag; reason: string }>(`${group}/order-answer`),
  order_confirm: route<One>(`${group}/order-confirm`),
  send: route<Shipment>(`${group}/send`),

  refund_list: route<OfficeSearch, ListPage<OfficeRefund>>(`${group}/refund-list`),
  /** A request with the order that it belongs to. */
  refund_detail: route<One, { detail: OfficeRefund; order: OfficeOrder }>(`${group}/refund-detail`),
  /** `code`: 0 refuse, 1 agree with a return address, 3 agree to refund only, 4 agree where nothing comes by post. */
  refund_answer: route<One & { code: 0 | 1 | 3 | 4; reason?: string; address_id?: number }>(`${group}/refund-answer`),
  /** The buyer's parcel has arrived. */
  refund_receive: route<One>(`${group}/refund-receive`),
  refund_pay: route<One & { price: Money }>(`${group}/refund-pay`),
  return_address: route<unknown, { list: ReturnAddress[] }>(`${group}/return-address`),
})

/** What only the mall's owner does. */
export const app_admin = {
  ...officeRoutes('app_admin'),
  order_remark: route<One & { remark: string }>('app_admin/order-remark'),
  /** Puts the current issue of a periodic purchase at the end, or takes that back. */
  order_delay: route<One & { week_number: number }>('app_admin/order-delay'),
  /** Ends a periodic purchase; what was not sent is paid back. */
  order_stop: route<One>('app_admin/order-stop'),

  index: route<unknown, OfficeHome>('app_admin/index'),
  /** `num`: 1 today, 2 yesterday, 3 the last seven days, 4 the last thirty. */
  figures: route<{ num: number }, OfficeFigures>('app_admin/figures'),
  /** `date`: 0 today, 1 yesterday, 2 the last seven days, 3 the last thirty. */
  chart: route<{ date: number; pay: Choice['id']; plugin: Choice['id'] }, { list: { name: string; value: number }[] }>('app_admin/chart'),
}
