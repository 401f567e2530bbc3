import type { FormField } from '@/core/records/checkout'
import type { FormAnswer } from '@/core/records/order'

/** What a form's page is told: which form, and its answers as they are stored. */
export interface FormInput {
  sign: string
  form_data: FormAnswer[]
}

export interface FormValidity {
  sign: string
  /** The labels of questions that must still be answered. */
  missing: string[]
}

/** What is chosen or typed, by the question's place in the form. */
export type Answers = Record<number, string | string[]>

const textOf = ({ key }: FormField, value: string | string[] = '') => (Array.isArray(value) && key !== 'img_upload' ? value.join('，') : value)

/** Answers as orders and applications store them. */
export const storedAnswers = (fields: FormField[], answers: Answers): FormAnswer[] =>
  fields.map((field, at) => ({ key: field.key, label: field.label, value: textOf(field, answers[at]), required: field.is_required ?? 0 }))

/** The options that were ticked. Some have commas of their own; what is no option any more stays as it is. */
function ticked(value: string, options: string[]): string[] {
  const [longest] = options.filter((one) => one && `${value}，`.startsWith(`${one}，`)).sort((a, b) => b.length - a.length)
  const first = longest ?? value.split('，')[0]!
  return value === first ? [first] : [first, ...ticked(value.slice(first.length + 1), options)]
}

/** What was chosen or typed, from how it is stored; questions that have changed since begin empty. */
export const answersFrom = (fields: FormField[], stored: FormAnswer[] = []): Answers =>
  Object.fromEntries(
    fields.flatMap(({ key, label, list = [] }, at) => {
      const stands = stored.find((one) => one.key === key && one.label === label)?.value
      // Some back ends write digits without quotes.
      const value = typeof stands === 'number' ? String(stands) : stands
      if (!value) return []
      if (typeof value !== 'string') return [[at, value]]
      // A single picture may be stored without a list around it.
      return [[at, key === 'checkbox' ? ticked(value, list.map(String)) : key === 'img_upload' ? [value] : value]]
    }),
  )

/** The questions that must be answered and are not. */
export const unanswered = (fields: FormField[], answers: FormAnswer[] = []): FormField[] =>
  fields.filter(({ is_required }, at) => is_required && !isFilled(answers[at]))

const isFilled = (answer?: FormAnswer) => (typeof answer?.value === 'string' ? answer.value.trim() !== '' : Boolean(answer?.value?.length))
