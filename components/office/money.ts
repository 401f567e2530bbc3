import { toCents, toYuan } from '@/core/base/money'

/** An amount as people type it: yuan with at most two decimals, never below 0. */
export const isAmount = (text: unknown) => /^\d{1,8}(\.\d{1,2})?$/.test(String(text))

export const sumText = (...amounts: unknown[]) => toYuan(amounts.reduce<number>((sum, amount) => sum + (isAmount(amount) ? toCents(String(amount)) : 0), 0))
