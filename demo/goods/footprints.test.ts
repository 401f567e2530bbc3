import { expect, test } from 'vitest'
import { $api, type Route } from '@/core/backend/api'
import { today } from '@/core/forms/days'
import '../activities/pintuan'
import '../community/buyer-pages'
import '../gifts/gift-pages'
import { phoneOf } from '../phone-of'
import './footprints'

const { ask } = phoneOf({ mall: { id: 'test' } }, 1)

test.each<[Route, object, string, string]>([
  [$api.goods.detail, { id: '101', plugin: 'mall' }, '/pages/goods/goods?id=101', '39.90'],
  [$api.goods.detail, { id: '101', plugin: 'gift' }, '/plugins/gift/goods/goods?id=101', '39.90'],
  [$api.pt.detail, { id: '101' }, '/plugins/pt/goods/goods?goods_id=101', '29.90'],
  [$api.community.goods, { id: '101', activity_id: '1' }, '/plugins/community/goods/goods?id=101&activity_id=1', '33.90'],
])('the history leads back to where an item was seen: %s %o', (route, data, page_url, price) => {
  ask(route, data)
  const [latest] = ask($api.footprint.list, { start: today(), end: today() }).list[0]!.goods
  expect(latest).toMatchObject({ goods_id: 101, page_url, price })
})
