import { OfficeKind, type OrderState, type RefundState } from '@/core/records/office'

interface Tab {
  /** Names the tab in the page's address. */
  id: string
  name: string
  state: string
}

interface ListWords {
  kinds: Record<OfficeKind, string>
  tabs: Record<OfficeKind, Tab[]>
  placeholder: string
}

const tabsFrom = (start: number, ...tabs: [state: string, name: string][]): Tab[] =>
  tabs.map(([state, name], at) => ({ id: String(start + at), name, state }))

const orders: [OrderState, string][] = [['all', '全部'], ['unpaid', '待付款'], ['unsent', '待发货']]
const refunds: [RefundState, string][] = [['all', '全部'], ['new', '待审核'], ['buyer', '待买家处理'], ['shop', '待卖家处理']]

export const ownersList: ListWords = {
  kinds: { [OfficeKind.order]: '普通订单', [OfficeKind.refund]: '维权订单' },
  tabs: { [OfficeKind.order]: tabsFrom(-1, ...orders), [OfficeKind.refund]: tabsFrom(-1, ...refunds) },
  placeholder: '请输入订单号/商品名称/收货人姓名搜索',
}

export const merchantsList: ListWords = {
  kinds: { [OfficeKind.order]: '订单列表', [OfficeKind.refund]: '售后订单' },
  tabs: { [OfficeKind.order]: tabsFrom(0, ...orders), [OfficeKind.refund]: tabsFrom(0, ...refunds, ['done', '已完成']) },
  placeholder: '请输入订单号搜索',
}

/** What stands behind "更多状态". */
export const moreStates: { value: OrderState; name: string }[] = [
  { value: 'sent', name: '待收货' },
  { value: 'received', name: '已收货' },
  { value: 'done', name: '已完成' },
  { value: 'cancelling', name: '待退款' },
  { value: 'closed', name: '已关闭' },
]
