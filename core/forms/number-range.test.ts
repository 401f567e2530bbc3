import { expect, test } from 'vitest'
import { numberWithin, rangeHint } from './number-range'

const int = { min: 1, max: '99', isInt: true }
const metres = { min: '0.5', max: 6, isInt: false }

test.each([
  ['12', int, '12', false],
  ['007', int, '7', false],
  ['2.5', int, '2', true],
  ['0', int, '1', true],
  ['100', int, '99', true],
  ['-3', int, '1', true],
  ['', int, '', false],
  ['2.50', metres, '2.5', false],
  ['.5', metres, '0.5', false],
  ['6.01', metres, '6', true],
  ['8', { isInt: false }, '8', false],
])('"%s" in %j', (typed, range, text, isChanged) => {
  expect(numberWithin(typed, range)).toEqual({ text, isChanged })
})

test.each([
  [int, '1 - 99'],
  [{ min: 1, isInt: true }, '请输入不小于1的整数'],
  [{ min: '', isInt: false }, '请输入数字'],
])('an empty field for %j says "%s"', (range, hint) => expect(rangeHint(range)).toBe(hint))
