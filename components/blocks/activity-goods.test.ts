import { expect, test } from 'vitest'
import { activityOf } from '@/core/activities'
import type { GoodsListItem } from '@/core/records/goods'
import { activityCard, activityTag, pairWidth } from './activity-goods'

const item = (more: Partial<GoodsListItem> = {}): GoodsListItem => ({ id: 1, cover_pic: '', ...more })

test.each([
  ['miaosha', -1, {}, '秒杀', true],
  ['miaosha', 2, {}, '秒杀', false],
  ['miaosha', 1, {}, undefined, undefined],
  ['pintuan', 2, { people_num: 3 }, '3人团', false],
  ['pintuan', 2, {}, undefined, undefined],
  ['composition', -1, { tag: '固定' }, '套餐组合', true],
  ['composition', 3, { tag: '固定' }, '固定', true],
  ['weekly-buy', 1, { type_name: '每周一期' }, '每周一期', true],
  ['mch-goods', 2, {}, undefined, undefined],
])('%s in list style %d with %j is tagged %s', (sign, listStyle, more, text, isFilled) => {
  const tag = activityTag(item(more), sign, listStyle)
  expect([tag?.text, tag?.isFilled]).toEqual([text, isFilled])
})

test('a flash sale counts down everywhere but in rows, a pre-sale until its deposits end', () => {
  const sale = item({ start_time: 'a', end_time: 'b', start_prepayment_at: 'c', end_prepayment_at: 'd' })
  const period = (sign: string, isRow: boolean) => activityOf(sign)?.block?.period?.(sale, isRow)
  expect(period('flash-sale', true)).toBeUndefined()
  expect(period('flash-sale', false)).toEqual({ start: 'a', end: 'b' })
  expect(period('advance', true)).toEqual({ start: 'c', end: 'd' })
})

test('pre-sale goods are read from the record inside; one that is missing breaks nothing', () => {
  const goods = { price: '59.00', is_level: 1, goods_stock: 0, goodsWarehouse: { name: '樱桃', original_price: '80.00' } }
  expect(activityCard(item({ level_price: 50, goods }), 'advance')).toMatchObject({
    name: '樱桃', price: '￥59.00', originalPrice: '80.00', memberPrice: 50, isSoldOut: true,
  })
  expect(activityCard(item(), 'advance')).toMatchObject({ isSoldOut: false })
})

test.each([
  [{ price_content: '￥8.00起', price: '8.00' }, '￥8.00起'],
  [{ price: '8.00' }, '￥8.00'],
  [{ price: '0.00' }, '免费'],
  [{}, undefined],
  [{ price: '8.00', is_negotiable: 1 }, undefined],
])('the price of %j reads %s', (more, price) => expect(activityCard(item(more), '').price).toBe(price))

test('a price on request has neither a member price nor a crossed-out one', () => {
  const card = activityCard(item({ is_negotiable: 1, is_level: 1, level_price: 5, original_price: 9 }), '')
  expect(card).toMatchObject({ memberPrice: undefined, originalPrice: undefined })
})

test('the width of half a line', () => {
  expect([pairWidth(24, 1), pairWidth('24', 2), pairWidth(undefined, 1)]).toEqual([343, 341, 367])
})
