import { $api } from '@/core/backend/api'
import { isAmount, toCents, toYuan } from '@/core/base/money'
import { timeOf } from '@/core/base/time'
import { endingFailure } from '@/core/forms/answers'
import type { DiyHome } from '@/core/records/diy'
import type { CalendarAnswer, ElementData, FormElement, FormRecord, FormResult, PayChoice } from '@/core/records/form'
import type { OrderAttr } from '@/core/records/order'
import { giveCoupon } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { movePoints } from '../account/points'
import { member, type Account } from '../account/users'
import { example, keep, refuse, serve, type Session } from '../frame'
import { checkAnswered } from '../upload'
import { chosenDays } from '../orders/days'
import type { Promised } from '../orders/presents'
import { pageForms, type PageForm } from './data/page-forms'
import { sentBefore, submitForm, submittedForms, type Submitted } from './submitted'

const forms = keep(() => pageForms(Date.now()))

export const formNamed = (id: unknown, session: Session) => forms(session).find((form) => form.id === Number(id)) ?? refuse('表单不存在')

const buttonOf = ({ list }: PageForm): ElementData => list.at(-1)!.data

/** How many places of an option are left; orders that wait for their payment hold theirs. */
function placesLeft(form: PageForm, key: string, session: Session): number {
  const data = buttonOf(form)
  const { stock_num } = data.pay_status === 'much' ? data.pay_price_list.find((option: any) => option.key === key) : data
  const taken = submittedForms(session).filter(({ form_list_id, places, state }) =>
    form_list_id === form.id && places?.key === key && (state === 'ordered' || state === 'done'))
  return Number(stock_num) - taken.reduce((sum, one) => sum + one.places!.num, 0)
}

/** A form as it stands now, with the places that are left. */
function current(form: PageForm, session: Session): FormElement[] {
  const data = buttonOf(form)
  if (!Number(data.has_stock)) return form.list
  const left = data.pay_status === 'much'
    ? { pay_price_list: data.pay_price_list.map((option: any) => ({ ...option, stock_num: placesLeft(form, option.key, session) })) }
    : { stock_num: placesLeft(form, '', session) }
  return [...form.list.slice(0, -1), { id: 'button', data: { ...data, ...left } }]
}

/** A decoration page that carries a form. */
export const formHome = (id: number, page_id: number) => (session: Session): { type: 'diy'; home_pages: DiyHome } => {
  const form = formNamed(id, session)
  const data = { form_id: id, page_id, list: current(form, session), template_message_list: [] }
  return { type: 'diy', home_pages: { id: page_id, title: form.name, navs: [{ template: { data: [{ id: 'form', data }] } }] } }
}

/** Refuses more places than are left. */
export function checkPlaces({ form_list_id, places }: Pick<Submitted, 'form_list_id' | 'places'>, session: Session) {
  const form = formNamed(form_list_id, session)
  const data = buttonOf(form)
  if (!places || !Number(data.has_stock)) return
  const left = placesLeft(form, places.key, session)
  if (left < places.num) refuse(left > 0 ? `只剩${left}${data.goods_unit}，请减少数量` : '名额已经订满，下次请早点来')
}

/** The calendar whose days a form's price counts for. */
const calendarOf = (form: PageForm): ElementData | undefined => {
  const { has_calendar, calendar_key } = buttonOf(form)
  return Number(has_calendar) ? form.list.find(({ id, data }) => id === 'calendar' && data.key === calendar_key)!.data : undefined
}

/** How many days are paid for. The phone's own count does not matter, only the first and the last day. */
function timesOf(form: PageForm, records: FormRecord[]): number {
  const calendar = calendarOf(form)
  if (!calendar || Number(calendar.is_alone)) return 1
  const { before, after } = (records.find(({ key, label }) => key === 'calendar' && label === calendar.title)?.value ?? {}) as Partial<CalendarAnswer>
  if (!before && !after && !Number(calendar.is_required)) return 1
  return Math.max(1, chosenDays(before, after).length - (Number(calendar.has_kuatian) ? 1 : 0))
}

/** What a form costs by its own record, and the places that it takes. */
function formPrice(form: PageForm, records: FormRecord[], sent: { new_price?: string; new_index?: string }) {
  const data = buttonOf(form)
  if (!Number(data.is_pay)) return { cents: 0, places: undefined }
  const isMuch = data.pay_status === 'much'
  const option = isMuch ? (data.pay_price_list[Number(sent.new_index)] ?? refuse('请选择')) : data
  const num = Number((records.find(({ key }) => key === 'button')?.value as PayChoice | undefined)?.num)
  if (!Number.isInteger(num) || num < 1) refuse('请选择数量')
  const hasOwn = Number(data.pay_update) === 1 && toCents(sent.new_price) > 0
  if (hasOwn && !isAmount(sent.new_price!)) refuse('请输入正确的金额')
  return { cents: toCents(hasOwn ? sent.new_price : option.pay_price) * num * timesOf(form, records), places: { key: isMuch ? option.key : '', num } }
}

