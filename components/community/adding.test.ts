// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import type { CheckoutMch } from '@/core/records/checkout'
import { demoMall, inPage } from '@/tests/in-page'
import { useAdding } from './adding'

it('adds once what is tried again after a lost answer, also after something else', async () => {
  const { lose } = demoMall()
  const adding = inPage(() => useAdding(() => ({ activity_id: 2, middleman_id: 7 })))
  const add = (id: number) => adding.run({ goods_list: [{ id, goods_attr_id: id * 1000, num: 1 }] } as CheckoutMch)
  lose('community/cart-add')
  await add(201).catch(() => {})
  await add(302)
  const cart = await add(201)
  expect(cart?.list.map(({ goods_id, num }) => [goods_id, num]).sort()).toEqual([[201, 1], [302, 1]])
})
