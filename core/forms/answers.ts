import type { ElementData, FormElement, FormRecord } from '@/core/records/form'
import { dayAfter, today } from './days'

/** The kinds that ask for an answer; all others only show something. */
const asking = new Set([
  'input', 'text', 'position', 'phone', 'select', 'radio', 'switch', 'number-in', 'calc', 'uimage', 'uvideo', 'agreement', 'calendar', 'menu',
])
const isQuestion = ({ id }: FormElement) => asking.has(id)

const isSubmit = ({ id }: FormElement) => id === 'button' || id === 'form-goods-button'

/** Elements without a title are not stored. */
export const isStored = (element: FormElement) => Boolean(element.data?.title) && element.id !== 'link' && !isSubmit(element)

/** An element's answer, null for none. Nothing typed and a switch that is off are none; the number 0 is one. */
export const answerOf = ({ value }: FormElement): any => (value === 0 ? '0' : value || null)

export const isHidden = ({ data }: FormElement, hidden: ReadonlySet<string>) => Boolean(data?.key) && hidden.has(data.key!)

/** All answers of a form, in its order. Hidden elements have none. */
export const answerRecords = (elements: FormElement[], hidden: ReadonlySet<string> = new Set()): FormRecord[] =>
  elements.filter(isStored).map((element) => ({
    key: element.id,
    label: element.data.title!,
    value: isHidden(element, hidden) ? null : answerOf(element),
    required: element.data.is_required || 0,
  }))

/** Why an answer does not do. `goesOn`: a form that ends at its first failure still looks at the elements after this one. */
interface Failure {
  text: string
  goesOn?: boolean
}

/** Pictures of any kind, and not the sides of an identity card or a licence. */
const isOrdinary = ({ type }: ElementData) => type !== 'idcard' && type !== 'license'

const count = (value: unknown) => (Array.isArray(value) ? value.length : 0)
const filled = (value: unknown) => (Array.isArray(value) ? value.filter(Boolean).length : 0)

/** The first day that a question offers which counts from now on; "" for all others. */
export function firstFromNow(id: string, { is_now, is_today, after_day, type, type_data }: ElementData): string {
  if (id === 'calendar') return is_now !== 1 ? '' : is_today === 'today' ? today() : dayAfter(today(), Number(after_day) || 0)
  return id === 'menu' && type === 'date' && type_data?.date?.is_now ? today() : ''
}

/** Lengths, numbers, phone numbers and days; they hold for every answer that there is, needed or not. */
function outOfRange({ id, data }: FormElement, answer: any): string | undefined {
  const { min, min_num } = data
  // What was left empty, or is 0, is no bound; of files it means one.
  const [max, max_num] = [Number(data.max) || Infinity, Number(data.max_num) || 1]
  const text = id === 'input' ? answer?.text : id === 'text' ? answer : ''
  if (text && !data.is_disabled && text.length < Number(min)) return `最少输入${min}个字符`
  if (id === 'phone' && answer && !/^1\d{10}$/.test(answer.mobile)) return '不正确'
  if (id === 'select' && count(answer)) {
    if (count(answer) < Number(min)) return `最少选择${min}项`
    if (count(answer) > max) return `最多选择${max}项`
  }
  // It may have been chosen yesterday. Some dates are a month or a year.
  const day: string = answer?.fulldate || answer?.before || answer?.alone_at || answer?.begin_at || ''
  if (day < firstFromNow(id, data).slice(0, day.length)) return '已过期，请重新选择'
  const unit = id === 'uvideo' ? '个' : id === 'uimage' && isOrdinary(data) ? '张' : ''
  if (unit && count(answer)) {
    if (count(answer) < Number(min_num)) return `最少上传${min_num}${unit}`
    if (count(answer) > max_num) return `最多上传${max_num}${unit}`
  }
  return undefined
}

/** What a needed answer lacks, as the message before and after the element's title. */
function lack({ id, data }: FormElement, answer: any): [before: string, behind?: string, goesOn?: boolean] | undefined {
  if (answer === null) return [['input', 'text', 'phone'].includes(id) ? '请填写' : '请选择']
  if (id === 'menu' && answer.type === 'date' && !answer.alone_at && !(answer.begin_at && answer.end_at)) return ['请将', '填写完整', true]
  if (id === 'uimage') {
    if (isOrdinary(data)) return count(answer) ? undefined : ['请选择']
    return filled(answer) < (data.type === 'license' ? 1 : 2) ? ['请将', '填写完整'] : undefined
  }
  if (id === 'uvideo' && !count(answer)) return ['请选择']
  if (id === 'calendar' && !answer.fulldate && !(answer.before && answer.after)) return ['请将', '填写完整']
  if (id === 'agreement' && !answer.is_check) return ['请阅读并勾选']
  if (id === 'select' && !count(answer)) return ['请选择', '', true]
  if (id === 'input' && !answer.text) return ['请填写', '', true]
  return undefined
}

/** Whether an element was answered, at least so far that a form which needs it would take it. */
export const hasAnswer = (element: FormElement) => !lack(element, answerOf(element))

/** The first thing that is wrong with an element's answer. */
export function failureOf(element: FormElement): Failure | undefined {
  if (!isQuestion(element)) return undefined
  const { title = '', is_required } = element.data
  const answer = answerOf(element)
  const range = outOfRange(element, answer)
  if (range) return { text: `${title}${range}` }
  const lacking = is_required === 1 ? lack(element, answer) : undefined
  if (!lacking) return undefined
  const [before, behind = '', goesOn] = lacking
  return { text: `${before}${title}${behind}`, goesOn }
}

/** The message of a form's last failure, "" when all is well. */
export const lastFailure = (elements: FormElement[], hidden: ReadonlySet<string>): string =>
  elements.reduce((error, element) => (isHidden(element, hidden) ? error : (failureOf(element)?.text ?? error)), '')

/** The message of the failure that ends the walk through a form, or of the last one on the way. */
export function endingFailure(elements: FormElement[]): string {
  let error = ''
  for (const element of elements.filter(isStored)) {
    const failure = failureOf(element)
    if (!failure) continue
    error = failure.text
    if (!failure.goesOn) break
  }
  return error
}