/** What is paid for with a form: which offer, how many, and for how many days. */
export function boughtWith({ form_list_id, places, form_data }: Submitted, session: Session): OrderAttr[] {
  const form = formNamed(form_list_id, session)
  const { title = '', pay_title, pay_price_list, has_stock, goods_unit } = buttonOf(form)
  const offer = pay_price_list?.find(({ key }: any) => key === places!.key)?.title ?? pay_title
  const calendar = calendarOf(form)
  return [
    { attr_group_name: title, attr_name: offer },
    ...(Number(has_stock) ? [{ attr_group_name: '数量', attr_name: `${places!.num}${goods_unit}` }] : []),
    ...(calendar ? [{ attr_group_name: calendar.title!, attr_name: `${timesOf(form, form_data)}${calendar.place_unit}` }] : []),
  ]
}

/** What a form brings whoever has sent it. With one that is paid for, it comes with the order. */
export function giftsOf({ form_list_id }: Submitted, session: Session): Promised | undefined {
  const { after_send_status, after_send_integral, after_send_coupon } = buttonOf(formNamed(form_list_id, session))
  if (!Number(after_send_status)) return undefined
  return { integral: Number(after_send_integral) || 0, coupons: coupons.filter(({ id }) => id === after_send_coupon) }
}

/** Closes a form, and notes what it has brought. */
export function finishForm(one: Submitted, gifts?: Promised) {
  one.state = 'done'
  one.gifts = gifts && { send_integral: gifts.integral, send_coupon_list: gifts.coupons.map(({ name }) => ({ send_num: 1, name })) }
}

/** A form that costs nothing brings its gifts only once, however often somebody sends it. */
function finishFree(one: Submitted, user: Account, session: Session) {
  const mine = submittedForms(session).filter(({ user_id }) => user_id === user.id)
  const isThanked = mine.some(({ form_list_id, gifts }) => gifts && form_list_id === one.form_list_id)
  const gifts = isThanked ? undefined : giftsOf(one, session)
  finishForm(one, gifts)
  if (!gifts) return
  movePoints(user, gifts.integral, one.form_list_name, session)
  for (const coupon of gifts.coupons) giveCoupon(user.id, coupon, session)
}

/** Also before the form is paid for: by then, a day that was chosen may have passed. */
export function checkAnswers({ list }: PageForm, records: FormRecord[]) {
  const error = endingFailure(list.map((element) => ({
    ...element,
    value: records.find(({ key, label }) => key === element.id && label === element.data.title)?.value ?? undefined,
  })))
  if (error) refuse(error)
}

serve($api.diy.new_form, ({ form_list_id, form_data, token, ...sent }, session) => {
  const user = member(session)
  const earlier = sentBefore(session, user.id, token)
  if (earlier) return { is_pay: earlier.cents ? 1 : 0, form_id: earlier.id }
  const form = formNamed(form_list_id, session)
  const { time_status, time_at } = buttonOf(form)
  if (Number(time_status) && timeOf(time_at) < Date.now()) refuse('活动已结束')
  const records: FormRecord[] = JSON.parse(form_data)
  checkAnswered(records, session)
  checkAnswers(form, records)
  const { cents, places } = formPrice(form, records, sent)
  checkPlaces({ form_list_id: form.id, places }, session)
  const one = submitForm(session, { user_id: user.id, form_list_name: form.name, form_list_id: form.id, form_data: records, cents, places, token, state: 'open' })
  if (!cents) finishFree(one, user, session)
  return { is_pay: cents ? 1 : 0, form_id: one.id }
})

const ownForm = (id: unknown, session: Session) => {
  const user = member(session)
  return submittedForms(session).find((one) => one.id === Number(id) && one.user_id === user.id) ?? refuse('没有找到这份表单')
}

serve($api.diy.result, ({ form_id }, session): FormResult => {
  const { state, cents = 0, paid = cents, gifts, form_list_name } = ownForm(form_id, session)
  if (state !== 'done') return { type: 'error', place_text: '', is_pay: 0, rewardList: [] }
  const rewards = [
    ...(Number(gifts?.send_integral) ? [{ label: '积分', value: `${gifts!.send_integral}积分` }] : []),
    ...(gifts?.send_coupon_list?.length ? [{ label: '优惠券', type: 'coupon', value: gifts.send_coupon_list.map(({ name }) => name) }] : []),
  ]
  return {
    type: rewards.length ? 'reward' : 'success',
    place_text: `${form_list_name}已收到，我们会尽快联系您`,
    is_pay: cents ? 1 : 0,
    pay_price: toYuan(paid),
    rewardList: rewards,
  }
})

example('/plugins/diy/form-success', { is_error: 1 })
