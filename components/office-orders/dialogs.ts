import { miss } from '@/components/office/miss'
import type { Office } from '@/components/office/role'
import { $api, type Route } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { isAmount, toCents } from '@/core/base/money'
import type { OfficeOrder, OfficeRefund, ReturnAddress } from '@/core/records/office'
import { SendBy } from '@/core/records/order'
import { RefundType } from '@/core/records/refund'
import type { Page } from '@/core/screens/page'
import { issueOf, type OfficeAct } from './buttons'

/** What can be typed or chosen in these dialogs. */
export interface Typed {
  about: string
  remark: string
  price: string
  express: string
  refund_price: string
  addressId: number
  sendType: number
}

/** One question: what it says, what it asks for, and what its answer does. */
export interface Ask {
  /** The button that opens this question. */
  act: OfficeAct
  title?: string
  text?: string[]
  field?: 'about' | 'remark' | 'price' | 'refund_price' | 'address' | 'sendType'
  placeholder?: string
  /** Shows what the buyer gave as a reason. */
  showsReason?: boolean
  cancelText?: string
  confirmText?: string
  step?: (typed: Typed) => Promise<unknown>
  done?: string
  /** Opens the page on which one goes on after the answer. */
  leads?: (typed: Typed) => unknown
}

const confirmRefund = ({ refund_note }: { refund_note?: string }) => ['是否确认退款给买家', ...(refund_note ? [refund_note] : [])]
const reasonOf = ({ about }: Typed) => about.trim() || miss('请输入拒绝理由')
const post = <Data>(url: Route<Data, unknown, 'post'>, data: NoInfer<Data>) => fetchData({ url, method: 'post', data })

const refusal = (act: OfficeAct, title: string, step: Ask['step']): Ask => ({ act, title, field: 'about', placeholder: '请输入拒绝理由', done: '已拒绝', step })

/** What of a record an answer rests on. It goes along, so that nobody decides by an older picture of it. */
export function seenOf(act: OfficeAct, { order, refund }: { order?: OfficeOrder; refund?: OfficeRefund }) {
  if (refund) {
    const { status, is_send, is_confirm, is_refund, refund_price } = refund
    return { status, is_send, is_confirm, is_refund, refund_price }
  }
  const { seller_remark = '', is_pay, is_send, is_confirm, cancel_status, express_price, total_pay_price } = order!
  return act === 'remark' ? { seller_remark } : { is_pay, is_send, is_confirm, cancel_status, express_price, total_pay_price }
}

export function orderAsk(act: OfficeAct, order: OfficeOrder, office: Office, page: Page): Ask {
  const one = { id: order.id, seen: seenOf(act, { order }) }
  const { api, isOwner } = office
  const answer = (agrees: 0 | 1) => (typed: Typed) =>
    post(api.order_answer, { ...one, agrees, reason: agrees ? typed.about.trim() : reasonOf(typed) })
  const issue = issueOf(order)
  const isDelayed = Boolean(issue?.is_delay)
  /** Who would have paid on delivery gets nothing back. */
  const paid = (done: string) => (order.is_pay ? done : '订单已取消')

  switch (act) {
    case 'price':
      return {
        act, title: '修改价格', field: 'price', done: '价格已修改',
        async step({ price, express }) {
          if (!isAmount(price) || !isAmount(express)) miss('请输入正确的金额，最多两位小数')
          await post(api.order_price, { ...one, price, express_price: express })
        },
      }
    case 'cancel':
      return { act, text: ['确定取消该订单?'], done: '订单已取消', step: () => post(api.order_cancel, one) }
    case 'confirm':
      return { act, text: ['是否确认收货?'], done: '已确认收货', step: () => post(api.order_confirm, one) }
    case 'agreeCancel':
      return isOwner
        ? { act, title: '同意取消', showsReason: true, field: 'about', placeholder: '请输入同意理由', done: paid('已同意并退款'), step: answer(1) }
        : { act, title: '退款', showsReason: true, text: [`￥${order.total_pay_price}`, ...confirmRefund(order)], done: paid('已退款'), step: answer(1) }
    case 'refuseCancel':
      return { ...refusal(act, '拒绝取消', answer(0)), showsReason: true }
    case 'remark':
      return {
        act, title: '备注', field: 'remark', placeholder: '请输入备注内容(限15个字符)', done: '备注已保存',
        step: ({ remark }) => post($api.app_admin.order_remark, { ...one, remark: remark.trim() }),
      }
    case 'stop':
      return {
        act, title: '提示', text: ['中断交易后未发货期次金额将退还买家，', '确认是否继续中断交易？'], done: '交易已中断',
        step: () => post($api.app_admin.order_stop, one),
      }
    case 'delay':
      return {
        act, title: '提示', done: isDelayed ? '已取消顺延' : '已顺延',
        text: isDelayed
          ? ['被选取消顺延的日期，将返回至初始的配送日期，', '是否确认取消顺延？']
          : ['被选顺延的日期，将被顺延到此周期的末尾，', '是否确认顺延？'],
        step: () => post($api.app_admin.order_delay, { ...one, week_number: issue!.week_number, is_delay: isDelayed ? 0 : 1 }),
      }
    case 'address':
      return {
        act, title: '提示', text: ['是否将配送方式改为快递配送'],
        leads: () => page.open(office.page('change-add'), { id: order.id, changeAddress: 1 }),
      }
    default:
      return sendAsk(order.id, 1, office, page)
  }
}

