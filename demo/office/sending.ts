import { $api } from '@/core/backend/api'
import { issuesOf } from '@/core/forms/order-state'
import { sendNames } from '@/core/forms/send-names'
import { OfficeKind, SendLine, type Receiver, type SendData, type Shipment } from '@/core/records/office'
import { ParcelBy, SendBy, type OrderExpress } from '@/core/records/order'
import { RefundStatus, RefundType } from '@/core/records/refund'
import { regionText } from '../account/addresses'
import { provinces } from '../account/regions'
import { people } from '../account/users'
import { example, refuse, type Received, type Session } from '../frame'
import { carriers, receiveReturn } from '../orders/after-sale-pages'
import { dueIssue, handOut, issueOf, sendIssue } from '../orders/issues'
import { changeOrder, isReady, type BookedOrder } from '../orders/orders'
import { sendParcel, traceOf, unsent } from '../orders/shipping'
import { checkSeen } from '../seen'
import { serveOffice, serveOwner } from '../staff/office'
import { must, officeOrder, orderOf } from './orders'
import { officeRefund, requestOf } from './refunds'
import { storesOf } from './users'

/** The `status` with which the goods of an after-sale request are sent anew. */
const REFUND = String(OfficeKind.refund)

const named = (...names: string[]) => names.map((name, at) => ({ id: at + 1, name }))
const riders = [{ id: 1, name: '赵师傅', mobile: '13800000021' }, { id: 2, name: '周师傅', mobile: '13800000024' }]
const services = [{ id: 1, name: '拾光跑腿', fee: '7.50' }, { id: 2, name: '飞燕同城', fee: '9.00' }]
const lists = { express_list: named(...carriers), delivery_list: riders, service_list: services }

serveOffice((api) => api.send_data, ({ id, status }, session, shop): SendData => {
  if (status === REFUND) {
    const found = requestOf(id, session, shop)
    const { detail } = officeRefund(found)
    return { order: officeOrder(found.order, session), lines: detail.map((line) => ({ ...line, choose: SendLine.due })), ...lists }
  }
  const order = orderOf(id, session, shop)
  const parcelOf = (line: number) => order.detailExpressRelation.find((link) => link.order_detail_id === line)?.order_detail_express_id
  const shown = officeOrder(order, session)
  const lines = shown.detail.map((line) => ({ ...line, choose: parcelOf(line.id) ? SendLine.sent : SendLine.due, express_id: parcelOf(line.id) }))
  return { order: shown, lines, ...lists }
})

/** The parcel's record, from what was typed. */
function parcelOf(form: Received<Shipment>, order: BookedOrder): Partial<OrderExpress> {
  const { is_express, express = '', express_no = '', words = '', express_content = '', delivery } = form
  if (order.send_type === SendBy.city) {
    const rider = riders.find(({ name }) => name === delivery)
    if (is_express === '2') return { send_type: ParcelBy.other, city_name: rider?.name ?? refuse('请选择配送员'), city_mobile: rider!.mobile }
    if (!services.some(({ name }) => name === delivery)) refuse('请选择配送服务')
    // The service finds a rider in its own time.
    return { send_type: ParcelBy.carrier, express: delivery }
  }
  if (is_express === '0') return { send_type: ParcelBy.other, express: '', express_no: '', express_content: express_content || '商家自行送达' }
  if (!carriers.includes(express)) refuse('请选择快递公司')
  if (!/^[\da-z-]{6,30}$/i.test(express_no)) refuse('请输入正确的快递单号')
  return { send_type: ParcelBy.carrier, express, express_no, merchant_remark: words }
}

/** The replacement of an exchange leaves when the returned goods have arrived. */
function sendAgain(form: Received<Shipment>, session: Session, shop: number) {
  const found = requestOf(form.id, session, shop)
  const { one, order } = found
  must(one.status === RefundStatus.agreed && one.type === RefundType.exchange && one.is_send === 1 && !one.is_confirm, '售后状态已变化，请核对')
  const { express = '', express_no = '', express_content = '', merchant_remark = '' } = parcelOf(form, { ...order, send_type: SendBy.express })
  receiveReturn(found, session, {
    merchant_express: express, merchant_express_no: express_no, merchant_express_content: express_content, merchant_remark,
  })
}

serveOffice((api) => api.send, (form, session, shop) => {
  if (form.status === REFUND) return sendAgain(form, session, shop)
  const order = orderOf(form.id, session, shop)
  const parcel = parcelOf(form, order)
  if (Number(form.express_id)) {
    const sent = order.detailExpress.find(({ id }) => id === Number(form.express_id)) ?? refuse('没有找到这个包裹')
    must(!order.is_confirm && !order.cancel_status)
    checkSeen(form.seen, sent, (now) => `物流刚刚改为${now.city_name || now.express_content || `${now.express} ${now.express_no}`}`, parcel)
    // The record is made anew, so that nothing of the former way to send is left in it.
    const { id, created_at, send_type } = sent
    return changeOrder(order, { detailExpress: order.detailExpress.map((one) => (one === sent ? { id, created_at, send_type, ...parcel } : one)) })
  }
  must(isReady(order) && !order.is_send && !order.cancel_status)
  checkSeen(form.seen, order, () => '收货信息刚刚被修改过，请核对')
  if (order.sign === 'weekly_buy') return sendIssue(order, parcel, form.week_number)
  const open = unsent(order)
  const asked: number[] = form.detail_ids ? JSON.parse(form.detail_ids) : open.map(({ id }) => id)
  const lines = open.filter(({ id }) => asked.includes(id))
  must(lines.length > 0 && lines.length === asked.length, '有商品已经发出，请核对')
  sendParcel(order, lines, parcel)
})

