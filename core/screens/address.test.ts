import { expect, test } from 'vitest'
import { buildAddress, fromBase64, plainAddress, readAddress, readJson, toBase64 } from './address'

test('a value survives being built into an address and read again', () => {
  const values = { url: 'https://a.example/?x=1&y=2#z', text: '50% 满减 + 红包', json: '[{"id":1}]' }
  expect(readAddress(buildAddress('/pages/web/web', values))).toEqual({ route: '/pages/web/web', query: values })
})

test.each([
  ['/', '/pages/index/index', {}],
  ['#/pages/goods/goods?id=5', '/pages/goods/goods', { id: '5' }],
  ['/pages/disabled/disabled?text=100%%E6%BB%A1', '/pages/disabled/disabled', { text: '100%满' }],
  ['/pages/order-submit/order-submit?mch_list=[{"a":"b=c"}]', '/pages/order-submit/order-submit', { mch_list: '[{"a":"b=c"}]' }],
  ['pages/cats/cats?&&id=', '/pages/cats/cats', { id: '' }],
])('reads %s', (url, route, query) => expect(readAddress(url)).toEqual({ route, query }))

test('configured tab entries compare with decoded values', () => {
  const { route, query } = readAddress('/pages/goods/list?name=%E6%B0%B4%E6%9E%9C&id=1')
  expect(plainAddress(route, query)).toBe('/pages/goods/list?name=水果&id=1')
})

test('JSON is read in escaped and in raw form and never throws', () => {
  expect(readJson(encodeURIComponent('{"a":"中"}'))).toEqual({ a: '中' })
  expect(readJson('{"a":1}')).toEqual({ a: 1 })
  expect(readJson('[{"id":1767153600000000101}]')).toEqual([{ id: '1767153600000000101' }])
  expect(readJson('{oops')).toBeUndefined()
})

test('Base64 holds any text, and reads back when the way turned "+" into blanks', () => {
  const text = '{"name":"满100减20~>?","path":""}'
  expect(fromBase64(toBase64(text))).toBe(text)
  expect(fromBase64(toBase64(text).replace(/\+/g, ' '))).toBe(text)
  expect(fromBase64('***')).toBeUndefined()
})
