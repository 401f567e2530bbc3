import { expect, it } from 'vitest'
import type { CheckoutKind } from '@/core/backend/api/checkouts'
import type { CheckoutPreview } from '@/core/records/checkout'
import { SendBy } from '@/core/records/order'
import { checkoutForm, orderObstacle, takeCoupon } from './form'

const line = { id: 1, attrs: [], num: 1, cat_id: 0, goods_attr_id: 5 }
const shop = { mch_id: 2, goods_list: [line], activity_id: 3, mobile: '13800000001', remark: '放门口', code: 'X' }
const kind = (more: Partial<CheckoutKind>) => more as CheckoutKind

it('keeps what this way of buying carries, and no more', () => {
  const { list, mobile } = checkoutForm({ mch_list: [shop, { mch_id: 3, goods_list: [] }], date: '{}' }, kind({ keys: ['date', 'activity_id'] }))
  expect(list).toEqual([expect.objectContaining({ mch_id: 2, goods_list: [line], date: '{}', activity_id: 3, remark: '', user_coupon_id: 0 })])
  expect(list[0]).not.toHaveProperty('code')
  expect(mobile).toBe('')
})

it('begins with the way that goods of this kind go', () => {
  expect([{}, { isPickedUp: true }].map((more) => checkoutForm({ mch_list: [shop] }, kind(more)).send_type)).toEqual([SendBy.express, SendBy.pickup])
})

it.each([
  ['takes over a coupon', 9, [0, 9, 7]],
  ['leaves other coupons alone', 8, [9, 8, 7]],
  ['gives its own back', 0, [9, 0, 7]],
])('a shop %s', (_, id, coupons) => {
  const list = [9, 5, 7].map((user_coupon_id) => ({ user_coupon_id }))
  takeCoupon(list, 1, id)
  expect(list.map(({ user_coupon_id }) => user_coupon_id)).toEqual(coupons)
})

const asks = { status: 1, name: '', value: [{ key: 'text', label: '称呼', is_required: 1 }] }
const preview = (more: object, shop: object = {}) =>
  ({ send_type: 0, address: {}, mch_list: [{ goods_list: [], ...shop }], ...more }) as unknown as CheckoutPreview

it.each<[string | undefined, CheckoutPreview, Partial<CheckoutKind>?]>([
  [undefined, preview({})],
  ['请选择收货地址', preview({ address: null })],
  [undefined, preview({ address: null }), { isWithoutDelivery: true }],
  ['收货地址不在配送范围内', preview({ address_disabled: true })],
  ['请填写提货人', preview({ send_type: 1 })],
  ['请填写称呼', preview({}, { order_form: asks })],
  [undefined, preview({}, { goods_list: [{ form: [] }] })],
  [undefined, preview({}, { order_form: { ...asks, status: '0' } })],
  ['请填写称呼', preview({}, { goods_list: undefined, composition_list: [{ goods_list: [{ form: { id: 1, value: asks.value } }] }] })],
])('says "%s"', (text, shown, more = {}) => {
  const form = { ...checkoutForm({ mch_list: [shop] }, kind(more)), send_type: shown.send_type! }
  expect(orderObstacle(shown, form, kind(more))).toBe(text)
})
