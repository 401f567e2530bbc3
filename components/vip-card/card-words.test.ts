import { expect, test } from 'vitest'
import { cardPicture, cardValidity, daysLeft, daysToGo, rightLines, vipDiscountText } from './card-words'

test('the last day counts in the head and not at the foot; a discount of nothing is free', () => {
  expect([daysLeft(0), daysLeft(-1), daysToGo(0), daysToGo(3)]).toEqual(['累积剩余0天', '已过期', '已过期', '剩余3天到期'])
  expect([vipDiscountText('0'), vipDiscountText('9.50')]).toEqual(['免费', '9.5折'])
})

test.each([
  ['statics/img/app/vip_card/free-shipping.png', 'own'],
  ['statics/img/app/vip_card/other.png', 'statics/img/app/vip_card/other.png'],
  ['https://shop/off.png', 'https://shop/off.png'],
])('%s shows %s', (configured, shown) => {
  expect(cardPicture(configured, { shipping: 'own' })).toBe(shown)
})

const none = { all: false, ignore_goods: [], ignore_cats: [], cats: [], goods: [] }
test.each([
  [{ discount: 0, is_discount: true, is_free_delivery: 1 }, { ...none, all: true, ignore_cats: [1], cats: [2] }, ['自营商品包邮', '自营商品免费(特殊商品除外)', '指定分类免费']],
  [{ discount: 9, is_discount: false, is_free_delivery: 0 }, { ...none, all: true, goods: [1] }, []],
  [{ discount: 9, is_free_delivery: 0 }, { ...none, goods: [1] }, ['指定商品9折']],
] as const)('rights %#', (main, type_info, lines) => {
  expect(rightLines(main, type_info as never)).toEqual(lines)
})

test.each([
  ['', '2026-03-01'],
  [0, '2026-03-01'],
  ['2026-02-01 08:00:00', '2026-03-01'],
  ['2026-04-10 23:59:59', '2026-04-10'],
] as const)('a card bought on 2026-03-01 by a member until "%s" is good from %s', (end, from) => {
  expect(cardValidity(end, 30, new Date(2026, 2, 1, 9).getTime())[0]).toBe(from)
})
