import { expect, test } from 'vitest'
import { arrowOf, nextCode, userSorts } from './sorts'

test.each([
  [0, '交易额', 0, 1, undefined],
  [0, '交易额', 1, 2, 'up'],
  [0, '交易额', 2, 1, 'down'],
  [0, '订单数', 2, 3, undefined],
  [1, '可提现金额', 3, 4, 'up'],
  [2, '订单数', 1, 2, 'down'],
  [2, '卡券数', 6, 5, 'up'],
])('list %i, %s, sorted by %i: a tap chooses %i, the arrow points %s', (tab, name, sort, next, arrow) => {
  const one = userSorts[tab]!.sorts.find((figure) => figure.name === name)!
  expect([nextCode(one, sort), arrowOf(one, sort)]).toEqual([next, arrow])
})
