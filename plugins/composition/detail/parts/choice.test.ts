import { expect, it } from 'vitest'
import type { BundledGoods, OpenBundle } from '@/core/records/composition'
import { chosenRow, onlyRows, sumsOf, takenOf } from './choice'

const goods = (id: number, ...prices: [now: number, usual: number, stock?: number][]) =>
  ({ id, attr: prices.map(([price, usual_price, stock = 1], at) => ({ id: id * 10 + at, price, usual_price, stock })) }) as BundledGoods
const cup = goods(1, [9.9, 12], [8.8, 12])
const tea = goods(2, [20, 20.5])
const cake = goods(3, [5, 6, 0])
const bundle = (type: number) => ({ type, host_list: type === 1 ? [] : [cup], goods_list: [tea, cake] }) as unknown as OpenBundle

it('takes all of a fixed bundle, and of others what can be had of those picked for the main goods', () => {
  expect(takenOf(bundle(1), [])).toEqual([tea, cake])
  expect(takenOf(bundle(2), [2, 3])).toEqual([cup, tea])
})

it('sums up to the cent, the cheapest variant where none is chosen', () => {
  expect(sumsOf([cup, tea], {})).toEqual({ total: '28.80', max_discount: '3.70' })
  expect(sumsOf([cup, tea], { 1: cup.attr[0] })).toEqual({ total: '29.90', max_discount: '2.60' })
  expect(sumsOf([], {}).total).toBe('0.00')
  expect(sumsOf([{ ...cup, attr: [{ ...cup.attr[0]!, usual_price: undefined }] }], {})).toEqual({ total: '9.90', max_discount: undefined })
})

it('asks anew for a variant that is no longer sold', () => {
  const chosen = { 1: cup.attr[0] }
  expect([chosenRow(cup, chosen), chosenRow({ ...cup, attr: cup.attr.slice(1) }, chosen)]).toEqual([cup.attr[0], undefined])
})

it('chooses what needs no choice and can be had', () => expect(onlyRows([cup, tea, cake])).toEqual({ 2: tea.attr[0] }))
