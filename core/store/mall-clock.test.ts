// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest'
import { $request } from '@/core/backend/request'
import { clockAhead, timeOf, timeText } from '@/core/base/time'
import { recallMallClock, setMallClock } from './mall-clock'

vi.mock('@/core/backend/request', () => ({ $request: vi.fn() }))

afterEach(() => {
  vi.useRealTimers()
  clockAhead.value = 0
})

const MINUTE = 60_000
test.each([
  ['a server in Shanghai that knows no time zone', -8 * 60, -8 * 60],
  ['a record that is four minutes old, read in Nepal', 135 - 4, 135],
  ['a phone that is half an hour fast', -31, -30],
  ['a record that the back end has kept for ten minutes', -10, 0],
  ['the same, read far away', -8 * 60 - 10, -8 * 60],
  ['a fresh one far away, on a phone that is four minutes slow', 135 + 4, 135],
])('%s', (_, shown, minutes) => {
  vi.useFakeTimers({ now: new Date(2026, 0, 31, 9) })
  const now = Date.now()
  const end = timeText(now + minutes * MINUTE + 5 * MINUTE)
  setMallClock(timeText(now + shown * MINUTE))
  // A second home page tells the same.
  setMallClock(timeText(now + (shown - minutes) * MINUTE))
  expect(timeOf(end) - now).toBe(5 * MINUTE)
  expect(timeText(now + 5 * MINUTE)).toBe(end)

  // The next page may be opened by itself.
  clockAhead.value = 0
  void recallMallClock()
  expect(timeOf(end) - now).toBe(5 * MINUTE)
  // In another time zone nothing is known yet.
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(123)
  clockAhead.value = 0
  void recallMallClock()
  expect(clockAhead.value).toBe(0)
})

test('a phone that was put right is right from the next day on, also on pages that are opened from links', async () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 31, 9) })
  vi.mocked($request).mockImplementation(async () => ({ code: 0, msg: '', data: { time: '2026-02-01 09:00:00' } }))
  setMallClock('2026-01-31 17:00:00')
  await recallMallClock()
  expect($request).not.toHaveBeenCalled()
  vi.setSystemTime(new Date(2026, 1, 1, 9))
  void recallMallClock()
  expect(clockAhead.value).toBe(8 * 60 * MINUTE)
  await vi.advanceTimersByTimeAsync(5000)
  expect(clockAhead.value).toBe(0)
})

test('a clock whose answer gets lost is asked for again', async () => {
  vi.useFakeTimers({ now: new Date(2026, 1, 2, 12) })
  vi.mocked($request).mockRejectedValueOnce({ code: 400 }).mockResolvedValueOnce({ code: 0, msg: '', data: { time: '2026-02-02 09:00:00' } })
  localStorage.clear()
  void recallMallClock()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(clockAhead.value).toBe(-3 * 60 * MINUTE)
})
