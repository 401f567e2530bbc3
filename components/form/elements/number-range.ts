import { cut, decimalText, exact, isAbove } from '@/core/forms/decimal'

interface Range {
  min?: unknown
  max?: unknown
  isInt: boolean
}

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
