import { hasOwn } from '@/core/base/since-2021'
import type { FormDetail } from '@/core/records/form'

type Answer = FormDetail['form_data'][number]

const NONE = '未填写'
const words = (value: unknown) => (Array.isArray(value) ? value.filter(Boolean).join('、') : String(value ?? '')) || NONE

const texts: Record<string, (value: any) => string> = {
  calendar: ({ before, after, fulldate }) => (before && after ? `${before}~${after}` : fulldate || NONE),
  menu: ({ type, begin_at, end_at, alone_at, text }) => (type === 'date' ? (begin_at && end_at ? `${begin_at}~${end_at}` : alone_at) : text) || NONE,
  input: ({ text }) => text || NONE,
}

/** An answer in words; pictures, videos and agreements are shown otherwise. */
export function answerText({ key, value }: Answer): string {
  if (key === 'switch') return value ? '开启' : '关闭'
  if (key === 'phone') return value?.mobile || '未验证'
  if (key === 'form-button') return ''
  const isRecord = value && typeof value === 'object' && !Array.isArray(value)
  return isRecord && hasOwn(texts, key) ? texts[key]!(value) : isRecord ? NONE : words(value)
}

/** The files of an answer; places that stayed empty are left out. */
export const filesOf = ({ value }: Answer): string[] => [value ?? []].flat().filter(Boolean)
