import type { ElementData } from '@/core/records/form'
import { cut, decimalText, exact, isAbove } from './decimal'

interface Range {
  min?: unknown
  max?: unknown
  isInt: boolean
}

/** What a number element takes. */
export const rangeOf = ({ number_type, number_min, number_max, number_float_min, number_float_max }: ElementData): Range =>
  number_type === 'int' ? { min: number_min, max: number_max, isInt: true } : { min: number_float_min, max: number_float_max, isInt: false }

/** "请输入1到99之间的整数", as far as the range has ends. */
export function rangeText({ min, max, isInt }: Range) {
  const [hasMin, hasMax] = [exact(min), exact(max)]
  const ends = hasMin && hasMax ? `${min}到${max}之间的` : hasMin ? `不小于${min}的` : hasMax ? `不大于${max}的` : ''
  return `请输入${ends}${isInt ? '整数' : '数字'}`
}

/** "1 - 99", for the empty field. */
export const rangeHint = (range: Range) => (exact(range.min) && exact(range.max) ? `${range.min} - ${range.max}` : rangeText(range))

/** A typed number as plain digits within a range; "" when nothing was typed. */
export function numberWithin(typed: string, { min, max, isInt }: Range): { text: string; isChanged: boolean } {
  const text = typed.trim()
  if (!text) return { text: '', isChanged: false }
  const number = exact(text)
  const [low, high] = [exact(min), exact(max)]
  if (!number || (low && isAbove(low, number))) return { text: low ? decimalText(low) : '', isChanged: true }
  if (high && isAbove(number, high)) return { text: decimalText(high), isChanged: true }
  const kept = isInt ? cut(number, 0) : decimalText(number)
  return { text: kept, isChanged: isInt && kept !== decimalText(number) }
}
