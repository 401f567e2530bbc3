// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import type { GoodsListItem } from '@/core/records/goods'
import { findGoods } from '@/demo/goods/goods'
import { cartOf } from '@/demo/orders/cart'
import { demoMall, inPage } from '@/tests/in-page'
import { useQuickCart } from './use-quick-cart'

const ORANGES = 101
const PRAWNS = 109
/** In several variants. */
const COOKIES = 201

async function quickShop() {
  const { session, buyer, lose } = demoMall()
  const asked: string[] = []
  const meanwhile = new Map<string, () => unknown>()
  const { fetch } = globalThis
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => {
    const route = new URL(address, session.host).searchParams.get('r')!
    asked.push(route)
    meanwhile.get(route)?.()
    meanwhile.delete(route)
    return fetch(address, init)
  })
  const choose = vi.fn()
  const cart = inPage(() => useQuickCart(choose))
  const tap = (id: number, number: number) => cart.setNumber({ id } as GoodsListItem, number)
  const held = (id: number) => cartOf(buyer.id, session).find(({ goods_id }) => goods_id === id)?.num ?? 0
  await cart.reload()
  return { session, cart, choose, tap, held, lose, asked, meanwhile }
}

it('brings every tap into the cart, also those during an earlier change, and reads it once for several goods', async () => {
  const { cart, tap, held, asked, meanwhile } = await quickShop()
  for (const number of [1, 2, 3]) void tap(ORANGES, number)
  void tap(PRAWNS, 1)
  await cart.whenSaved()
  await vi.waitFor(() => expect(cart.total).toBe('247.70'))
  expect([held(ORANGES), held(PRAWNS)]).toEqual([3, 1])
  expect(asked.slice(asked.indexOf('cart/add'))).toEqual(['cart/add', 'cart/add', 'cart/list', 'cart/nums'])

  meanwhile.set('cart/edit', () => void tap(ORANGES, 6))
  void tap(ORANGES, 4)
  await cart.whenSaved()
  expect([held(ORANGES), cart.numberOf(ORANGES), cart.pieces]).toEqual([4, 6, 7])
  await cart.whenSaved()
  expect(held(ORANGES)).toBe(6)
})

it('shows what the cart holds after a refusal, and adds nothing twice after a lost answer', async () => {
  const { session, cart, tap, held, lose } = await quickShop()
  lose('cart/add')
  void tap(ORANGES, 2)
  await cart.whenSaved()
  void tap(ORANGES, 3)
  await cart.whenSaved()
  expect(held(ORANGES)).toBe(3)
  findGoods(ORANGES, session).attr[0]!.stock = 3
  void tap(ORANGES, 4)
  await cart.whenSaved()
  await vi.waitFor(() => expect(cart.numberOf(ORANGES)).toBe(3))
})

it('shows what it has sent while the cart cannot be read, and takes back a tap that cannot be sent', async () => {
  const { cart, tap, held, lose } = await quickShop()
  const number = async (wanted: number) => {
    void tap(ORANGES, wanted)
    lose('cart/list')
    await cart.whenSaved()
    return [held(ORANGES), cart.numberOf(ORANGES)]
  }
  expect([await number(2), await number(3)]).toEqual([[2, 2], [2, 2]])
  void tap(ORANGES, 4)
  await cart.whenSaved()
  expect(held(ORANGES)).toBe(4)
})

it('leaves the choice between variants to the picker', async () => {
  const { cart, choose, tap, held } = await quickShop()
  await tap(COOKIES, 1)
  await cart.whenSaved()
  expect([choose.mock.calls.length, cart.numberOf(COOKIES), held(COOKIES)]).toEqual([1, 0, 0])
})
