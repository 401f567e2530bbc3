// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { nextTick, ref, type ShallowRef } from 'vue'
import * as stack from '@/core/screens/stack'
import { splitTime, useCountdown } from './countdown'

vi.mock('@/core/screens/stack', async () => ({ topPage: (await import('vue')).shallowRef({}) }))

const HOUR = 3600_000

test.each([
  [25 * HOUR + 61_000, [1, 1, 1, 1]],
  [500, [0, 0, 0, 1]],
  [0, [0, 0, 0, 0]],
  [-5000, [0, 0, 0, 0]],
  [NaN, [0, 0, 0, 0]],
])('%d milliseconds', (total, parts) => {
  const { days, hours, minutes, seconds } = splitTime(total)
  expect([days, hours, minutes, seconds]).toEqual(parts)
})

test('tells of its end once, also when that passed while the page was covered', async () => {
  vi.useFakeTimers()
  const top = stack.topPage as unknown as ShallowRef<object>
  const page = top.value
  const ended = vi.fn()
  const end = Date.now() + 5000
  const screen = mount({ setup: () => useCountdown(() => end, ended) && (() => null) })
  for (const shown of [{}, page, {}, page]) {
    top.value = shown
    await nextTick()
    vi.advanceTimersByTime(6000)
    await nextTick()
  }
  expect(ended).toHaveBeenCalledOnce()
  screen.unmount()
  vi.useRealTimers()
})

test('asks a few times about an end that stays near, not every second', async () => {
  vi.useFakeTimers()
  const end = ref(Date.now() + 1000)
  const ended = vi.fn(() => (end.value = Date.now() + 1000))
  const screen = mount({ setup: () => useCountdown(() => end.value, ended) && (() => null) })
  for (let second = 0; second < 20; second++) {
    vi.advanceTimersByTime(1000)
    await nextTick()
  }
  expect(ended).toHaveBeenCalledTimes(3)
  screen.unmount()
  vi.useRealTimers()
})
