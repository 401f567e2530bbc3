import { expect, test } from 'vitest'
import { pointsText } from './points-price'

test.each([
  [[200, '9.90'], '200积分+9.90元'],
  [[200, '9.90', { sign: '￥' }], '200积分+￥9.90元'],
  [[200, '0.00', { sign: '￥' }], '200积分'],
  [['500', 0], '500积分'],
  [[150, '0.00', { always: true }], '150积分+0.00元'],
] as [Parameters<typeof pointsText>, string][])('%j reads %s', (cost, text) => {
  expect(pointsText(...cost)).toBe(text)
})
