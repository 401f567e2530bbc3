import { isAmount, toCents, toYuan } from '@/core/base/money'

const centsOf = (text: string) => (isAmount(text) ? toCents(text) : 0)

/** The sum of what was typed; what is no amount counts nothing. */
export const sumText = (...amounts: string[]) => toYuan(amounts.reduce((sum, amount) => sum + centsOf(amount), 0))
