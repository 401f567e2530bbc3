import { expect, it } from 'vitest'
import type { Quantity } from '@/components/picker/choice'
import type { SkuRow } from '@/core/records/goods'
import { quantitySteps, rowsFor, tooFew, wholesalePrice } from './quantities'

it.each([
  [0, 8, 4000],
  [0, undefined, 5000],
  [0, 0, 5000],
  [1, 8, 4200],
  [1, 60, 0],
])('takes a discount of kind %s, %s, off 50 yuan', (type, discount, cents) => {
  expect(wholesalePrice('50.00', { rise_num: 1, type, discount })).toBe(cents)
})

const OVER = '数量不得大于库存'
it.each<[string, Quantity, Quantity]>([
  ['minus at 0', quantitySteps.less(0), { number: 0 }],
  ['plus at the stock', quantitySteps.more(5, 5), { number: 5, message: OVER }],
  ['plus on what is gone', quantitySteps.more(0, 0), { number: 0, message: OVER }],
  ['more than the stock', quantitySteps.type(1, 5, '9'), { number: 5, message: OVER }],
  ['none', quantitySteps.type(3, 5, '0'), { number: 0 }],
  ['less than none', quantitySteps.type(3, 5, '-5'), { number: 3 }],
  ['a part of one', quantitySteps.type(3, 5, '1.5'), { number: 3 }],
])('counts %s', (_, quantity, expected) => expect(quantity).toEqual(expected))

it('always asks for something', () => {
  const goods = (rise_num: number) => ({ unit: '件', wholesaleGoods: { rise_num, type: 0 } })
  expect([tooFew(goods(10), 5), tooFew(goods(10), 10), tooFew(goods(0), 0)]).toEqual(['至少采购10件', undefined, '至少采购1件'])
})

it('gives each variant under the chosen values a row, and goods in one kind theirs', () => {
  const row = (id: number, ...values: number[]) => ({ id, attr_list: values.map((attr_id, at) => ({ attr_group_id: at + 1, attr_id })) }) as SkuRow
  const groups = [1, 2].map((attr_group_id) => ({ attr_group_id, attr_group_name: '', attr_list: [] }))
  expect(rowsFor([row(1, 11, 21), row(2, 11, 22), row(3, 12, 21)], groups, { 1: 11 }).map(({ id }) => id)).toEqual([1, 2])
  expect(rowsFor([row(4)], [], {})).toEqual([row(4)])
})
