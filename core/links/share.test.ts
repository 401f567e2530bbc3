import { expect, test } from 'vitest'
import { withoutTracking } from '@/core/frame/tracking'
import { fromBase64, plainAddress, readAddress, sharedAddress } from '@/core/screens/address'
import { shareLink, sharePath } from './share'

test.each([
  [{ path: '/pages/index/index', params: {} }, '/pages/index/index?user_id=5'],
  [{ params: { from: 'a b' } }, '/pages/index/index?user_id=5&from=a%20b'],
])('the home page is shared by its own address: %j', (message, path) => expect(sharePath(message, 5)).toBe(path))

test.each([
  [{ path: '/pages/goods/goods', params: { id: 7 } }, '{"id":7,"path":"/pages/goods/goods","user_id":5}'],
  [{ path: '/pages/index/index', params: { page_id: 3 } }, '{"page_id":3,"path":"/pages/index/index","user_id":5}'],
  [{ path: '' }, '{"path":"","user_id":5}'],
])('other pages travel packed: %j', (message, json) => {
  const { query } = readAddress(sharePath(message, 5))
  expect(query).toMatchObject({ scene: 'share', user_id: '5' })
  expect(fromBase64(query.params)).toBe(json)
})

test('the reader of a link gets the page that was shared, whatever its query holds', () => {
  const params = { name: '满100减20~>?&', id: 7 }
  const { query } = readAddress(sharePath({ path: '/pages/goods/list', params }, 0))
  expect(readAddress(sharedAddress(query.params)!)).toEqual({
    route: '/pages/goods/list',
    query: { name: params.name, id: '7', path: '/pages/goods/list', user_id: '0' },
  })
  expect(sharedAddress(btoa('{"path":"/pages/card/index/index","id":1}'))).toMatch(/^\/pages\/card\/index\/index\?/)
})

test('bars know a page that was shared by the address of their entry', () => {
  const { query } = readAddress(sharePath({ path: '/plugins/mch/shop/shop', params: { mch_id: 1 } }, 5))
  const shared = readAddress(sharedAddress(query.params)!)
  expect(withoutTracking(plainAddress(shared.route, shared.query))).toBe('/plugins/mch/shop/shop?mch_id=1')
})

test.each([undefined, '***', btoa('null'), btoa('{"path":"","user_id":5}'), btoa('{"path":"/pages/goods/goods","id":"\\ud800"}')])('%s names no page', (params) =>
  expect(sharedAddress(params)).toBeUndefined(),
)

test('a link begins with the address up to its route', () => {
  expect(shareLink('https://a.example/m/?#/pages/cats/cats?id=1', '/x')).toBe('https://a.example/m/?#/x')
  expect(shareLink('https://a.example/m/', '/x')).toBeUndefined()
})
