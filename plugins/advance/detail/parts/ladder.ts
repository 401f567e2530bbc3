import type { LadderRule } from '@/core/records/advance'

/** How far the buyers have come together, in words and as the reached part of each step. */
export interface Ladder {
  /** The first step that is not reached yet; -1 when all are. */
  activeIndex: number
  now: string
  next: string
  steps: { text: string; isReached: boolean; share: number }[]
}

/** What is told of a pre-sale that has ended before its last step. */
const over = (reached?: LadderRule) => ({ now: '预售已结束', next: reached ? `可享${reached.discount}折优惠` : '没有达到优惠件数' })

export function ladderOf(rules: LadderRule[], sales: number, isOver = false): Ladder {
  const activeIndex = rules.findIndex(({ num }) => Number(num) > sales)
  const before = rules[activeIndex - 1]
  const goal = rules[activeIndex] ?? rules.at(-1)!
  const missing = `再抢购${Number(goal.num) - sales}件`
  return {
    activeIndex,
    now: activeIndex < 0 ? '已满足抢购条件' : before ? `当前${before.discount}折，${missing}` : missing,
    next: `可享${goal.discount}折优惠`,
    ...(isOver && activeIndex >= 0 && over(before)),
    steps: rules.map(({ num, discount }, index) => {
      const start = Number(rules[index - 1]?.num ?? 0)
      return {
        text: `满${num}件，享${rules.length === 1 ? Number(discount) : discount}折`,
        isReached: activeIndex < 0 || index < activeIndex,
        share: Math.min(1, Math.max(0, (sales - start) / (Number(num) - start))),
      }
    }),
  }
}
