import { expect, test } from 'vitest'
import type { FissionReward } from '@/core/records/fission'
import { bigWords, slotWords, stageWords } from './cell-words'

const reward = (more: Partial<FissionReward>): FissionReward => ({ type: 1, is_exchange: 1, people_number: 6, real_reward: '8.00', ...more })
const coupon = { id: 1, name: '红包券', type: 2, sub_price: 10, appoint_type: 3 }

test.each([
  ['locked', reward({ is_exchange: -2 }), '6人解锁', { lock: '' }],
  ['reached', reward({ is_exchange: -1, status: 'cash' }), '可解锁', {}],
  ['money', reward({ status: 'balance' }), '已领取', { amount: '8.00元', note: '商城余额' }],
  ['a coupon', reward({ status: 'coupon', coupon }), '已领取', { amount: '￥10', note: '红包券' }],
])('a stage above the wall: %s', (_, given, last, more) => {
  expect(stageWords(given)).toEqual({ last, ...more })
})

test.each([
  ['a locked stage', reward({ is_exchange: -2 }), true, { lock: '分享6人解锁', last: '我的红包' }],
  ['a stage that was reached', reward({ is_exchange: -1 }), true, { note: '已达到解锁条件', last: '点我领取' }],
  ['a claimed stage', reward({ status: 'cash' }), true, { amount: '8.00元', note: '现金红包', last: '已领取' }],
  ['the own packet, closed', reward({ type: 0, is_exchange: -1 }), false, { last: '点我领取' }],
  ['the own packet', reward({ type: 0, status: 'balance' }), true, { face: 'me', amount: '8.00元', last: '已领取' }],
  ['an own coupon on the simple wall', reward({ type: 0, status: 'coupon', coupon }), false, { face: 'me', note: '满减券', last: '已领取' }],
])('a big packet: %s', (_, given, isStaged, words) => {
  expect(bigWords(given, isStaged, 'me')).toEqual(words)
})

test('a place tells what the friend got, once there is one', () => {
  const reward = { nickname: '甲', avatar: 'a', real_reward: '1.20', status: 'balance' as const }
  expect(slotWords({ index: 0, is_exchange: -2, level: 'small' }).last).toBe('发送好友')
  expect(slotWords({ index: 0, is_exchange: 1, level: 'small', reward })).toEqual({ face: 'a', note: '甲', last: '领到1.20元' })
  expect(slotWords({ index: 0, is_exchange: 1, level: 'small', reward: { ...reward, status: 'coupon', coupon: { type: 1 } } }).last).toBe('领到打折券')
})
