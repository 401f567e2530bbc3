import { expect, it } from 'vitest'
import type { NavItem } from '@/core/records/mall'
import { withShop } from './shop-navs'

const item = (more: Partial<NavItem>): NavItem => ({ url: '/plugins/mch/shop/shop', icon: '', text: '', ...more })

it.each<[string, Partial<NavItem>, string]>([
  ['a page', {}, '/plugins/mch/shop/shop?mch_id=7'],
  ['a page with a query', { url: '/pages/goods/list?cat_id=3', open_type: 'redirect' }, '/pages/goods/list?cat_id=3&mch_id=7'],
  ['a phone number', { open_type: 'tel', url: 'tel?tel=400' }, 'tel?tel=400'],
  ['an outside page', { open_type: 'web', url: '/pages/web/web?url=https%3A%2F%2Fexample.com' }, '/pages/web/web?url=https%3A%2F%2Fexample.com'],
])('links %s', (_, more, url) => expect(withShop(item(more), 7).url).toBe(url))

it('adds the shop to parameters, which take the place of the query', () => {
  const params = [{ key: 'cat_id', value: '3' }]
  expect(withShop(item({ params }), 7).params).toEqual([...params, { key: 'mch_id', value: '7' }])
  expect(withShop(item({ params: [] }), 7).params).toEqual([])
})
