import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive } from 'vue'
import { $tips } from '@/core/base/dialogs'
import type { GoodsSpecification, SkuRow } from '@/core/records/goods'
import { useChoice, type Choice, type ChoiceProps } from './use-choice'

/** Goods with colours 11, 12 and sizes 21, 22; the variants' ids are 1 to 4. */
function shirt(id = 1, stocks = [5, 5, 5, 5]): Partial<GoodsSpecification> {
  const group = (attr_group_id: number, ids: number[]) => ({ attr_group_id, attr_group_name: '', attr_list: ids.map((attr_id) => ({ attr_id, attr_name: '' })) })
  return {
    id,
    goods_num: 20,
    attr_groups: [group(1, [11, 12]), group(2, [21, 22])],
    attr: [[11, 21], [11, 22], [12, 21], [12, 22]].map(([colour, size], at) => ({
      id: at + 1 + (id - 1) * 10,
      goods_id: id,
      stock: stocks[at]!,
      price: '10.00',
      attr_list: [{ attr_group_id: 1, attr_id: colour! }, { attr_group_id: 2, attr_id: size! }],
    })),
  }
}

let props: ChoiceProps
let told: (number | null)[]
let choice: ReturnType<typeof useChoice>

/** A parent that keeps what `check` tells it, as every page does. */
beforeEach(() => {
  props = reactive<ChoiceProps>({ goods: shirt(), value: true, checked: null })
  told = []
  choice = effectScope().run(() =>
    useChoice(props, ({ item }: Choice) => {
      props.checked = item
      told.push(item?.id ?? null)
    }),
  )!
  choice.open()
})

it('reports the highlighted variant, and none when a value is given up or has no variant', () => {
  choice.tapValue(1, 11)
  choice.tapValue(2, 22)
  expect(choice.chosenVariant.value?.id).toBe(2)
  choice.tapValue(2, 22)
  expect(choice.chosenVariant.value).toBeUndefined()
  expect(told).toEqual([null, 2, null])
})

it('says of a full choice that it is not made, and lets it be changed', async () => {
  const goods = shirt()
  props.goods = { ...goods, attr: [goods.attr![0]!, goods.attr![3]!] }
  await nextTick()
  expect(choice.missingText.value).toBe('请先选规格')
  choice.tapValue(1, 11)
  choice.tapValue(2, 22)
  expect([choice.chosenVariant.value, choice.missingText.value, choice.isUnmade.value]).toEqual([undefined, '没有这种规格组合，请重新选择', true])
  choice.tapValue(1, 12)
  expect([choice.chosenVariant.value?.id, choice.isUnmade.value]).toEqual([4, false])
})

it('keeps the values of goods with a form, but where they bar the way to others', async () => {
  props.goods = { ...shirt(), type: 'form-goods' }
  await nextTick()
  choice.tapValue(1, 11)
  choice.tapValue(1, 11)
  choice.tapValue(2, 21)
  expect(choice.chosenVariant.value?.id).toBe(1)
  // Both ways from this variant to the last one lead over a sold-out one.
  props.goods = { ...shirt(1, [5, 0, 0, 5]), type: 'form-goods' }
  await nextTick()
  for (const [group, value] of [[1, 11], [2, 21], [1, 12], [2, 22]] as const) choice.tapValue(group, value)
  expect(choice.chosenVariant.value?.id).toBe(4)
})

it('lowers the quantity to the new variant\'s stock, and never below one', async () => {
  props.goods = shirt(1, [9, 4, 0, 9])
  await nextTick()
  choice.tapValue(1, 11)
  choice.tapValue(2, 21)
  choice.typeNumber('6')
  choice.tapValue(2, 22)
  expect(choice.number.value).toBe(4)
})

it('keeps the choice when the same goods come anew, at their new stock, and forgets it for others', async () => {
  choice.tapValue(1, 12)
  choice.tapValue(2, 21)
  choice.typeNumber('4')
  props.goods = shirt(1, [5, 5, 2, 5])
  await nextTick()
  expect([choice.chosenVariant.value?.id, choice.stock.value, choice.number.value]).toEqual([3, 2, 2])
  props.goods = shirt(2)
  await nextTick()
  expect([choice.chosenVariant.value, choice.isChosen(1, 12), props.checked]).toEqual([undefined, false, null])
})

it('tells whoever is choosing that fewer are left than they want, or that the variant is gone', async () => {
  const told = vi.spyOn($tips, 'showToast')
  choice.tapValue(1, 12)
  choice.tapValue(2, 21)
  choice.typeNumber('4')
  const goods = shirt(1, [5, 5, 2, 5])
  props.goods = goods
  await nextTick()
  const [colours, sizes] = goods.attr_groups!
  // Only one size is left, and it is not the wanted one.
  const attr_groups = [colours!, { ...sizes!, attr_list: sizes!.attr_list.slice(1) }]
  props.goods = { ...goods, attr_groups, attr: goods.attr!.filter(({ id }) => id % 2 === 0) }
  await nextTick()
  expect(told.mock.calls).toEqual([['库存不足'], ['商品规格已更新，请重新选择']])
  expect(props.checked).toBe(null)
})

it('lowers the quantity to what is left for each issue when more of them are chosen', async () => {
  choice.tapValue(1, 11)
  choice.tapValue(2, 21)
  choice.typeNumber('5')
  Object.assign(props, { sign: 'weekly_buy', week_number: 2, goods: shirt() })
  await nextTick()
  expect(choice.number.value).toBe(2)
})

it('shows the variant that the parent hands in, and ignores one of other goods', async () => {
  props.checked = shirt().attr![3] as SkuRow
  await nextTick()
  expect([choice.isChosen(1, 12), choice.isChosen(2, 22), choice.chosenVariant.value?.id]).toEqual([true, true, 4])
  props.checked = { ...shirt(7).attr![0]! }
  await nextTick()
  expect(choice.chosenVariant.value?.id).toBe(4)
})

it('tells the parent on opening what is still highlighted', () => {
  choice.tapValue(1, 11)
  choice.tapValue(2, 21)
  props.checked = null
  choice.open()
  expect(props.checked).toMatchObject({ id: 1 })
})

it('shows members the lowest of their own prices before anything is chosen', async () => {
  const attr = shirt().attr!.map((row, at) => ({ ...row, price_member: `${9 - at}.00` }))
  props.goods = { ...shirt(), attr, price_min: '10.00', level_show: 1 }
  await nextTick()
  expect(choice.price.value).toBe('6.00')
})
