import type { Money } from './goods'
import type { LinkRecord } from './link'

/** One choice of a radio or select element. */
export interface FormOption {
  label: string
  /** Whether it is chosen. */
  value?: boolean | number | string
  img?: string
  /** What it counts in a price formula. */
  var?: number | string
}

/** A piece of a price formula. */
export interface FormToken {
  type: 'operation' | 'const' | 'variable' | (string & {})
  /** Which sign, or which element or figure; of a constant nothing. */
  ignore?: string
  label: string
  id?: number | string
}

/** An element's settings. Each kind has fields of its own; these are read by the rules and checks. */
export interface ElementData {
  title?: string
  /** Names the element in rules and formulas. */
  key?: string
  /** 1: an answer is needed. */
  is_required?: number
  /** 0: hidden until a rule shows it. */
  has_show?: number
  is_disabled?: number
  min?: number | string
  max?: number | string
  min_num?: number | string
  max_num?: number | string
  type?: string
  list?: FormOption[]
  default_var?: number | string
  calc?: FormToken[]
  [setting: string]: any
}

/** One element of a form. `id` is its kind; `value` is the answer, absent until there is one. */
export interface FormElement {
  id: string
  data: ElementData
  value?: unknown
}

/** An answer as it is sent and stored. `key` is the element's kind; `unique` is its own key. */
export interface FormRecord {
  key: string
  label: string
  value: any
  required: number | string
  unique?: string
  is_hide?: 0 | 1
}

/** When all of `rule_begin` is answered so, all of `rule_after` happens: -1 shows, -2 hides, a text is chosen. */
export interface FormRule {
  rule_begin: { k: string; v: string | string[] }[]
  rule_after: { k: string; v: string | number }[]
}

/** The form that belongs to a goods item. */
export interface GoodsForm {
  name: string
  form_data: FormElement[]
  logic_data: FormRule[]
}

/** The answer of a calendar element. Days are texts such as "2026-01-31". */
export interface CalendarAnswer {
  fulldate: string
  before: string
  after: string
  /** Every day of the range. */
  data: string[]
  s: { key?: string; is_alone?: number; has_kuatian?: number }
}

/** What somebody buys with a decoration page's form. */
export interface PayChoice {
  title: string
  pay_price: Money
  attr_key: string
  num: number
  is_pay: number
  after_send_status?: number | string
  after_send: Record<string, unknown>
}

/** A form that somebody has submitted, as their list shows it. */
export interface FormEntry {
  id: number
  form_list_name: string
  reply?: string
  created_at: string
}

/** What a submit brings; what it does not bring is missing or 0. */
export interface FormGifts {
  send_balance?: Money
  send_integral?: number | string
  send_member_name?: string
  send_coupon_list?: { send_num: number; name: string }[]
  send_card_list?: { num: number; name: string }[]
  send_scratch?: number | string
  send_pond?: number | string
}

/** One submitted form. */
export interface FormDetail {
  reply?: string
  form_list_name: string
  form_data: Pick<FormRecord, 'key' | 'label' | 'value'>[]
  /** Of a paid form on a decoration page. */
  pay_price?: Money
  /** Of a goods form: the specification, the formula with its values, and the prices. */
  attr_list?: { attr_group_name: string; attr_name: string }[]
  eval_calc_list?: { type: string; label: string; value?: Money }[]
  total_price?: Money
  goods_price?: Money
  number?: number | string
  /** A record for each booked day: its label and its price. */
  select_date?: Record<string, Money>[]
  extra_attributes?: { new_send_data?: FormGifts }
}

export interface FormResult {
  type: 'reward' | 'success' | 'error'
  place_text?: string
  is_pay?: number
  pay_price?: Money
  rewardList?: { label: string; type?: string; value: string | string[] }[]
  /** Where the page leads by itself, and after how many seconds. */
  after_jump_link?: LinkRecord | string
  second?: number
}
