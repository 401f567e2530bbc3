import type { Money } from '@/core/records/goods'

interface Spelling {
  /** Stands before the money. */
  sign?: string
  /** Tells the money even where none is asked. */
  always?: boolean
}

/** What something costs in points, with the money on top of them: figures and units in turn, such as 200, 积分+, 9.90, 元. */
export const pointsPrice = (points: number | string, money: Money, { sign = '', always }: Spelling = {}): string[] =>
  always || Number(money) > 0 ? [String(points), `积分+${sign}`, String(money), '元'] : [String(points), '积分']

export const pointsText = (...cost: Parameters<typeof pointsPrice>) => pointsPrice(...cost).join('')
