import { rpx } from '@/core/device/system'

/** Style text from a caller or from data, whose lengths may be written in rpx. */
export const styleText = (text: string) => text.replace(/-?[\d.]+rpx\b/g, (units) => rpx(parseFloat(units)))

/** A length as callers give it: a bare number counts rpx, a text such as "90%" or "16rpx 16rpx 0 0" names its units. */
export function cssLength(value: number | string | undefined): string | undefined {
  if (value === undefined || value === '') return undefined
  return Number.isNaN(Number(value)) ? styleText(String(value)) : rpx(value)
}
