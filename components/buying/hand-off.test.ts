import { expect, it } from 'vitest'
import { buildAddress, readAddress } from '@/core/screens/address'
import { CHECKOUT, checkoutQuery, purchaseOf, readPurchase } from './hand-off'

const row = { id: 7, goods_id: 3, stock: 5, price: '9.90', attr_list: [{ attr_group_id: 1, attr_id: 11, attr_name: '红' }] }
const attrs = [{ attr_id: 11, attr_group_id: 1 }]
const read = (address: string) => readPurchase(readAddress(address).query)

it('arrives at the checkout as it was written', () => {
  const shop = { ...purchaseOf({ id: 3 }, row, 2), date: '{"data":[{"1月2日":"88 & 100%"}]}', stock: 2 }
  const purchase = { mch_list: [shop], preview_url: 'https://x/api?_mall_id=1&r=book/preview', submit_url: 'https://x/api?r=b', plugin: 'booking', date: shop.date }
  expect(shop.goods_list).toEqual([{ id: 3, attrs, num: 2, cat_id: 0, goods_attr_id: 7 }])
  expect(read(buildAddress(CHECKOUT, checkoutQuery(purchase)))).toEqual(purchase)
})

it('reads raw JSON, values under either name and as text', () => {
  const line = { id: 1, num: 1, cat_id: 0, goods_attr_id: 5 }
  for (const values of [{ attr: attrs }, { attrs }, { attr: JSON.stringify(attrs) }]) {
    const list = JSON.stringify([{ mch_id: 0, goods_list: [{ ...line, ...values }] }])
    for (const text of [list, encodeURIComponent(list), encodeURIComponent(encodeURIComponent(list))]) {
      expect(read(`${CHECKOUT}?&mch_list=${text}`).mch_list).toEqual([{ mch_id: 0, goods_list: [{ ...line, attrs }] }])
    }
  }
})

it.each(['', '?mch_list=', '?mch_list=%7B%', '?mch_list=null', '?mch_list=[null,4]', '?mch_list={"a":1}'])('makes nothing of "%s"', (query) => {
  expect(read(CHECKOUT + query).mch_list).toEqual([])
})

it('leaves out lines that are none, and a lone route', () => {
  expect(read(`${CHECKOUT}?preview_url=x&mch_list=[{"goods_list":[null,{"id":1,"attrs":"x"}]},{}]`)).toEqual({
    mch_list: [{ mch_id: 0, goods_list: [{ id: 1, attrs: [] }] }, { mch_id: 0, goods_list: [] }],
  })
})
