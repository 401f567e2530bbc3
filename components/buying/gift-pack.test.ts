// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { GiftPackLine } from '@/core/records/gift'
import { useUser } from '@/core/store/user'
import { useGiftPack, withinStock } from './gift-pack'

test.each([['9', 5, 5], ['', 5, 0], ['-3', 5, 0], ['2.9', 5, 2], ['abc', 5, 0], [3, 0, 0]])('typed %j of %d packs %d', (typed, stock, packed) => {
  expect(withinStock(typed, stock)).toBe(packed)
})

test('what was packed goes at once with whoever leaves the phone', () => {
  const pack = useGiftPack()
  pack.add({ number: 1, attr: { id: 1, stock: 5 } } as GiftPackLine)
  expect(pack.gift_list).toHaveLength(1)
  useUser().leave()
  expect(pack.gift_list).toEqual([])
})
