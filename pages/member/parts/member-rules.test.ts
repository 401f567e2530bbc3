import { expect, test } from 'vitest'
import { isForSale, levelProgress, waysTo } from './member-rules'

test.each([
  ['250.00', { money: '1000.00' }, 25],
  ['1200.00', { money: 1000 }, 100],
  [undefined, { money: 1000 }, 0],
  ['5.00', { money: 0 }, 0],
  ['5.00', undefined, 0],
])('%s towards %j', (spent, next, percent) => {
  expect(levelProgress(spent, next)).toBe(percent)
})

test.each([
  [1, 1, ['purchase', 'spending'], true],
  [0, 1, ['spending'], false],
  [2, 0, ['purchase'], false],
  [0, 0, [], false],
])('is_purchase %s, auto_update %s', (is_purchase, auto_update, ways, isSold) => {
  const grade = { is_purchase, auto_update, level: 2 }
  expect([waysTo(grade), isForSale(grade, 1), isForSale(grade, 2)]).toEqual([ways, isSold, false])
})
