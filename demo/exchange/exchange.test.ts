import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import type { ExchangeReward, GiftCard, RedeemedCode } from '@/core/records/exchange'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import { ordersOf } from '../orders/orders'
import './exchange-pages'

let sessions: Session[]
const ask = <Reply>(userId: number, url: string, data: object) => answers.get(routeText(url))!(data, sessions[userId]!) as Reply

beforeEach(() => {
  const mall = { id: 'test' }
  sessions = [0, 1, 2].map(() => ({ mall, token: '' }) as Session)
  for (const id of [1, 2]) sessions[id]!.token = signIn(sessions[id]!, people(sessions[id]!).accounts.find((one) => one.id === id)!)
})
const log = (userId: number) => ask<{ list: RedeemedCode[] }>(userId, $api.exchange.log, {}).list

test('a code works once, however it is typed, and its goods are claimed once', () => {
  for (const wrong of [{ code: 'NOSUCHCODE' }, {}]) expect(() => ask(1, $api.exchange.redeem, wrong)).toThrow('兑换码不存在')
  const { integral } = people(sessions[1]!).accounts[0]!
  const { code } = ask<{ code: string }>(1, $api.exchange.redeem, { code: ' teatime-88888 ' })
  expect(() => ask(2, $api.exchange.redeem, { code })).toThrow('已经使用过')
  expect(people(sessions[1]!).accounts[0]!.integral).toBe(integral + 100)
  expect(log(1)[0]).toMatchObject({ status: 2, last_num: 2 })

  const [first] = ask<{ list: ExchangeReward[] }>(1, $api.exchange.rewards, { code }).list
  const { id, attr_id, token } = first!.goods!
  const shop = { mch_id: 0, goods_list: [{ id, goods_attr_id: attr_id, num: 1, cat_id: 0 }], goods_form: {}, code, token }
  const claim = (token: string) => ask(1, $api.exchange.exchange_submit, { form_data: JSON.stringify({ list: [shop], send_type: 0, address_id: 1 }), total_price: '0.00', token })
  claim('one')
  expect(() => claim('two')).toThrow('兑换码无效或已使用')
  expect(log(1)[0]).toMatchObject({ status: 2, last_num: 1 })
  expect(ordersOf(1, sessions[1]!)[0]).toMatchObject({ sign: 'exchange', exchange_code: { code } })
})

test('whoever gave a card away reads who has it, and can no longer redeem it', () => {
  const { token, code } = ask<GiftCard>(1, $api.exchange.card, { id: 1 })
  ask(2, $api.exchange.receive, { token })
  const { card_id } = ask<{ card_id: number }>(2, $api.exchange.given, { token })
  expect(() => ask(1, $api.exchange.redeem, { code })).toThrow('兑换码不存在')
  expect(ask(1, $api.exchange.card, { id: 1 })).toMatchObject({ code: '', token: '', receive_user_name: '掌柜' })
  ask(2, $api.exchange.redeem, { code: ask<GiftCard>(2, $api.exchange.card, { id: card_id }).code })
  expect(log(2)).toHaveLength(1)
})
