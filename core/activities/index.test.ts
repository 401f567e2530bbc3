import { expect, test } from 'vitest'
import { goodsPage } from './index'

test.each([
  ['the page that its record names', { page_url: '/pages/here?id=3', sign: 'pintuan', goods_id: 1, id: 2 }, '/pages/here?id=3'],
  ['the item, where the entry has an id of its own', { sign: 'pintuan', goods_id: 1, id: 2 }, '/plugins/pt/goods/goods?id=1'],
  ['its only id', { sign: 'wholesale', id: 2 }, '/plugins/wholesale/goods/goods?id=2'],
  ['the mall\'s own page', { sign: 'mch', id: 2 }, '/pages/goods/goods?id=2'],
])('an item opens by %s', (_, item, address) => {
  expect(goodsPage(item)).toBe(address)
})
