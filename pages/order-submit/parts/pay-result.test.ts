import { expect, it } from 'vitest'
import { lotteryText, orderPage, orderPageOf } from './result-links'
import { conditionOf, outcomeOf } from './share-words'

it.each([
  [undefined, '/pages/order/index/index?status=0', false],
  ['/plugins/community/order/order', '/plugins/community/order/order?is_user=1', true],
  ['%2Fplugins%2Fcommunity%2Forder%2Forder', '/plugins/community/order/order?is_user=1', true],
  ['/plugins/book/order/order?x=1', '/plugins/book/order/order?x=1', false],
  ['https://elsewhere.example/', '/pages/order/index/index?status=0', false],
])('leads from %s to %s', (asked, url, isCommunity) => {
  expect(orderPageOf(asked)).toEqual({ url, isCommunity })
})

it('prefers the order page of the reply, if it is one', () => {
  expect(orderPage('/pages/a', '/plugins/b')).toBe('/plugins/b')
  expect(orderPage('/pages/a', 'javascript:alert(1)')).toBe('/pages/a')
})

it('tells of a lottery chance', () => {
  expect(lotteryText({ give_type: 'pond', send_num: 3 })).toBe('恭喜你获得3次九宫格抽奖')
  expect(lotteryText({ give_type: 'other', send_num: 3 })).toBe('恭喜你获得3次抽奖')
})

it.each([
  ['buy_goods' as const, { share_goods_status: 2, share_condition: 5 }, '您已购买指定商品', '已自动成为合伙人'],
  ['buy_goods' as const, { share_goods_status: 1 }, '', '您可申请成为合伙人'],
  ['one_consume' as const, { auto_share_val: 99, is_condition: 0 }, '您单次消费满', '您可申请成为合伙人'],
])('invites after %s with %o', (condition, settings, text, outcome) => {
  expect(conditionOf(condition, settings).text).toBe(text)
  expect(outcomeOf(settings, { words: { share_name: { name: '', default: '合伙人' } } })).toBe(outcome)
})