const leftFor = (order: BookedOrder) => [...order.detailExpress, ...issuesOf(order).flatMap(({ express }) => express ?? [])]

/** The same number for each try, until the parcel has left. */
serveOffice((api) => api.waybill, ({ id, status }, session, shop) => {
  const sent = status === REFUND ? requestOf(id, session, shop).one.id + 500 : leftFor(orderOf(id, session, shop)).length
  return { express_no: `SGE${String(id).padStart(6, '0')}${String(sent).padStart(3, '0')}` }
})

serveOffice((api) => api.track, ({ id, status, express_no }, session, shop) => {
  const found = status === REFUND ? requestOf(id, session, shop) : undefined
  const order = found?.order ?? orderOf(id, session, shop)
  const parcels: Partial<OrderExpress>[] = found
    ? [{ express: found.one.express, express_no: found.one.express_no }]
    : leftFor(order)
  const wanted = parcels.filter((one) => !express_no || one.express_no === express_no)
  if (!wanted.length) refuse('没有找到这个包裹')
  return {
    list: wanted.map(({ express, express_no = '', express_content, city_name }) => {
      const { list } = express_no ? traceOf(order, express_no) : { list: [] }
      return { express_company: express || express_content || city_name || '', express_no, express: list.length ? { list } : undefined }
    }),
  }
})

/** Takes an address in one line apart again. */
function readReceiver({ name, mobile, address }: BookedOrder): Receiver {
  for (const province of provinces) {
    for (const city of province.list ?? []) {
      for (const district of city.list ?? []) {
        const ids = { province_id: province.id, city_id: city.id, district_id: district.id }
        const region = address.startsWith(province.name) && regionText(ids)
        if (region && address.startsWith(region)) return { name, mobile, ...ids, detail: address.slice(region.length).trim() }
      }
    }
  }
  return { name, mobile, province_id: 0, city_id: 0, district_id: 0, detail: address }
}

serveOffice((api) => api.receiver, ({ id }, session, shop) => readReceiver(orderOf(id, session, shop)))

serveOffice((api) => api.change_address, ({ id, seen, changeAddress, ...form }, session, shop) => {
  const order = orderOf(id, session, shop)
  const place = { province_id: Number(form.province_id), city_id: Number(form.city_id), district_id: Number(form.district_id) }
  checkSeen(seen, readReceiver(order), () => '收货信息刚刚被修改过', form)
  must(officeOrder(order, session).action_status?.is_edit_address === 1)
  const { name = '', mobile = '', detail = '' } = form
  if (!name.trim() || !/^\d{7,12}$/.test(mobile) || !detail.trim() || detail.length > 50) refuse('请填写完整的收货信息')
  const byExpress = { send_type: SendBy.express, send_type_text: sendNames[SendBy.express], store: undefined, delivery_config: undefined } as const
  must(order.send_type === SendBy.express || changeAddress === '1')
  changeOrder(order, { name: name.trim(), mobile, address: `${regionText(place)} ${detail.trim()}`, ...(changeAddress === '1' && byExpress) })
})

serveOwner($api.app_admin.city_quote, ({ id, service }, session) => {
  const order = orderOf(id, session, 0)
  must(order.send_type === SendBy.city && !order.is_confirm)
  return services.find(({ name }) => name === service) ?? refuse('请选择配送服务')
})

serveOwner($api.app_admin.clerk_list, (_, session) => {
  const clerks = people(session).accounts.filter(({ clerkAt }) => clerkAt.length)
  return { list: clerks.map((clerk) => ({ id: clerk.id, user_id: clerk.id, user: { nickname: clerk.nickname }, store: storesOf(clerk) })) }
})

serveOwner($api.app_admin.clerk_order, ({ id, clerk_id, remark = '', week_number }, session) => {
  const order = orderOf(id, session, 0)
  const clerk = people(session).accounts.find((one) => one.id === Number(clerk_id) && one.clerkAt.length) ?? refuse('请选择核销员')
  must(order.send_type === SendBy.pickup && isReady(order) && !order.is_send && !order.cancel_status)
  handOut(order, week_number ? issueOf(order, week_number) : dueIssue(order), clerk, remark.slice(0, 255))
})

// For each back office, an order that waits to be sent and one that has left; then one that is picked up.
for (const [folder, waiting, sent] of [['pages/app_admin', 1020, 1018], ['plugins/mch/mch', 510, 505]] as const) {
  example(`/${folder}/order-detail/order-detail`, { id: sent, status: 1 })
  example(`/${folder}/send/send`, { id: waiting, status: 1 })
  example(`/${folder}/express/express`, { id: sent, status: 1 })
  example(`/${folder}/change-add/change-add`, { id: waiting })
}
example('/pages/app_admin/clerk/clerk', { id: 1021 })
