import type { Office } from '@/components/office/role'
import { fetchData } from '@/core/backend/request'
import { OfficeKind, type OfficeOrder, type OfficeRefund } from '@/core/records/office'

/** An order, or an after-sale request, as it is by now. `quiet` says nothing of a line that is cut. */
export async function readItem({ api }: Office, status: OfficeKind, id: number, quiet = false): Promise<OfficeOrder | OfficeRefund> {
  if (status === OfficeKind.order) return fetchData({ url: api.order_detail, data: { id }, quiet, inPassing: true })
  const { detail } = await fetchData({ url: api.refund_detail, data: { id }, quiet, inPassing: true })
  return { ...detail, refund_status_cn: detail.refund_status_cn ?? detail.status_cn }
}
