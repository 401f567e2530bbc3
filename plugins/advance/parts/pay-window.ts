import { timeOf, timeText } from '@/core/base/time'
import type { AdvanceTimes } from '@/core/records/advance'

const DAY = 86400_000

/** When the rest of a pre-sale can be paid: from the deposits' deadline for so many days. Where nobody tells a limit, `until` is undefined. */
export function payWindow({ end_prepayment_at, pay_limit = -1 }: AdvanceTimes): { from: number; until?: number } {
  const from = timeOf(end_prepayment_at)
  return pay_limit < 0 ? { from } : { from, until: from + pay_limit * DAY }
}

function short(moment: number) {
  const [month, date] = timeText(moment).slice(5, 10).split('-').map(Number)
  return `${month}月${date}日 ${timeText(moment).slice(11, 16)}`
}

/** The window in words, such as "6月20日 10:00 至 6月27日 10:00". */
export function windowText(times: AdvanceTimes): string {
  const { from, until } = payWindow(times)
  if (!(from > 0)) return ''
  return until === undefined ? `${short(from)} 起` : `${short(from)} 至 ${short(until)}`
}
