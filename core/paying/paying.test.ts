// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $request } from '@/core/backend/request'
import { siteInfo } from '@/core/base/site'
import { $jwx } from '@/core/device/wechat'
import { pages, type OpenPage } from '@/core/screens/stack'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { payments } from './payment'
import { startPaying } from './paying'

vi.mock('@/core/backend/request', () => ({ $request: vi.fn() }))
vi.mock('@/core/device/wechat', () => ({ $jwx: { chooseWXPay: vi.fn() } }))

/** The back end's side: what was paid, and which calls came, in order. */
let mall: { is_pay: number; attempts: number; calls: string[] }
let outcome: string
let page: OpenPage

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  siteInfo.platform = 'wechat'
  vi.spyOn($user, 'isLogin').mockReturnValue(true)
  mall = { is_pay: 0, attempts: 0, calls: [] }
  vi.mocked($request).mockImplementation(async ({ url }) => {
    const name = url.split('/').pop()!
    mall.calls.push(name)
    const state = { is_pay: mall.is_pay, is_cancelled: 0 }
    if (name === 'pay') return { code: 0, msg: '', data: { is_pay: 0, wechat: { packAge: `attempt ${mall.attempts}` } } } as any
    if (name === 'status') return { code: 0, msg: '', data: state }
    const list = ['online_pay', 'balance'].map((key) => ({ key, checked: key === 'online_pay' }))
    return { code: 0, msg: '', data: { ...state, trade_no: String(++mall.attempts), amount: '1.00', list } }
  })
  page = { route: '/pages/cats/cats', query: {}, hooks: { show: new Set(), leave: new Set() } } as unknown as OpenPage
  outcome = 'waiting'
  pages.push(page)
  startPaying(7, page).then(
    () => (outcome = 'paid'),
    () => (outcome = 'not paid'),
  )
  await settled()
  sheet().confirm()
  await settled()
})
afterEach(() => {
  payments.clear()
  pages.pop()
  vi.useRealTimers()
})

const settled = () => vi.advanceTimersByTimeAsync(0)
const sheet = () => payments.get(page)!
const openings = () => vi.mocked($jwx.chooseWXPay).mock.calls.map(([options]) => options!)

it('believes the mall and not WeChat that it was paid, however late the mall knows', async () => {
  openings()[0].success!({})
  await vi.advanceTimersByTimeAsync(20_000)
  expect(outcome).toBe('waiting')
  mall.is_pay = 1
  await vi.advanceTimersByTimeAsync(10_000)
  expect(outcome).toBe('paid')
  expect(mall.calls.filter((name) => name !== 'status')).toEqual(['open', 'pay'])
})

it('finds a payment of which WeChat tells nothing', async () => {
  mall.is_pay = 1
  await vi.advanceTimersByTimeAsync(3000)
  expect(outcome).toBe('paid')
})

it.each([
  ['given up', 0, 'waiting', ['open', 'pay', 'open']],
  ['told as failed and paid all the same', 1, 'paid', ['open', 'pay', 'open']],
])('asks anew after a payment that was %s', async (_, is_pay, expected, calls) => {
  mall.is_pay = is_pay
  openings()[0].fail!({})
  await settled()
  expect(outcome).toBe(expected)
  expect(mall.calls).toEqual(calls)
})

it('finds out about a payment that was answered with success alone', async () => {
  const answer = vi.mocked($request).getMockImplementation()!
  vi.mocked($request).mockImplementation(async (call) => {
    const reply = await answer(call)
    if (!call.url.endsWith('/pay')) return reply
    mall.is_pay = 1
    return { ...reply, data: null }
  })
  await sheet().payOtherwise()
  sheet().confirm()
  await settled()
  expect(outcome).toBe('paid')
})

it.each([
  ['whoever is asked to sign in has paid nothing', '请先登录', 'choosing'],
  ['a lost answer leaves a doubt', { code: 400 }, 'unknown'],
])('%s', async (_, reason, stage) => {
  await sheet().payOtherwise()
  useUser().showLoginModal = stage === 'choosing'
  vi.mocked($request).mockRejectedValue(reason)
  sheet().confirm()
  await settled()
  expect([sheet().state.stage, outcome]).toEqual([stage, 'waiting'])
})

it('shows where to pay when the password alone does not', async () => {
  await sheet().payOtherwise()
  sheet().choosePayType(1)
  sheet().confirm()
  sheet().typePassword('123456')
  await settled()
  expect(sheet().state).toMatchObject({ stage: 'wechat', passwordStep: undefined })
})

it('finds a payment of which the mall hears later than the shopper is back from the outside page', async () => {
  await sheet().payOtherwise()
  vi.stubGlobal('open', () => null)
  vi.mocked($request).mockResolvedValueOnce({ code: 0, msg: '', data: { is_pay: 0, url: 'https://till.example/' } })
  sheet().confirm()
  await settled()
  document.dispatchEvent(new Event('visibilitychange'))
  await settled()
  expect(outcome).toBe('waiting')
  mall.is_pay = 1
  await vi.advanceTimersByTimeAsync(3000)
  expect(outcome).toBe('paid')
})

it('opens the same payment again, and a new one only once the old one is void', async () => {
  sheet().payInWechat()
  expect(openings().map(({ packAge }) => packAge)).toEqual(['attempt 1', 'attempt 1'])
  expect(openings().map(({ isWanted }) => isWanted!())).toEqual([false, true])
  await sheet().payOtherwise()
  // An impatient finger pays once.
  for (let tap = 0; tap < 2; tap++) sheet().confirm()
  await settled()
  expect(mall.calls).toEqual(['open', 'pay', 'open', 'pay'])
  expect(openings()[2].packAge).toBe('attempt 2')
  // Late answers to attempts that are void by now change nothing.
  openings()[0].fail!({})
  openings()[1].success!({})
  await settled()
  expect(sheet().state).toMatchObject({ wechat: { packAge: 'attempt 2' }, isConfirming: false })
  expect(mall.calls).toHaveLength(4)
})

it.each([
  [0, 'not paid'],
  [1, 'paid'],
])('asks what became of it before the sheet closes: is_pay %i', async (is_pay, expected) => {
  mall.is_pay = is_pay
  await sheet().cancel()
  expect(outcome).toBe(expected)
  expect(mall.calls).toEqual(['open', 'pay', 'open'])
})

it('stays open while the mall cannot be asked', async () => {
  vi.mocked($request).mockRejectedValue({ code: 400 })
  openings()[0].fail!({})
  await settled()
  await sheet().cancel()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(outcome).toBe('waiting')
  expect(sheet().state.stage).toBe('wechat')
})
