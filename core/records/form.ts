import type { Money } from './goods'

type Flag = number | string

/** One choice of a radio or select element. */
export interface FormOption {
  label: string
  /** Whether it is chosen. */
  value?: boolean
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
  is_required?: Flag
  /** 0: hidden until a rule shows it. */
  has_show?: Flag
  is_disabled?: Flag
  min?: Flag
  max?: Flag
  min_num?: Flag
  max_num?: Flag
  type?: string
  list?: FormOption[]
  default_var?: Flag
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
  required: Flag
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
  s: { key?: string; is_alone?: Flag; has_kuatian?: Flag }
}

/** What somebody buys with a decoration page's form. */
export interface PayChoice {
  title: string
  pay_price: Money
  attr_key: string
  num: number
  is_pay: Flag
  after_send_status?: Flag
  after_send: Record<string, unknown>
}
