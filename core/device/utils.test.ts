// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { $utils, $validation, colorRgba } from './utils'

it.each([
  ['#f44', 'rgba(255, 68, 68, 0.5)'],
  ['#ff4544', 'rgba(255, 69, 68, 0.5)'],
  ['rgb(1, 2, 3)', 'rgba(1, 2, 3, 0.5)'],
  ['red', 'red'],
])('makes %s half transparent', (colour, expected) => expect(colorRgba(colour, 0.5)).toBe(expected))

it('reads, writes and shortens queries', () => {
  expect($utils.objectToUrlParams({ id: 1, name: 'a&b' })).toBe('id=1&name=a%26b')
  expect($utils.getUrlParamApp('/pages/a?path=pages%2Fb%3Fid%3D1', 'path')).toBe('pages/b?id=1')
  expect($utils.deleteUrlParam('/pages/a?id=1&user_id=2', ['user_id'])).toBe('/pages/a?id=1')
})

it('knows what is empty', () => {
  expect([undefined, null, '', [], {}].every($validation.isEmpty)).toBe(true)
  expect([0, false, ' ', [0], { a: 1 }].some($validation.isEmpty)).toBe(false)
})
