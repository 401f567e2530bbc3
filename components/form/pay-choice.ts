import { exact, FloatMul, isAbove } from '@/core/forms/decimal'
import type { CalendarAnswer, ElementData, FormRecord, PayChoice } from '@/core/records/form'

const MOST = '9999999'

/** How many days or nights a form's calendar says that the price counts for; 1 without one. */
export function daysOf(records: FormRecord[], { has_calendar, calendar_key }: ElementData): number {
  if (has_calendar !== 1) return 1
  const answers = records.filter(({ key }) => key === 'calendar').map(({ value }) => value as CalendarAnswer | null)
  const chosen = answers.find((answer) => answer?.s.key === calendar_key && answer?.before && answer.after && answer.s.is_alone !== 1)
  return chosen ? Math.max(1, chosen.data.length - (chosen.s.has_kuatian === 1 ? 1 : 0)) : 1
}

/** The price of several pieces, as the form writes it. */
export function priceText(price: unknown, times = 1): string {
  const product = FloatMul(price, times)
  return product === '0' ? '免费' : `￥${product}`
}

/** A typed price as an amount; undefined for nothing, for 0, and for what is no number. */
export function editedPrice(typed: string): string | undefined {
  const [whole = '', ...rest] = typed.replace(/[^\d.]/g, '').split('.')
  const text = `${Number(whole) || 0}${rest.join('') && `.${rest.join('').slice(0, 2)}`}`
  const amount = exact(text)!
  if (/^\s*-/.test(typed) || amount[0] === 0n) return undefined
  return isAbove(amount, exact(MOST)!) ? MOST : text
}

/** A quantity as it can be had: whole, at least 1, and no more than is left. */
export function havable(wanted: unknown, left?: number): { num: number; isShort: boolean } {
  const num = Math.max(1, Math.floor(Number(wanted)) || 1)
  return left !== undefined && num > left ? { num: Math.max(1, left), isShort: true } : { num, isShort: false }
}

/** How many places a form has left; undefined where they are not counted. Only a clear 0 in the record makes the mall count them. */
export function stockLeft({ has_limit_stock_num, stock_num }: ElementData, option?: { stock_num?: number | string }): number | undefined {
  const counts = has_limit_stock_num === 0 || has_limit_stock_num === ''
  return counts ? Number((option ?? { stock_num }).stock_num) || 0 : undefined
}

const rewards = [
  'after_send_plugin', 'after_send_lottery_limit', 'after_send_price', 'after_send_integral',
  'after_send_member_name', 'after_send_coupon', 'after_send_card',
]

/** What is bought with a form, as it is sent with the answers; undefined while none of several options is chosen. */
export function payChoice(data: ElementData, { index, num, price }: { index: number; num: number; price?: string }): PayChoice | undefined {
  const option = data.pay_price_list?.[index]
  const isMuch = data.pay_status === 'much'
  if (data.is_pay && isMuch && !option) return undefined
  return {
    title: (isMuch ? option?.title : data.pay_title) ?? '',
    pay_price: (isMuch ? option?.pay_price : (price ?? data.pay_price)) ?? 0,
    attr_key: (isMuch && option?.key) || '',
    num,
    is_pay: data.is_pay ?? 0,
    after_send_status: data.after_send_status,
    after_send: Object.fromEntries(rewards.map((name) => [name, data[name]])),
  }
}
