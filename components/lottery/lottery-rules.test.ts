import { expect, test } from 'vitest'
import { splitTime } from '@/core/use/countdown'
import { drawButton, timeLine, turnOf } from './lottery-rules'

const log = (status: number) => ({ status, is_claimed: 0 as const })

test.each([
  ['not started, though closed', { new_status: 2, lottery: { type: 0, status: 0 } }, '尚未开始'],
  ['drawn, though the shopper waits', { new_status: 1, lottery: { type: 1, status: 1 }, user_log: log(1) }, '已开奖'],
  ['closed', { new_status: 1, lottery: { type: 0, status: 0 } }, '已关闭'],
  ['open', { new_status: 1, lottery: { type: 0, status: 1 } }, '立即抽奖'],
  ['joined', { new_status: 1, lottery: { type: 0, status: 1 }, user_log: log(0) }, '邀请好友提高中奖率'],
  ['over for the shopper', { new_status: 1, lottery: { type: 0, status: 1 }, user_log: log(2) }, '已结束'],
])('the draw button: %s', (_, known, text) => {
  expect(drawButton(known).text).toBe(text)
})

const MINUTE = 60_000
test.each([
  [{ new_status: 2 }, 1440 * MINUTE, '距活动开始：1天0小时'],
  [{ new_status: 1, user_log: log(1) }, 3 * MINUTE + 4000, '距活动结束：3分4秒'],
  [{ new_status: 1, user_log: log(2) }, 3 * MINUTE, '活动已结束'],
])('the time bar: %j with %d milliseconds left', (known, left, line) => {
  const { label, time } = timeLine(known, splitTime(left))!
  expect(label + time.flat().join('')).toBe(line)
})

test('the time bar counts what is left, or until the moment that is told, and says nothing without either', () => {
  const lottery = { stock: 1, type: 0, status: 1, deplete_integral_num: 0 }
  expect(turnOf({ new_status: 1, lottery, times: { day: 1, hour: 2, minute: 3, second: 4 } }, 0)).toBe(1563 * MINUTE + 4000)
  expect(turnOf({ new_status: 2, lottery: { ...lottery, start_at: '2026-01-31 09:00:00' } })).toBe(new Date(2026, 0, 31, 9).getTime())
  expect([turnOf({ new_status: 1, lottery }), timeLine({ new_status: 1 }, undefined)]).toEqual([NaN, undefined])
})
