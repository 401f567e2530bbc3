import { expect, test } from 'vitest'
import { priceRows } from './price-rows'

test('the price of goods is told by specification, days and quantity', () => {
  const query = {
    stock: '2',
    date: '{"data":[{"2026-12-31":"99.00"},{"2027-01-01":"0.00"}]}',
    mch_list: '[{"mch_id":0,"goods_list":[{"id":1,"attrs":[{"attr_group_id":5,"attr_id":51}]}]}]',
    attr_groups: '[{"attr_group_id":5,"attr_group_name":"颜色","attr_list":[{"attr_id":50,"attr_name":"红"},{"attr_id":51,"attr_name":"蓝"}]}]',
  }
  expect(priceRows(query)).toEqual([
    [{ label: '颜色', value: '蓝' }],
    [{ label: '预约时间', value: '' }, { label: '2026-12-31', value: '￥99.00' }, { label: '2027-01-01', value: '￥0.00' }],
    [{ label: '数量', value: '2' }],
  ])
  expect(priceRows({ stock: '1', date: '{"data":[]}', mch_list: 'no list' })).toEqual([[{ label: '数量', value: '1' }]])
})
