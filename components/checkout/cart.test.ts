// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/core/device/dialogs'
import { refreshCartCount } from './cart'

it('lays no network error over a checkout for the number on an icon', async () => {
  vi.stubGlobal('fetch', vi.fn().mockRejectedValue(new TypeError('offline')))
  await expect(refreshCartCount()).rejects.toMatchObject({ code: 400 })
  expect(dialogs.modals).toEqual([])
})
