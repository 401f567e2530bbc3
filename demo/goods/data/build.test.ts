import { expect, it } from 'vitest'
import { goods } from './build'
import { exampleGoods, items } from './goods'

it('makes a variant of every combination, and the price range and stock from them', () => {
  const item = goods({
    id: 7, cats: [51], name: '', subtitle: '', price: 10, sales: 0, of: '👕', story: [''], member_rate: 90,
    colours: { 红: {}, 蓝: { hue: 90 } }, choices: { 尺码: { S: 0, XL: 2.5 } }, stock: (colour, size) => (colour === '红' && size === 'XL' ? 4 : 0),
  })
  expect(item.attr.map((row) => [row.attr_list.map((value) => value.attr_name).join(), row.price, row.stock])).toEqual([
    ['红,S', '10.00', 0], ['红,XL', '12.50', 4], ['蓝,S', '10.00', 0], ['蓝,XL', '12.50', 0],
  ])
  expect(item).toMatchObject({ price_min: '10.00', price_max: '12.50', price_member_min: '9.00', price_member_max: '11.25', goods_num: 4 })
  expect(new Set(item.attr_groups[0]!.attr_list.map((value) => value.pic_url)).size).toBe(2)
})

it('has an item for every state, each id once', () => {
  const ids = items.map((item) => item.id)
  expect(new Set(ids).size).toBe(ids.length)
  expect(ids).toEqual(expect.arrayContaining(Object.values(exampleGoods)))
  expect(items.find((item) => item.id === exampleGoods.fiveHundredVariants)!.attr).toHaveLength(500)
})
