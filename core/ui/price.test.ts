import { expect, it } from 'vitest'
import { handlePrice, isListPrice, priceSymbol, priceUnit, shownPrice } from './price'

it.each([
  ['12.50', '12', '.50'],
  ['199.9', '199', '.9'],
  ['0.5', '0', '.5'],
  ['.5', '0', '.5'],
  ['12.', '12', ''],
  [0, '免费', ''],
  ['0.00', '免费', ''],
  ['', '免费', ''],
  [undefined, '', ''],
  ['10000', '10000', ''],
  ['10001', '1', '.00w'],
  ['10050', '1', '.01w'],
  ['12345.678', '1', '.23w'],
  ['99999', '10', '.00w'],
  ['1000000', '100', '.00w'],
  ['价格面议', '价格面议', ''],
  ['-5.50', '-5.50', ''],
])('splits the price %j into %j and %j', (value, priceInt, priceFloat) => {
  expect(handlePrice(value)).toEqual({ priceInt, priceFloat })
})

it('crosses out no list price below the price, and none that is missing', () => {
  const prices = [['59.00', '79.00'], ['59.00', '59'], ['59.00', undefined], ['0.00', undefined], [undefined, '5.00']] as const
  expect(prices.map(([list, price]) => isListPrice(list, price))).toEqual([false, true, true, false, false])
})

it('writes ten thousands with the decimals that are asked for', () => {
  expect(handlePrice('12345', 1)).toEqual({ priceInt: '1', priceFloat: '.2w' })
})

it('puts units and signs to amounts', () => {
  expect([priceUnit(12.5), priceUnit('0.00'), priceUnit(0, '￥', 'prev', false), priceUnit(5, '元', 'next'), priceUnit(undefined)])
    .toEqual(['￥12.5', '免费', '￥0', '5元', ''])
  expect([priceSymbol(true, '10.00'), priceSymbol(false)]).toEqual(['+10.00', '-'])
})

it.each([
  [{ min: '10.00', max: '20.00', defaultPrice: '10.00' }, '10.00-20.00'],
  [{ min: '10.00', max: '10', defaultPrice: '9' }, '10.00'],
  [{ min: '-1', max: '-1', defaultPrice: '9' }, '-1'],
  [{ price: 0, defaultPrice: '9' }, '0'],
  [{ price: '', defaultPrice: '9' }, '9'],
])('shows the price of %j as %j', (given, text) => {
  expect(shownPrice(given)).toBe(text)
})
