import { expect, test } from 'vitest'
import type { GoodsEditForm } from '@/core/records/office-goods'
import { changesIn, faultInGoods, goodsUnder, newGoods, overNews, storedGoods } from './goods-edit'

const goods = (more: Partial<GoodsEditForm> = {}): GoodsEditForm => ({
  ...newGoods(), img: [{ pic_url: 'a' }], name: '茶', cats: [{ label: '茶', value: 1 }], price: 12, goods_num: 0, ...more,
})

test.each<[Partial<GoodsEditForm>, string | undefined]>([
  [{}, undefined],
  [{ name: ' ' }, '请输入商品名称'],
  [{ price: '' }, '请输入售价'],
  [{ cost_price: '1.234' }, '成本价应为最多两位小数的金额'],
  [{ set_attr: true, price: '', goods_num: '' }, '请设置商品规格'],
  [{ set_attr: true, attr: { attr_groups: [], attr: [] } }, '请先增加规格'],
  [{ min_number: 0 }, '起售数量至少为1'],
  [{ limit_buy_third: false }, undefined],
  [{ confine: true, limit_buy_third: false }, '请输入订单限购数量'],
  [{ set_attr: true, type: 'form-goods', price: '', attr: { attr_groups: [], attr: [] } }, '请输入售价'],
  [{ min_number: 5, confine: true, limit_buy_first: false, confine_count: '9', limit_buy_third: false, limit_buy_order: '3' }, '起售数量不能超过限购数量'],
  [{ min_number: 5, confine: true, limit_buy_third: false, limit_buy_order: '5', limit_buy_value: '3' }, undefined],
  [{ give_integral: '200%', give_balance: '100%' }, undefined],
  [{ give_balance: '200%' }, '余额赠送的比例不能超过100%'],
  [{ goods_coupon: [{ id: 1, name: '券', num: 1e9 }] }, '卡券和优惠券每种赠送1到999张'],
  [{ give_integral: '一成' }, '积分赠送应为数量或百分比，如 10 或 10%'],
])('%j: %s', (typed, fault) => {
  expect(faultInGoods(goods(typed))).toBe(fault)
})

test('only what was edited is sent, of each variant too', () => {
  const attr_list = [{ attr_group_id: 1, attr_id: 2, attr_name: '红' }]
  const row = { id: 5, attr_list, price: '9', stock: 4, no: '', bar_code: '', weight: '' }
  const attr_groups = [{ attr_group_id: 1, attr_group_name: '颜色', attr_list: [{ attr_id: 2, attr_name: '红' }] }]
  const before = goods({ set_attr: true, attr: { attr_groups, attr: [row] } })
  const now = { ...before, name: '新茶', attr: { attr_groups, attr: [{ ...row, price: '10' }] } }
  expect(changesIn(before, before)).toEqual({})
  expect(changesIn(now, before)).toEqual({ name: '新茶', attr: { attr_groups, attr: [{ id: 5, attr_list, price: '10' }] } })
  // A description that was made elsewhere is not empty; one that was emptied here is.
  expect(changesIn(before, { ...before, goods_detail: null })).toEqual({ goods_detail: [] })
})

test('what was sent without an answer is sent again, also where it is as it was', () => {
  const attr_list = [{ attr_group_id: 1, attr_id: 2, attr_name: '红' }]
  const row = { id: 5, attr_list, price: '9', stock: 4, no: '', bar_code: '', weight: '' }
  const loaded = goods({ set_attr: true, attr: { attr_groups: [], attr: [row] } })
  const lost = { ...loaded, name: '错', attr: { attr_groups: [], attr: [{ ...row, price: '1' }] } }
  expect(changesIn(loaded, loaded, lost)).toEqual({ name: '茶', attr: { attr_groups: [], attr: [{ id: 5, attr_list, price: '9' }] } })
})

test('what was typed before a load is sent with the price that was seen then, and without stock that has gone down since', () => {
  const row = { id: 5, attr_list: [], price: '9', stock: 4, no: '', bar_code: '', weight: '' }
  const withRow = (more: object, name = '茶') => goods({ name, set_attr: true, attr: { attr_groups: [], attr: [{ ...row, ...more }] } })
  const [before, now] = [withRow({}), withRow({ price: '8', stock: 3 }, '红茶')]
  const form = overNews(withRow({ price: '10' }), before, now)
  const seen = goodsUnder(form, before, now)
  const rowOf = (price: string) => ({ attr: { attr_groups: [], attr: [{ id: 5, attr_list: [], price }] } })
  expect([changesIn(form, seen), changesIn(seen, form)]).toEqual([rowOf('10'), rowOf('9')])
})

test('reads an item whose back end writes ids as text and 1 for yes, and leaves out what is empty', () => {
  const row = { id: 3, attr_list: [], price: '9.90', stock: 5 }
  const stored = { cats: [{ value: '12', label: '水果' }], attr: { attr_groups: [], attr: [row] } }
  expect(storedGoods(stored as never)).toMatchObject({ cats: [{ value: 12 }], unit: '件', goods_detail: null, attr: { attr: [{ price: '9.90', weight: '' }] } })
  expect(storedGoods({ attr: [], set_attr: 1, limit_buy_first: 0 } as never)).toMatchObject({ attr: null, set_attr: true, limit_buy_first: false })

  // Without its ids, a variant would lose its price and stock as soon as somebody looks at the specifications.
  const attr_groups = [{ attr_group_id: 1, attr_group_name: '颜色', attr_list: [{ attr_id: 2, attr_name: '红' }] }]
  const named = { ...row, attr_list: [{ attr_group_name: '颜色', attr_name: '红' }] }
  expect(storedGoods({ attr: { attr_groups, attr: [named] } } as never).attr!.attr[0]!.attr_list).toMatchObject([{ attr_group_id: 1, attr_id: 2 }])
})
