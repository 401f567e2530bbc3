import { afterEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { cancelOrder, ordersOf } from '../orders/orders'
import { claimPrize } from '../orders/ways'
import { phoneOf } from '../phone-of'
import './fission'

const { activity, unite } = $api.fission
const later = (days: number) => void vi.setSystemTime(Date.now() + days * 86400_000)
afterEach(() => void vi.useRealTimers())

test('a packet opens once, each friend counts once, and nobody is a friend of their own', () => {
  const mall = { mall: { id: 'wall' } }
  const host = phoneOf(mall, 1)
  const friend = phoneOf(mall, 2)
  const open = { activity_id: 1, is_open: 1 as const, invite_user_id: 1 }
  const { balance } = host.user

  expect(host.ask(activity, open, false).activity_log_id).toBe(0)
  const first_rewards = host.ask(activity, open).first_rewards!
  expect(host.ask(activity, open).first_rewards).toEqual(first_rewards)
  expect(host.user.balance - balance).toBe(Math.round(Number(first_rewards.real_reward) * 100))

  friend.ask(activity, { activity_id: 1, invite_user_id: 1 })
  friend.ask(activity, open)
  friend.ask(activity, open)
  const wall = host.ask(activity, { activity_id: 1 })
  expect(wall.child_user).toHaveLength(1)

  const stage = { activity_log_id: wall.activity_log_id, reward_id: 11 }
  expect(() => host.ask(unite, stage)).toThrow('还差1位好友')
  phoneOf(mall, 3).ask(activity, open)
  const { integral } = host.user
  expect(host.ask(unite, stage)).toEqual(host.ask(unite, stage))
  expect(host.user.integral).toBe(integral + 20)
  expect(() => friend.ask(unite, stage)).toThrow()
})

test('an item that was won is sent to its winner alone, and in time', () => {
  const mall = { mall: { id: 'prize' } }
  claimPrize('fission', 1, 8, 802000, mall, Date.now())
  const goods_list = [{ id: 802, num: 1, cat_id: 0, goods_attr_id: 802000 }]
  const { preview, submit } = checkoutKinds.fission
  const goods_form = { 1: [{ key: 'text', label: '收礼人', value: '小满' }] }
  const formOf = (reward_log_id: number) => ({ list: [{ mch_id: 0, goods_list, goods_form, reward_log_id }], address_id: 1 })
  const claim = (userId: number, reward_log_id: number) => () => phoneOf(mall, userId).ask(preview, { form_data: formOf(reward_log_id) })
  expect(claim(1, 1)().total_price).toBe('0.00')
  expect(claim(2, 1)).toThrow('奖励不存在')
  expect(claim(1, 8)).toThrow('奖励不存在')

  // Where the shop cancels after the last day, there is another week.
  vi.useFakeTimers({ toFake: ['Date'] })
  const winner = phoneOf(mall, 1)
  winner.ask(submit, { form_data: formOf(1), total_price: '0.00' })
  const won = () => winner.ask($api.fission.log, { page: 1 }).list.find(({ reward_log_id }) => reward_log_id === 1)!.type
  later(5)
  cancelOrder(ordersOf(1, mall)[0]!, mall, true)
  later(6)
  expect([won(), claim(1, 1)().total_price]).toEqual([0, '0.00'])
  later(2)
  expect(won()).toBe(2)
})
