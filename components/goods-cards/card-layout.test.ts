import { expect, it } from 'vitest'
import { soldBy } from '@/core/activities'
import { cardPlace, cardWidth, coverHeight, ListStyle } from './card-layout'
import { goodsPrice, goodsTag, hasMemberPrice, isSoldOut, soldShare } from './goods-texts'

const item = { id: 1, cover_pic: '' }
const look = { padding: 24, scrollWidth: 208, showTag: true }

it('fills a row with its cards and their gaps', () => {
  expect([-1, 1, 2].map((style) => cardWidth(style, 24))).toEqual([702, 702, 341])
  const rowOfThree = [0, 1, 2].map((index) => cardPlace({ ...look, listStyle: ListStyle.three, index }))
  expect(rowOfThree.reduce((sum, place) => sum + place.width, 0)).toBeCloseTo(702)
  expect(rowOfThree.map((place) => place.side)).toEqual([0, 16, 0])
  const tops = (listStyle: number) => [0, 1, 2, 3].map((index) => cardPlace({ ...look, listStyle, index }).top)
  expect([0, 1, 2, 3].map(tops)).toEqual([[0, 0, 0, 0], [0, 20, 20, 20], [0, 0, 20, 20], [0, 0, 0, 20]])
})

it.each([
  ['a 3:2 cover', item, { listStyle: 1, goodsCoverProportion: '3-2' }, 468],
  ['a row', item, { listStyle: -1 }, 256],
  ['a flash sale in a row', { ...item, sign: 'flash_sale' as const }, { listStyle: -1 }, 276],
  ['the same in a frame', { ...item, sign: 'flash_sale' as const }, { listStyle: -1, isFramed: true }, 272],
])('gives %s its height', (_, goods, more, height) => expect(coverHeight(goods, { ...look, ...more })).toBe(height))

it('tells what an item costs, and of what there is nothing left', () => {
  const setting = { negotiable_text: '价格面议', is_show_stock: 1 }
  expect(goodsPrice({ ...item, price: '0', goods: { price: '8.00' } }, setting)).toBe('8.00')
  expect(goodsPrice({ ...item, price: '0.00' }, setting)).toBe('0.00')
  expect(goodsPrice({ ...item, price: '5', is_negotiable: 1 }, setting)).toBe('价格面议')
  const priced = [{ level_price: 0 }, { level_price: -1 }, {}, { level_price: 0, is_negotiable: 1 }]
  expect(priced.map((more) => hasMemberPrice({ ...item, is_level: 1, ...more }))).toEqual([true, false, false, false])
  expect([{}, { is_level: 0 }].map((more) => hasMemberPrice({ ...item, level_price: 15, level_show: 1, ...more }))).toEqual([true, false])
  const stocked = [{ goods_stock: 0 }, { goods_num: 0, goods_stock: 3 }, { goods_stock: 1 }, {}]
  expect(stocked.map((more) => isSoldOut({ ...item, ...more }, setting))).toEqual([true, true, false, false])
  expect(isSoldOut({ ...item, goods_stock: 0 }, { is_show_stock: 0 })).toBe(false)
  expect([soldShare({ ...item, sales: 3, goods_stock: 1 }), soldShare({ ...item, sales: 0, goods_stock: 0 })]).toEqual([75, 0])
  expect([goodsTag({ ...item, composition_id: 3, tag: '套餐' }), goodsTag({ ...item, sign: 'miaosha' }), goodsTag({ ...item, sign: 'mch' })]).toEqual(['套餐', '秒杀', ''])
})

it.each([
  [{ price_content: '￥19.90' }, '19.90'],
  [{ price_content: '免费', integer: 0, float: '.00' }, '免费'],
  [{ integer: '15', float: '.00' }, '15.00'],
  [{ priceList: { priceInt: '1', priceFloat: '.20w' } }, 12000],
  [{ price: '8.00', price_content: '￥9.00' }, '8.00'],
])('reads the price of an item that tells %j', (told, price) => expect(goodsPrice(told, {})).toBe(price))

it('takes an item for one of the activity in whose list it stands', () => {
  const page_url = '/plugins/weekly_buy/goods/goods?goods_id=8'
  expect(soldBy('weekly_buy', [{ id: 7 }, { id: 8, page_url, sign: 'mch' }])).toEqual([
    { id: 7, sign: 'weekly_buy', page_url: '/plugins/weekly_buy/goods/goods?id=7' },
    { id: 8, sign: 'mch', page_url },
  ])
})
