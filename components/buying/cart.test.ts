// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { $tips, dialogs } from '@/core/base/dialogs'
import type { SkuRow } from '@/core/records/goods'
import { demoMall } from '@/tests/in-page'
import { addToCart, readCart, refreshCartCount } from './cart'

it('lays no network error over a checkout for the number on an icon', async () => {
  vi.stubGlobal('fetch', vi.fn().mockRejectedValue(new TypeError('offline')))
  await expect(refreshCartCount()).rejects.toMatchObject({ code: 400 })
  expect(dialogs.modals).toEqual([])
})

it.each([
  ['tells of a line that broke', () => Promise.reject(new TypeError('offline')), '网络不通，请重试'],
  ['lays nothing over the notice that the mall is closed', async () => Response.json({ code: -2, msg: '系统维护' }), undefined],
])('%s', async (_, answer, told) => {
  demoMall()
  $tips.hideToast()
  vi.stubGlobal('fetch', answer)
  await expect(addToCart({ id: 101_000, goods_id: 101 } as SkuRow, 1)).rejects.toBeDefined()
  expect(dialogs.toast?.title).toBe(told)
})

it('adds once what is tried again after a lost answer, also after something else, and anew once the cart was seen', async () => {
  const { lose } = demoMall()
  const piecesOf = async () => (await readCart()).list.flatMap(({ list }) => list).find(({ attr_id }) => attr_id === 101_000)?.num ?? 0
  const add = () => addToCart({ id: 101_000, goods_id: 101 } as SkuRow, 1)
  const before = await piecesOf()
  lose('cart/add')
  await expect(add()).rejects.toBeDefined()
  await addToCart({ id: 304_000, goods_id: 304 } as SkuRow, 1)
  expect([await add(), await piecesOf()]).toEqual([true, before + 1])
  lose('cart/add')
  await expect(add()).rejects.toBeDefined()
  expect([await piecesOf(), await add(), await piecesOf()]).toEqual([before + 2, true, before + 3])
})
