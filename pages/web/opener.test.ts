// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { Page } from '@/core/screens/page'
import { keepsOrigin, learnsVisitor, openedBy, rememberOpened } from './opener'

const url = 'https://service.example/chat'
const opened = (lent: object | undefined, isReopened = false) =>
  openedBy({ isReopened, offered: (name: string) => (name === 'outsidePage' ? lent : undefined) } as unknown as Page, url)

test.each([
  ['the mall, by its settings', 'mall', [true, true]],
  ['a shop, for its own service', 'shop', [true, false]],
  ["a link in the mall's texts", undefined, [false, false]],
] as const)('what a page may do that was opened by %s', (_, by, rights) => {
  const page = opened({ url, by })!
  expect([learnsVisitor(page), keepsOrigin(page, new URL(location.href))]).toEqual(rights)
  expect(keepsOrigin(page, new URL(url))).toBe(true)
})

test('a page that is loaded anew opens as before; a link to the same address asks', () => {
  rememberOpened({ url, by: 'shop' })
  expect([opened(undefined, true), opened(undefined), opened({ url: 'https://other.example/' })]).toEqual([{ url, by: 'shop' }, undefined, undefined])
})
