// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { route } from '@/core/backend/api/route'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { timeText } from '@/core/base/time'
import { useLoad, type Load } from '@/core/use/load'
import { leftText, useSaleTime, type SaleState, type SaleTime } from './sale-time'

vi.mock('@/core/screens/stack', async () => ({ topPage: (await import('vue')).shallowRef({ hooks: { show: new Set() } }), pages: [] }))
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

test('a start is waited for while the mall is too busy to answer, also by a phone whose clock had passed it before', async () => {
  const state = reactive<SaleState>({ phase: 'ended' })
  const { time } = look(state, [...Array<object>(9).fill({}), { phase: 'running', until: '2026-02-03 10:00:00' }])
  Object.assign(state, { phase: 'before', until: timeText(Date.now() - 20_000) })
  await vi.advanceTimersByTimeAsync(40_000)
  expect(time.phase).toBe('before')
  await vi.advanceTimersByTimeAsync(12_000)
  expect(time.phase).toBe('running')
})

test.each([
  ['a minute ago is asked for, but not for ever', 60_000, 20],
  ['an hour ago was only left in its record', 3600_000, 0],
])('a start that was %s', async (_, ago, calls) => {
  const state = reactive<SaleState>({ phase: 'ended' })
  const { reload } = look(state)
  Object.assign(state, { phase: 'before', until: timeText(Date.now() - ago) })
  await vi.advanceTimersByTimeAsync(900_000)
  expect(reload).toHaveBeenCalledTimes(calls)
})

test('nobody hears of the tries that fail, and the page stays as it is', async () => {
  const reply = (body: object, status = 200) => new Response(JSON.stringify(body), { status })
  const answers = [
    reply({ code: 0, data: { phase: 'before', until: timeText(Date.now()) } }),
    reply({}, 503),
    reply({ code: 1, msg: '活动太火爆了' }),
    reply({ code: 0, data: { phase: 'running' } }),
  ]
  vi.stubGlobal('fetch', async () => answers.shift())
  const told = [vi.spyOn($tips, 'showToast'), vi.spyOn($tips, 'showModal')]
  let sale!: Load<SaleState>
  mount({
    setup() {
      sale = useLoad(() => fetchData({ url: route<unknown, SaleState>('miaosha/detail') }))
      useSaleTime(() => sale.data, sale.run)
      return () => null
    },
  })
  await sale.run()
  await vi.advanceTimersByTimeAsync(2750)
  expect([answers.length, sale.data!.phase, sale.hasFailed]).toEqual([1, 'before', false])
  await vi.advanceTimersByTimeAsync(2750)
  expect([sale.data!.phase, ...told.map(({ mock }) => mock.calls)]).toEqual(['running', [], []])
})

test('a sale without an end goes on', () => {
  expect(look({ phase: 'running' }).time).toMatchObject({ phase: 'running', left: undefined })
})
