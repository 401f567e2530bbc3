import { expect, it } from 'vitest'
import type { UserAddress } from '@/core/records/address'
import type { CheckoutEntry, CheckoutForm } from '@/core/records/checkout'
import { SendBy } from '@/core/records/order'
import { addressesOf } from '../account/addresses'
import { giveCoupon } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { people, signIn } from '../account/users'
import type { Session } from '../frame'
import { findVariant } from '../goods/goods'
import { billOf, sumCurrencies, type Sale } from './bill'
import { putIntoCart } from './cart'
import { freight } from './delivery'

type Bought = [row: number, num: number]

/**
 * A mall of its own, in which the first shopper holds all coupons, numbered as they are offered; coupon 11 is like the first of
 * them and used, and 12 is somebody else's.
 */
function mall() {
  const session = { mall: { id: 'bill' } } as Session
  const user = people(session).accounts[0]!
  session.token = signIn(session, user)
  for (const coupon of coupons) giveCoupon(user.id, coupon, session)
  giveCoupon(user.id, coupons[0]!, session).is_use = true
  giveCoupon(2, coupons[0]!, session)
  const shop = (lines: Bought[], choices: Partial<CheckoutEntry> = {}): CheckoutEntry => ({
    mch_id: findVariant(Math.floor(lines[0]![0] / 1000), lines[0]![0], session).item.mch_id,
    goods_list: lines.map(([row, num]) => ({ id: Math.floor(row / 1000), num, cat_id: 0, goods_attr_id: row })),
    user_coupon_id: 0, store_id: 0, remark: '', order_form: [], goods_form: {},
    ...choices,
  })
  const bill = (list: CheckoutEntry[], choices: Partial<CheckoutForm> = {}, sale: Sale = { takesPoints: true }) =>
    billOf({ list, send_type: SendBy.express, address_id: 0, name: '', mobile: '', use_integral: 0, ...choices }, sale, user, session)
  return { shop, bill, user, session }
}

// 101000 costs 39.90, 203000 59.90 and 53.91 for members, 602000 169.00 and is part of "满200减20".
it.each<[string, Bought[], Partial<CheckoutEntry>, Partial<CheckoutForm>, number]>([
  ['asks for freight below the limit', [[101000, 1]], {}, {}, 47_90],
  ['brings larger orders for nothing', [[101000, 2]], {}, {}, 79_80],
  ['takes member prices', [[203000, 2]], {}, {}, 107_82],
  ['takes the best step of a full reduction', [[602000, 3]], {}, {}, 447_00],
  ['takes an amount off', [[101000, 2]], { user_coupon_id: 1 }, {}, 69_80],
  ['takes a rate off, up to its limit', [[602000, 3]], { user_coupon_id: 3 }, {}, 397_00],
  ['leaves out a coupon below its threshold', [[101000, 1]], { user_coupon_id: 1 }, {}, 47_90],
  ['leaves out a coupon that has expired', [[602000, 3]], { user_coupon_id: 8 }, {}, 447_00],
  ['leaves out a coupon that was used', [[101000, 2]], { user_coupon_id: 11 }, {}, 79_80],
  ['leaves out a coupon of somebody else', [[101000, 2]], { user_coupon_id: 12 }, {}, 79_80],
  ['pays at most a tenth with points', [[101000, 2]], {}, { use_integral: 1 }, 71_82],
  ['delivers within the city', [[101000, 1]], {}, { send_type: SendBy.city }, 44_90],
])('%s', (_, lines, entry, form, total) => {
  const { shop, bill } = mall()
  expect(bill([shop(lines, entry)], form).total).toBe(total)
})

it('asks far provinces for freight whatever they order', () => {
  expect(freight(0, 500_00, { address: '新疆乌鲁木齐市天山区' } as UserAddress)).toBe(15_00)
})

it('keeps the default address where riders don\'t reach it, and says so', () => {
  const { shop, bill, user, session } = mall()
  const addresses = addressesOf(session, user)
  for (const one of addresses) one.is_default = one.address.startsWith('上海') ? '1' : '0'
  const { address, isOutside } = bill([shop([[101000, 1]])], { send_type: SendBy.city })
  expect([address!.is_default, isOutside]).toEqual(['1', true])
})

it('lets a coupon serve the shop for whose goods it is, and tells the other', () => {
  const { shop, bill } = mall()
  const { shops } = bill([shop([[102000, 2]], { user_coupon_id: 1 }), shop([[101000, 2]], { user_coupon_id: 1 })])
  expect(shops.map(({ couponCut, couponMsg }) => [couponCut, Boolean(couponMsg)])).toEqual([[0, true], [10_00, false]])
})

it.each<[string, Bought[][]]>([
  ['库存不足', [[[502000, 99999]]]],
  // Each line alone would be in stock.
  ['库存不足', [[[102002, 5], [102002, 5]]]],
  ['起售', [[[104000, 1]]]],
  ['限购', [[[108000, 3]]]],
  ['请选择数量', [[[101000, 0.5]]]],
  ['请分开下单', [[[106000, 1]], [[305000, 1]]]],
  // With its shop twice in the address, a bargain, a code or a place in a group could be had twice.
  ['请合并下单', [[[101000, 1]], [[102000, 1]], [[101000, 1]]]],
])('refuses with "%s"', (text, shops) => {
  const { shop, bill } = mall()
  expect(() => bill(shops.map((lines) => shop(lines)))).toThrow(text)
})

it('hands out what is owed, whether it is on sale or not and however many each may buy', () => {
  const { shop, bill, session } = mall()
  findVariant(108, 108000, session).item.is_finish_sell = true
  expect(() => bill([shop([[108000, 3]])])).toThrow('已下架')
  expect(bill([shop([[108000, 3]])], {}, { price: () => 0, freight: () => 0, isOwed: true }).total).toBe(0)
})

it('prices an activity by its own record, in other currencies too', () => {
  const { shop, bill } = mall()
  const sale: Sale = { price: ({ num }) => num * 5_00, currencies: ({ num }) => ({ 积分: num * 200 }), freight: (usual) => usual * 3 }
  const { shops, total, points } = bill([shop([[101000, 1], [203000, 2]])], { use_integral: 1 }, sale)
  expect([total, points, sumCurrencies(shops[0]!.lines)]).toEqual([15_00 + 3 * 8_00, 0, { 积分: 600 }])
})

it('sells a line of the cart once', () => {
  const { shop, bill, user, session } = mall()
  const { id } = putIntoCart(user.id, 101, 101000, 1, session)
  const entry = shop([[101000, 1]])
  entry.goods_list[0]!.cart_id = id
  expect(bill([entry]).total).toBe(47_90)
  entry.goods_list[0]!.cart_id = id + 1
  expect(() => bill([entry])).toThrow('可能已经下单')
})
