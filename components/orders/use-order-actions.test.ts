// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { usePage } from '@/core/screens/page'
import { inPage } from '@/tests/in-page'
import { useOrderActions } from './use-order-actions'

test.for([{ taps: [1, 2] }, { taps: [1, 2, 1] }])('of the orders $taps, the one that was tapped last shows its code, in whatever order the answers come', async ({ taps }) => {
  const answers: (() => void)[] = []
  vi.stubGlobal('fetch', () => new Promise((resolve) => answers.push(() => resolve(new Response('{"code":0,"data":{"code":"7"}}')))))
  const actions = inPage(() => useOrderActions(usePage(), () => {}))
  const shown = taps.map((id) => actions.act('code', { id }))
  await vi.waitFor(() => expect(answers).toHaveLength(taps.length))
  for (const answer of answers.reverse()) answer()
  await Promise.all(shown)
  expect(actions.code?.id).toBe(taps.at(-1))
})
