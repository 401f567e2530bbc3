import { expect, test } from 'vitest'
import { OpeningHours, type BusinessHours } from '@/core/records/business-hours'
import { people, signIn } from '../account/users'
import { answers, Refusal, type Session } from '../frame'
import '../mall/shop-applications'
import '../mall/shop-pages'
import './comments'
import './settings'
import './users'

/** The mall's owner, who asks in the place of whoever else is named. */
function mall() {
  const at = { mall: { id: crypto.randomUUID() } } as Session
  const [shopper, owner] = people(at).accounts
  const { token } = answers.get('mch/login')!({ username: '13800000003', password: 'demo1234' }, at) as { token: string }
  const as = (user: typeof owner) => ({ ...at, token: signIn(at, user!) })
  const who = { guest: at, shopper: as(shopper), owner: as(owner), merchant: { ...at, merchantToken: token } }
  const ask = (route: string, data: object = {}, person: keyof typeof who = 'owner') => {
    try {
      return answers.get(route)!(data, who[person]) as any
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return error.message
    }
  }
  return { ask, shopper: shopper! }
}

test('points and money are added once, and never taken below nothing', () => {
  const { ask, shopper } = mall()
  const { integral, balance } = shopper
  const points = { id: '1', type: '0', is_add: '1', num: '40', remark: '', token: 'a' }
  for (const _ of [1, 2]) expect(ask('app_admin/user-recharge', points)).toMatchObject({ integral: integral + 40 })
  const money = { ...points, type: '1', is_add: '0', token: 'b' }
  expect(ask('app_admin/user-recharge', { ...money, num: '500.01' })).toBe('余额不足，不能扣除')
  for (const num of ['0', '-1', '1.234', '']) expect(ask('app_admin/user-recharge', { ...money, num })).toBe('请输入正确的金额')
  expect(ask('app_admin/user-recharge', { ...money, num: '500' })).toMatchObject({ balance: '0.00' })
  expect([shopper.integral, shopper.balance]).toEqual([integral + 40, balance - 500_00])
  expect(ask('app_admin/user-recharge', { ...points, token: 'c' }, 'shopper')).toBe('只有商城管理员可以使用后台')
})

test('a member level holds as the owner has chosen it, also a lower one than was reached', () => {
  const { ask } = mall()
  for (const level of ['3', '0']) expect(ask('app_admin/user-edit', { id: '1', level })).toMatchObject({ member_level: Number(level) })
  expect(ask('user/user_info', {}, 'shopper').identity).toMatchObject({ member_level: 0 })
})

test.each(['', '-1', '2.5', '1001'])('no shop opens at a rate of "%s"', (transfer_rate) => {
  const { ask } = mall()
  expect(ask('app_admin/review-agree', { type: 'mch', id: '13', transfer_rate })).toBe('手续费率应为0~1000的整数')
  expect(ask('app_admin/review-agree', { type: 'mch', id: '13', transfer_rate: '0' })).toBeUndefined()
  expect(ask('app_admin/review-agree', { type: 'mch', id: '13', transfer_rate: '6' })).toBe('这份申请已经处理过')
})

test('a hidden review is gone for shoppers, and one on top comes first', () => {
  const { ask } = mall()
  const shown = () => (ask('goods/comments', { goods_id: '101' }, 'guest').list as { id: number }[]).map(({ id }) => id)
  const [first, second, third] = shown()
  ask('app_admin/comment-show', { id: String(first), is_show: '0' })
  ask('app_admin/comment-top', { id: String(third), is_top: '1' })
  expect(shown().slice(0, 2)).toEqual([third, second])
})

test('the owner answers what buyers say of a merchant\'s goods', () => {
  const { ask } = mall()
  const said = () => ask('goods/comments', { goods_id: '102' }, 'guest').list[0]
  const { id } = said()
  expect(ask('app_admin/comment-reply', { id: String(id), reply_content: '谢谢' })).toBeUndefined()
  expect(said().reply_content).toBe('谢谢')
})

test('a merchant changes the own shop alone, and shoppers are told nothing of what is behind it', () => {
  const { ask } = mall()
  const { form } = ask('mch/config', {}, 'merchant')
  const save = (changes: object) => ask('mch/config-save', { form: JSON.stringify({ ...form, ...changes }), mch_id: '2' }, 'merchant')
  for (const username of ['mumu', 'zheng']) expect(save({ username })).toBe('这个账号已经有人使用')
  expect(save({ open_type: OpeningHours.own } satisfies Partial<BusinessHours>)).toBe('请选择营业日期')
  for (const odd of [{ week_list: 5 }, { time_list: [5] }, { auto_open_time: 5 }]) expect(save(odd)).toBe('营业时间有误')
  expect(save({ name: '南坡', is_open: 2 })).toBeUndefined()
  const status = ask('index/status', { mch_id_list: '[1,2]' }, 'guest') as { name: string; is_open: number }[]
  expect(status.map(({ name, is_open }) => [name, is_open])).toEqual([['拾光小集', 1], ['南坡', 2], ['木木手作', 1]])
  expect(ask('mch/diy-index', { mch_id: '1' }, 'guest').mch).not.toHaveProperty('inner')
})
