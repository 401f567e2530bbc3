import { expect, test } from 'vitest'
import { recordState } from './record-state'

test.each([
  ['pond', 4, 0, '立即兑换'],
  ['pond', 4, 1, '已兑换'],
  ['pond', 2, 0, undefined],
  ['pond', 2, 1, '已发放'],
  ['scratch', 4, 0, undefined],
  ['scratch', 4, 1, '立即兑换'],
  ['scratch', 4, 2, '已兑换'],
  ['scratch', 1, 1, undefined],
  ['scratch', 1, 2, '已发放'],
] as const)('%s: type %d with status %d', (game, type, status, text) => {
  expect(recordState(game, { type, status })).toBe(text)
})