/** A merchant says first whether a carrier brings the goods. */
function sendAsk(id: number, status: number, office: Office, page: Page): Ask {
  return {
    act: 'send', title: '选择发货方式', field: 'sendType',
    step: async ({ sendType }) => {
      if (sendType === 0) return
      await post(office.api.send, { id, status, is_express: 0 })
      $tips.showToast({ title: '已发货', icon: 'success' })
    },
    leads: ({ sendType }) => sendType === 0 && page.open(office.page('send'), { id, status }),
  }
}

export function refundAsk(act: OfficeAct, refund: OfficeRefund, office: Office, page: Page, addresses: ReturnAddress[]): Ask {
  const one = { id: refund.id, seen: seenOf(act, { refund }) }
  const { api, isOwner } = office
  const isExchange = Number(refund.type) === RefundType.exchange
  switch (act) {
    case 'agree':
      return agreeAsk(refund, office, page, addresses)
    case 'refuse':
    case 'endRefund':
      return refusal(act, '拒绝售后', (typed) => post(api.refund_answer, { ...one, code: 0, reason: reasonOf(typed) }))
    case 'receive':
      return { act, text: ['是否确认收货?'], done: `已确认收货${isExchange ? '' : '，请继续退款'}`, step: () => post(api.refund_receive, one) }
    case 'pay':
      return {
        act, title: '退款', field: 'refund_price', text: confirmRefund(refund), done: '已退款',
        async step({ refund_price: price }) {
          if (!isAmount(price)) miss('请输入正确的金额，最多两位小数')
          if (toCents(price) > toCents(refund.refund_price)) miss(`退款金额不能超过￥${refund.refund_price}`)
          if (!toCents(price) && toCents(refund.refund_price)) miss('退款金额要大于0')
          await post(api.refund_pay, { ...one, price })
        },
      }
    case 'reason':
      return { act, title: '售后理由', showsReason: true, cancelText: '' }
    default:
      return isOwner ? { act } : sendAsk(refund.id, 2, office, page)
  }
}

/** How a request is agreed to depends on what has to come back, and on which way. */
function agreeAsk(refund: OfficeRefund, office: Office, page: Page, addresses: ReturnAddress[]): Ask {
  const one = { id: refund.id, seen: seenOf('agree', { refund }) }
  const { send_type } = refund.order
  /** A yes moves neither goods nor money yet, so its answer tells what comes next. */
  const agree = (code: 1 | 3 | 4, next: string): Pick<Ask, 'act' | 'done' | 'step'> => ({
    act: 'agree', done: `已同意，${next}`,
    step: ({ addressId }) => post(office.api.refund_answer, { ...one, code, address_id: code === 1 ? addressId || miss('请选择退货地址') : undefined }),
  })
  if (Number(refund.type) === RefundType.money) return { ...agree(3, '请继续退款'), text: ['是否同意用户仅退款（无需退货）申请?'] }
  if (send_type === SendBy.city) return { ...agree(4, '请上门取回商品'), text: ['该订单为同城配送订单', '需商家上门取货'] }
  if (send_type === SendBy.pickup) return { ...agree(4, '等买家到店退回商品'), text: ['该订单为到店自提订单', '需买家到店退换货'] }
  if (addresses.length) return { ...agree(1, '等买家寄回商品'), title: '选择退货地址', field: 'address' }
  if (!office.isOwner) return { act: 'agree', text: ['请到商户后台添加退货地址'], cancelText: '' }
  return {
    act: 'agree', text: ['您还没有退货地址', '请先设置'], confirmText: '去设置',
    leads: () => page.open('/pages/address/address', { is_refund_address: 1 }),
  }
}
