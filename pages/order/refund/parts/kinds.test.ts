import { expect, test } from 'vitest'
import type { Flag } from '@/core/records/order'
import { kindsFor } from './kinds'

test.each<[string, Flag, number[]]>([
  ['', 1, [3, 1, 2]],
  ['', 0, [3, 1]],
  ['weekly_buy', 1, [3, 1]],
  ['gift', 1, [2]],
  ['gift', 0, []],
])('an order of "%s", received %i, offers %j', (sign, is_confirm, types) => {
  expect(kindsFor({ sign, is_confirm, order: { sign } }).map(({ type }) => type)).toEqual(types)
})
