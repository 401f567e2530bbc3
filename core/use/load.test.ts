import { expect, it, vi } from 'vitest'
import { $tips } from '@/core/base/dialogs'
import { unasked } from '@/core/base/unasked'
import { useLoad } from './load'

vi.mock('@/core/screens/page', () => ({ onShow: () => {} }))

it('shows the record that a change was answered with, and reads it anew after success alone', async () => {
  let answer = (_: string) => {}
  const load = vi.fn(() => new Promise<string>((resolve) => (answer = resolve)))
  const record = useLoad(load)
  void record.run()
  await record.take('paid')
  answer('as it was before')
  await Promise.resolve()
  expect([record.data, record.isLoading, load.mock.calls.length]).toEqual(['paid', false, 1])

  const taken = record.take(null)
  await Promise.resolve()
  answer('sent')
  await taken
  expect(record.data).toBe('sent')

  await expect(record.take(Promise.reject('已发货'))).rejects.toBe('已发货')
  answer('sent by a colleague')
  await vi.waitFor(() => expect(record.data).toBe('sent by a colleague'))
})

it.each([
  ['that are cut pass over nothing that somebody waits for', undefined, 'applied'],
  ['that have come are newer than it', 'agreed', 'agreed'],
])('news %s', async (_, news, shown) => {
  const answers: ((answer: string | Promise<never>) => void)[] = []
  const record = useLoad(() => new Promise<string>((resolve) => answers.push(resolve)))
  void record.run()
  answers[0]!('nothing yet')
  await vi.waitFor(() => expect(record.isLoading).toBe(false))
  const asked = record.run()
  const look = unasked(record.run)
  answers[2]!(news ?? Promise.reject('cut'))
  await look
  expect(record.isLoading).toBe(!news)
  answers[1]!('applied')
  await asked
  expect(record).toMatchObject({ data: shown, isLoading: false, hasFailed: false })
})

it('knows what stands there as an earlier choice until the present one has come, whatever is done meanwhile', async () => {
  const answers = ['first', 'first, read again', Promise.reject(''), 'second']
  const load = vi.fn(async (_: object) => answers[load.mock.calls.length - 1])
  const record = useLoad(load)
  await record.run()
  await record.run()
  await record.restart()
  expect(record).toMatchObject({ data: 'first, read again', isStale: true, hasFailed: true })
  await record.take('first, changed')
  expect(record).toMatchObject({ data: 'second', isStale: false, hasFailed: false })
  const [first, refresh, choice, retry] = load.mock.calls.map(([telling]) => telling)
  expect(first).toEqual({ quiet: false, inPassing: false })
  expect(refresh).toEqual({ quiet: true, inPassing: false })
  expect([choice, retry]).toEqual([{ quiet: false, inPassing: true }, { quiet: false, inPassing: true }])
})

it.each([null, undefined])('has failed where the answer is %s, so that the page offers to load it again, and the console tells', async (answer) => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const record = useLoad(async () => answer)
  await record.run()
  expect([record.hasFailed, record.data, warn.mock.calls.length]).toEqual([true, undefined, 1])
  warn.mockRestore()
})

it.each([
  ['数据不存在', 'a record is gone', { isEmpty: true, isGone: true, isQuiet: true }],
  ['', 'nothing came', { isEmpty: true, isQuiet: true }],
  ['已下架', 'it was refused', '已下架'],
])('gives "%s" as the reason where %s', async (refusal, _, reason) => {
  const record = useLoad(() => Promise.reject(reason))
  await record.run()
  expect(record).toMatchObject({ hasFailed: true, refusal })
})

it.each([
  ['is told of where it still shows', 'record', 1],
  ['gets no word where it never did and the page can do without', undefined, 0],
])('a record that is gone %s', async (_, shown, told) => {
  const showToast = vi.spyOn($tips, 'showToast').mockReturnValue(undefined)
  const load = vi.fn(async (): Promise<string> => Promise.reject({ isEmpty: true, isGone: true, isQuiet: true }))
  if (shown) load.mockResolvedValueOnce(shown)
  const record = useLoad(load)
  await record.run()
  await record.run()
  expect(showToast).toHaveBeenCalledTimes(told)
})
