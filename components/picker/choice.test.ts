import { describe, expect, it } from 'vitest'
import type { AttrGroup, SkuRow } from '@/core/records/goods'
import {
  brokenLimit, cappedNumber, selectValue, oneLess, oneMore, openingSelection, selectedRow, soldOutValues, stockLimit, typedNumber,
  variantName,
  type Selection,
} from './choice'

/** Goods with groups 1, 2, ... of so many values (11, 12, ... in group 1); `stocks` tells the stock of variants such as "11 21". */
function goodsWith(sizes: number[], stocks: Record<string, number> = {}, stock = 9) {
  const attr_groups: AttrGroup[] = sizes.map((size, at) => ({
    attr_group_id: at + 1,
    attr_group_name: `组${at + 1}`,
    attr_list: Array.from({ length: size }, (_, value) => ({ attr_id: (at + 1) * 10 + value + 1, attr_name: `值${value + 1}` })),
  }))
  const combinations = attr_groups.reduce<number[][]>(
    (heads, group) => heads.flatMap((head) => group.attr_list.map((value) => [...head, value.attr_id])),
    [[]],
  )
  const attr: SkuRow[] = combinations.map((ids, at) => ({
    id: at + 1,
    goods_id: 1,
    stock: stocks[ids.join(' ')] ?? stock,
    price: '10.00',
    attr_list: ids.map((attr_id, group) => ({ attr_group_id: group + 1, attr_id })),
  }))
  return { attr_groups, attr }
}

describe('sold-out values', () => {
  it.each<[string, ReturnType<typeof goodsWith>, Selection, string[]]>([
    ['one group marks its sold-out values at once', goodsWith([3], { 11: 0, 13: 0 }), {}, ['1-11', '1-13']],
    ['two groups mark nothing before a choice', goodsWith([2, 2], { '11 21': 0 }), {}, []],
    ['a choice marks what it cannot be completed with', goodsWith([2, 2], { '11 21': 0 }), { 1: 11 }, ['2-21']],
    ['and so from the other side', goodsWith([2, 2], { '11 21': 0 }), { 2: 21 }, ['1-11']],
    ['a full choice marks what it cannot be changed to', goodsWith([2, 2], { '12 21': 0 }), { 1: 11, 2: 21 }, ['1-12']],
    ['a chosen value is never marked', goodsWith([2, 2], { '11 21': 0 }), { 1: 11, 2: 21 }, []],
    ['three groups wait for the second choice', goodsWith([2, 2, 2], { '11 21 31': 0 }), { 1: 11 }, []],
    ['a combination that is not made marks nothing', { ...goodsWith([2, 2]), attr: goodsWith([2, 2]).attr.slice(1) }, { 1: 11 }, []],
    ['stock that went below nothing is sold out', goodsWith([2], { 12: -1 }), {}, ['1-12']],
  ])('%s', (_, goods, selection, expected) => {
    expect([...soldOutValues(goods.attr, selection)]).toEqual(expected)
  })
})

it('names a variant by its groups, where its record holds ids alone', () => {
  const { attr, attr_groups } = goodsWith([2, 2])
  expect(variantName(attr[1]!, attr_groups)).toBe('值1，值2')
})

describe('the selection', () => {
  it('opens with the only value of each group, and with earlier choices that still exist', () => {
    expect(openingSelection(goodsWith([1, 2, 1]))).toEqual({ 1: 11, 3: 31 })
    expect(openingSelection(goodsWith([2, 2]), { 1: 12, 2: 29, 7: 71 })).toEqual({ 1: 12 })
    expect(openingSelection(goodsWith([1], {}, 0))).toEqual({})
    expect(openingSelection({})).toEqual({})
  })

  it('stays the same object where nothing changes, also with ids that no number can hold', () => {
    const [attr_group_id, attr_id] = ['1767153600000000101', '1767153600000000102'] as unknown as number[]
    const chosen = { [attr_group_id!]: attr_id! }
    const group = { attr_group_id: attr_group_id!, attr_group_name: '颜色', attr_list: [{ attr_id: attr_id!, attr_name: '青' }] }
    expect(openingSelection({ attr_groups: [group] }, chosen)).toBe(chosen)
  })

  it('names a variant only when it is complete and exists', () => {
    const goods = goodsWith([2, 2])
    expect(selectedRow(goods, { 1: 12 })).toBeUndefined()
    expect(selectedRow(goods, { 1: 12, 2: 21 })?.id).toBe(3)
    expect(selectedRow({ ...goods, attr: goods.attr.slice(0, 2) }, { 1: 12, 2: 21 })).toBeUndefined()
    expect(selectedRow({}, {})).toBeUndefined()
  })

  it('holds one value for each group', () => {
    expect(selectValue({ 1: 11, 2: 21 }, 1, 12)).toEqual({ 1: 12, 2: 21 })
    expect(selectValue({ 1: 11, 2: 21 }, 1, undefined)).toEqual({ 2: 21 })
  })
})

describe('the quantity', () => {
  const twoLeft = { limit_buy: { status: 1, rest_number: 2, text: '每人限购2件', msg: '' } }

  it.each([
    ['one more', oneMore({}, 3, 10), { number: 4 }],
    ['no more than the stock', oneMore({}, 4, 4), { number: 4, message: '库存不足' }],
    ['never less than one', oneMore({}, 1, 0), { number: 1, message: '库存不足' }],
    ['no more than the purchase limit', oneMore(twoLeft, 2, 10), { number: 2, message: '每人限购2件' }],
    ['a limit that does not apply', oneMore({ limit_buy: { ...twoLeft.limit_buy, status: 0 } }, 2, 10), { number: 3 }],
    ['typed nothing', typedNumber('', 5), { number: 1 }],
    ['typed a fraction', typedNumber('3.9件', 5), { number: 3 }],
    ['typed a negative number', typedNumber('-4', 5), { number: 1 }],
    ['typed too much', typedNumber('99', 5), { number: 5, message: '库存不足' }],
    ['typed one of nothing', typedNumber('1', 0), { number: 1 }],
    ['typed nothing where a variant may stay out', typedNumber('', 5, 0), { number: 0 }],
    ['typed a negative number there', typedNumber('-4', 5, 0), { number: 0 }],
    ['none of nothing there', oneMore({}, 0, 0, 0), { number: 0, message: '库存不足' }],
  ])('%s', (_, quantity, expected) => expect(quantity).toEqual(expected))

  it('goes down to the minimum and fits another variant', () => {
    expect([oneLess({ min_number: 2 }, 3), oneLess({ min_number: 2 }, 2), oneLess({ min_number: 2 }, 1, 0)]).toEqual([2, 2, 0])
    expect([cappedNumber(6, 4), cappedNumber(6, 0), cappedNumber(2, 4)]).toEqual([4, 1, 2])
    expect([stockLimit(10, 3), stockLimit(10), stockLimit(2, 3)]).toEqual([3, 10, 0])
  })

  it.each([
    ['fits', brokenLimit({ min_number: 2, unit: '件' }, 2, 5), undefined],
    ['below the minimum', brokenLimit({ min_number: 5, unit: '盒' }, 1, 9), '该商品5盒起售'],
    ['above the purchase limit', brokenLimit(twoLeft, 3, 9), '每人限购2件'],
    ['above the stock', brokenLimit({}, 3, 2), '库存不足'],
    ['nothing left', brokenLimit({ min_number: 5 }, 1, 0), '库存不足'],
  ])('buying tells the limit that is broken: %s', (_, message, expected) => expect(message).toBe(expected))
})
