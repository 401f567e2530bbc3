import type { ListPage } from '@/core/records/list'
import type { Refund, RefundForm, RefundLine } from '@/core/records/refund'
import { post, record, route, type Changed } from './route'

type One = { id: number | string }

/** After-sale requests of the shopper. */
export const refund = {
  /** The line of an order, by its id. */
  line: record<One, RefundLine>('refund/line'),
  /** Asks for after-sale for a line, once for each token; the request's id opens its page. */
  apply: post<One & RefundForm & { token?: string }, Changed<{ id: number }>>('refund/apply'),
  list: route<{ page: number }, ListPage<Refund>>('refund/list'),
  detail: record<One, { detail: Refund }>('refund/detail'),
  /** Withdraws a request. This and the next answer it as it is then. */
  cancel: post<One, Changed<{ detail: Refund }>>('refund/cancel'),
  /** The goods are on their way back. */
  send: post<One & { express: string; express_no: string; token?: string }, Changed<{ detail: Refund }>>('refund/send'),
  /** The carriers to choose from. */
  express_list: route<unknown, { list: { name: string }[] }>('refund/express-list'),
}
