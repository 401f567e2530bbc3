import { expect, test } from 'vitest'
import { depositText } from './terms'

test.each([
  [[['20.00', '60.00'], ['20.00', 60]], '定金￥20.00抵￥60.00'],
  [[['100.00', '60.00'], ['20.00', '60.00']], '定金￥20.00-100.00抵￥60.00'],
  [[['20.00', '60.00'], ['30.00', '90.00']], '定金￥20.00-30.00抵￥60.00-90.00'],
  [[['20.00', '100.00'], ['20.00', '90.00']], '定金￥20.00抵￥90.00-100.00'],
  [[['20.00', '']], '定金￥20.00'],
])('deposits of %j', (rows, text) => {
  expect(depositText(rows.map(([deposit, swell_deposit]) => ({ deposit: deposit!, swell_deposit: swell_deposit! })))).toBe(text)
})
