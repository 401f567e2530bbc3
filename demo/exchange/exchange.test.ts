/*
 * Plays two shoppers against the same mall to check that a code pays out once and that a gift
 * changes hands completely. Importing the exchange pages registers the handlers that `ask` calls.
 * Both phones are made anew before each test, and the tests rely on the seeded cards, such as card
 * 1 with its typed code.
 */
import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { RedeemStatus } from '@/core/records/exchange'
import { SendBy } from '@/core/records/order'
import { ordersOf } from '../orders/orders'
import { phoneOf, type Phone } from '../phone-of'
import './exchange-pages'

let one: Phone
let other: Phone
beforeEach(() => {
  one = phoneOf({ mall: { id: 'test' } }, 1)
  // The second phone joins the first one's session, so both see the same cards.
  other = phoneOf(one.session, 2)
})
const log = ({ ask }: Phone) => ask($api.exchange.log).list

test('a code works once, however it is typed, and its goods are claimed once', () => {
  for (const wrong of [{ code: 'NOSUCHCODE' }, {}]) expect(() => one.ask($api.exchange.redeem, wrong)).toThrow('兑换码不存在')
  const { integral } = one.user
  const { code } = one.ask($api.exchange.redeem, { code: ' teatime-88888 ' })!
  expect(() => other.ask($api.exchange.redeem, { code })).toThrow('已经使用过')
  expect(one.user.integral).toBe(integral + 100)
  expect(log(one)[0]).toMatchObject({ status: RedeemStatus.open, last_num: 2 })

  const [first] = one.ask($api.exchange.rewards, { code }).list
  const { id, attr_id, token } = first!.goods!
  const shop = { mch_id: 0, goods_list: [{ id, goods_attr_id: attr_id, num: 1, cat_id: 0 }], goods_form: {}, code, token }
  // The parameter is the submission's token and hides the reward's token, which `shop` already
  // holds. Two different submissions thus claim the same reward, and the second is refused.
  const claim = (token: string) => one.ask(checkoutKinds.exchange.submit, { form_data: { list: [shop], send_type: SendBy.express, address_id: 1 }, total_price: '0.00', token })
  claim('one')
  expect(() => claim('two')).toThrow('兑换码无效或已使用')
  expect(log(one)[0]).toMatchObject({ status: RedeemStatus.open, last_num: 1 })
  expect(ordersOf(1, one.session)[0]).toMatchObject({ sign: 'exchange', exchange_code: { code } })
})

test('whoever gave a card away reads who has it, and can no longer redeem it', () => {
  const { token, code } = one.ask($api.exchange.card, { id: 1 })
  other.ask($api.exchange.receive, { token })
  const { card_id } = other.ask($api.exchange.given, { token })
  expect(() => one.ask($api.exchange.redeem, { code })).toThrow('兑换码不存在')
  expect(one.ask($api.exchange.card, { id: 1 })).toMatchObject({ code: '', token: '', receive_user_name: '掌柜' })
  // Redeeming works with the code read after the transfer, since receiving the card replaced the
  // one the giver knew.
  other.ask($api.exchange.redeem, { code: other.ask($api.exchange.card, { id: card_id }).code })
  expect(log(other)).toHaveLength(1)
})
