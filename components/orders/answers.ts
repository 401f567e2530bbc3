import type { FormAnswer } from '@/core/records/order'

/** The addresses of a picture answer. */
export const picturesOf = ({ value }: FormAnswer): string[] => [value].flat().filter((address): address is string => Boolean(address))

export const isPictures = ({ key }: FormAnswer) => key === 'img_upload'

/** The number 0 is an answer, too: some back ends write digits without quotes. */
export const isAnswered = (answer: FormAnswer) => (isPictures(answer) ? picturesOf(answer).length > 0 : String(answer.value ?? '') !== '')

/** What was answered for a whole order. Back ends write an empty form as the text "[]". */
export const orderAnswers = ({ order_form }: { order_form?: FormAnswer[] }) => (Array.isArray(order_form) ? order_form.filter(isAnswered) : [])

/** Whether anything was answered, for the whole order or for some of its goods. */
export const hasAnswers = (order: { order_form?: FormAnswer[]; detail?: { form_data?: FormAnswer[] }[] }) =>
  orderAnswers(order).length > 0 || Boolean(order.detail?.some(({ form_data }) => form_data?.some(isAnswered)))

/** The lines that were answered in one form each, together; lines without answers are left out. */
export function formGroups<Line extends { form_data?: FormAnswer[]; form_id?: number }>(lines: Line[]): Line[][] {
  const groups = new Map<unknown, Line[]>()
  for (const line of lines) {
    if (!line.form_data?.length) continue
    const key = line.form_id || line
    groups.set(key, [...(groups.get(key) ?? []), line])
  }
  return [...groups.values()]
}
