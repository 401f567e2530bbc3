import { toCents, toYuan } from '@/core/base/money'

/** An amount as people type it: yuan with at most two decimals, never below 0. */
export const isAmount = (text: string) => /^\d{1,8}(\.\d{1,2})?$/.test(text)

const centsOf = (text: string) => (isAmount(text) ? toCents(text) : 0)

/** The sum of what was typed; what is no amount counts nothing. */
export const sumText = (...amounts: string[]) => toYuan(amounts.reduce((sum, amount) => sum + centsOf(amount), 0))
