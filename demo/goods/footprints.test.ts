import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { today } from '@/core/forms/days'
import type { FootprintDay } from '@/core/records/footprint'
import { people, signIn } from '../account/users'
import '../activities/pintuan'
import '../community/buyer-pages'
import { answers, type Session } from '../frame'
import '../gifts/gift-pages'
import './footprints'

const session = { mall: { id: 'test' }, token: '', host: '' } as Session
session.token = signIn(session, people(session).accounts[0]!)
const ask = <Reply>(url: string, data: object) => answers.get(routeText(url))!(data, session) as Reply

test.each([
  [$api.goods.detail, { id: '101', plugin: 'mall' }, '/pages/goods/goods?id=101', '39.90'],
  [$api.goods.detail, { id: '101', plugin: 'gift' }, '/plugins/gift/goods/goods?id=101', '39.90'],
  [$api.pt.detail, { id: '101' }, '/plugins/pt/goods/goods?goods_id=101', '29.90'],
  [$api.community.goods, { id: '101', activity_id: '1' }, '/plugins/community/goods/goods?id=101&activity_id=1', '33.90'],
])('the history leads back to where an item was seen: %s %o', (route, data, page_url, price) => {
  ask(route, data)
  const [latest] = ask<{ list: FootprintDay[] }>($api.footprint.list, { start: today(), end: today() }).list[0]!.goods
  expect(latest).toMatchObject({ goods_id: 101, page_url, price })
})
