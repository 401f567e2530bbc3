import type { UserCoupon } from '@/core/records/checkout'
import type { FormDetail, FormEntry, FormRecord, FormResult } from '@/core/records/form'
import type { ListPage } from '@/core/records/list'
import type { CouponQuery } from './order'
import { post, record, route } from './route'

interface NewForm {
  form_list_id: number | string
  page_id: number | string
  form_data: FormRecord[]
  /** The price that the shopper has set, where the form allows that; else 0. */
  new_price?: number | string
  /** Which of the form's prices was chosen. */
  new_index?: number
  /** The same for each try to send the same answers. */
  token?: string
}

/** Forms on decoration pages, and what became of them. */
export const diy = {
  order_preview: post('diy/order-preview'),
  order_submit: post('diy/order-submit'),
  /** Stores a form. `is_pay` 1: it still has to be paid for. */
  new_form: post<NewForm, { is_pay: number; form_id: number }>('diy/new-form'),
  /** Gives up the payment of a form. */
  cancel: post<{ pay_id: number | string }>('diy/cancel'),
  list: route<{ page: number }, ListPage<FormEntry>>('diy/form-list'),
  /** One submitted form: by its id or, for a clerk, by the order's line that it belongs to. */
  detail: route<{ id?: string; order_detail_id?: string; position?: string }, { detail: FormDetail | undefined }>('diy/form-detail'),
  /** What a submit has led to. */
  result: record<{ form_id: number | string }, FormResult>('diy/form-result'),
  usable_coupon_list: post<CouponQuery, { list: UserCoupon[] } | null>('diy/usable-coupon-list'),
}
