import type { CheckoutReceipt } from '@/core/records/checkout'
import type { FormAnswer } from '@/core/records/order'
import type { VipCardHome, VipPurchase, VipRights, VipTargets } from '@/core/records/vip-card'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

/** The super member card: a membership that is paid for. */
export const vip_card = {
  index: record<unknown, VipCardHome>('vip-card/index'),
  rights: route<unknown, { card: Pick<VipRights, 'is_free_delivery'> & { image_type_info_detail: VipTargets } }>('vip-card/rights'),
  /** One duration before it is bought. */
  detail: record<{ id: number | string }, VipPurchase>('vip-card/detail'),
  /** Places the order for a duration; the same `token` places it once. */
  submit: post<{ id: number | string; price?: string; order_form: FormAnswer[]; token: string }, CheckoutReceipt>('vip-card/order-submit'),
  poster: record<unknown, DrawnPoster>('vip-card/poster'),
}
