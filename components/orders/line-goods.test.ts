import { expect, test } from 'vitest'
import { lineGoods } from './line-goods'

const listed = { goodsWarehouse: { name: '茶', cover_pic: 'now.jpg' } }

test.each([
  ['the variant', { goods_attr: { name: '茶 红', pic_url: 'red.jpg' }, name: '茶（旧）', pic_url: 'then.jpg' }, ['茶 红', 'red.jpg']],
  ['the item as it was then', { goods_attr: {}, name: '茶（旧）', pic_url: 'then.jpg' }, ['茶（旧）', 'then.jpg']],
  ['the item as it is listed', undefined, ['茶', 'now.jpg']],
])('a line of an order shows %s', (_, goods_info, shown) => {
  const { name, picture } = lineGoods({ goods_info, goods: listed })
  expect([name, picture]).toEqual(shown)
})

test('a line shows its variant, also where only its goods tell it', () => {
  const attr_list = [{ attr_group_name: '颜色', attr_name: '红' }]
  expect(lineGoods({ attr_list: [], goods_info: { attr_list } }).attrs).toEqual(attr_list)
})
