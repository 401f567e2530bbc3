import { expect, test } from 'vitest'
import { ladderOf } from './ladder'

const rules = [{ num: 10, discount: '9.50' }, { num: 20, discount: '9.00' }, { num: 30, discount: '8.50' }]

test.each([
  [1, 0, '再抢购10件', '可享9.50折优惠', [0]],
  [1, 5, '再抢购5件', '可享9.50折优惠', [0.5]],
  [1, 10, '已满足抢购条件', '可享9.50折优惠', [1]],
  [2, 10, '当前9.50折，再抢购10件', '可享9.00折优惠', [1, 0]],
  [3, 15, '当前9.50折，再抢购5件', '可享9.00折优惠', [1, 0.5, 0]],
  [3, 99, '已满足抢购条件', '可享8.50折优惠', [1, 1, 1]],
])('of %i steps, %i sold pieces have reached', (steps, sales, now, next, shares) => {
  const ladder = ladderOf(rules.slice(0, steps), sales)
  expect([ladder.now, ladder.next, ladder.steps.map(({ share }) => share)]).toEqual([now, next, shares])
})

test.each([
  [5, '预售已结束', '没有达到优惠件数'],
  [15, '预售已结束', '可享9.50折优惠'],
  [99, '已满足抢购条件', '可享8.50折优惠'],
])('a pre-sale that is over with %i sold pieces asks for no more', (sales, now, next) => {
  expect(ladderOf(rules, sales, true)).toMatchObject({ now, next })
})

test('a single step writes its discount as a number', () => {
  expect(ladderOf(rules.slice(0, 1), 0).steps[0]!.text).toBe('满10件，享9.5折')
  expect(ladderOf(rules.slice(0, 2), 0).steps[0]!.text).toBe('满10件，享9.50折')
})
