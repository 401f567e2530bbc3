// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { timeText } from '@/core/base/time'
import { leftText, useSaleTime, type SaleState, type SaleTime } from './sale-time'

vi.mock('@/core/screens/stack', async () => ({ topPage: (await import('vue')).shallowRef({}), pages: [] }))
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 0, 31, 9) }))
afterEach(() => void vi.useRealTimers())

const soon = () => timeText(Date.now() + 3000)

/** A page that looks at a sale; `answers` are what reading it again brings. */
function look(state: SaleState, answers: Partial<SaleState>[] = []) {
  const record = reactive(state)
  const reload = vi.fn(async () => void Object.assign(record, answers.shift()))
  let time!: SaleTime
  mount({ setup: () => (time = useSaleTime(() => record, reload)) && (() => null) })
  return { time, reload }
}

test('an end shuts the sale at once, while it is still being read again', async () => {
  const { time, reload } = look({ phase: 'running', until: soon() })
  expect([time.phase, leftText(time.left!)]).toEqual(['running', '0:00:03'])
  await vi.advanceTimersByTimeAsync(3000)
  expect([time.phase, time.left, reload.mock.calls.length]).toEqual(['ended', undefined, 1])
})

test('a phone that runs ahead waits at zero until the back end lets the sale start', async () => {
  const { time, reload } = look({ phase: 'before', until: soon() }, [{}, { phase: 'running', until: '2026-02-03 10:00:00' }])
  await vi.advanceTimersByTimeAsync(3000)
  expect([time.phase, leftText(time.left!)]).toEqual(['before', '0:00:00'])
  await vi.advanceTimersByTimeAsync(30_000)
  expect([time.phase, time.left!.days, reload.mock.calls.length]).toEqual(['running', 3, 2])
})

test('a sale without an end goes on', () => {
  expect(look({ phase: 'running' }).time).toMatchObject({ phase: 'running', left: undefined })
})
