// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { openConfiguredPage, openLinkedPage } from '@/core/links/outside'
import type { Page } from '@/core/screens/page'
import { keepsOrigin, learnsVisitor, openedBy, rememberOpened } from './opener'

const url = 'https://service.example/chat'
const page = (query = { url }, isReopened = false) => ({ route: '/pages/web/web', query, isReopened, offered: () => undefined }) as unknown as Page

test.each([
  ['the mall, by its settings', () => openConfiguredPage(url), [true, true]],
  ['a shop, for its own service', () => openConfiguredPage(url, 'shop'), [true, false]],
  ["a link in the mall's texts", () => openLinkedPage(url), [false, false]],
] as const)('what a page may do that was opened by %s', (_, open, rights) => {
  open()
  const opened = openedBy(page())!
  expect([learnsVisitor(opened), keepsOrigin(opened, new URL(location.href))]).toEqual(rights)
  expect(keepsOrigin(opened, new URL(url))).toBe(true)
})

test('a page that is loaded anew opens as before; a link to the same address asks', () => {
  rememberOpened(page(), { by: 'shop' })
  expect([openedBy(page({ url }, true)), openedBy(page())]).toEqual([{ by: 'shop' }, undefined])
  openConfiguredPage(url)
  expect(openedBy(page({ url: 'https://other.example/' }))).toBeUndefined()
})

test('an article opens at the address that was read, never at a path of the mall', () => {
  vi.stubGlobal('location', { href: 'https://mall.example/' })
  openConfiguredPage('https:mp.weixin.qq.com/s/1', 'shop')
  expect(location.href).toBe('https://mp.weixin.qq.com/s/1')
})
