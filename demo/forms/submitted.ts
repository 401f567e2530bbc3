import { timeText } from '@/core/base/time'
import type { FormDetail, FormGifts, FormRecord } from '@/core/records/form'
import { keep, type Mall } from '../frame'
import { earlierForms } from './data/earlier'

/** How the price of goods came about that are made to measure. */
export type MadePrice = Required<Pick<FormDetail, 'total_price' | 'goods_price' | 'number' | 'attr_list' | 'eval_calc_list' | 'select_date'>>

/** A form as it was submitted. */
export interface Submitted {
  id: number
  user_id: number
  form_list_name: string
  created_at: string
  form_data: FormRecord[]
  reply?: string
  /** The goods that it describes. */
  goods_id?: number
  made?: MadePrice
  /** Of a decoration page: which form it is, and what it costs in cents. */
  form_list_id?: number
  cents?: number
  /** What was paid in the end, in cents: a coupon may have taken something off. */
  paid?: number
  /** How many places of which option it takes. */
  places?: { key: string; num: number }
  /** The same for each try to send the same answers, so that the second one finds them. */
  token?: string
  /** "open" was sent, "ordered" waits for its payment, "void" was given up. */
  state: 'open' | 'ordered' | 'done' | 'void'
  gifts?: FormGifts
}

/** The newest first. Those of the time before belong to the shopper's seeded orders. */
export const submittedForms = keep((): Submitted[] => earlierForms(Date.now()))

const isUsedUp = ({ state, cents, goods_id }: Submitted) => state === 'void' || (state === 'done' && Boolean(cents || goods_id))

/**
 * The form that was sent before with the same token: its answer got lost, or its order still waits to be paid. A form
 * that was used up or given up is sent anew.
 */
export const sentBefore = (at: { mall: Mall }, userId: number, token?: string) =>
  submittedForms(at).find((one) => token && one.token === token && one.user_id === userId && !isUsedUp(one))

export function submitForm(at: { mall: Mall }, given: Omit<Submitted, 'id' | 'created_at'>): Submitted {
  const all = submittedForms(at)
  const form = { ...given, id: 1 + Math.max(0, ...all.map(({ id }) => id)), created_at: timeText() }
  all.unshift(form)
  return form
}
