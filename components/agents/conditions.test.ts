import { expect, test } from 'vitest'
import { percentOf, regionCondition, stockCondition } from './conditions'

const region = { pass: false, target: 20, now_target: 5, level: 1, level_desc: '省代理' }
const figures = { pass: false, condition: '500', all_children: -1, all_order: -1, all_money: -1, cash_money: -1, total_money: -1 }

test.each([
  [regionCondition({ ...region, type: 1 }), '下线总人数满20人|您当前的下线总人数为5人'],
  [regionCondition({ ...region, type: 4 }), '分销订单总数满20单|您当前的分销订单总数为5单'],
  [regionCondition({ ...region, type: 9 }), '20元|您当前的5元'],
  [stockCondition({ ...figures, total_money: '120.00' }), '累计佣金总金额满500元|您当前的累计佣金总金额为120.00元'],
  [stockCondition({ ...figures, all_children: 0 }), '下线总人数满500人|您当前的下线总人数为0人'],
  [stockCondition(figures), '500元|元'],
])('a condition reads as it is counted: %#', ({ asks, target, unit, tells, now }, text) => {
  expect(`${asks}${target}${unit}|${tells}${now}${unit}`).toBe(text)
})

test('progress stays between nothing and all', () => {
  expect([[5, 20], [30, 20], [0, 0], [-3, 20], [undefined, 20]].map(([now, target]) => percentOf(now, target))).toEqual([25, 100, 100, 0, 0])
})
