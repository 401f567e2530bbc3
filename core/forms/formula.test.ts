import { expect, test } from 'vitest'
import type { FormElement, FormToken } from '@/core/records/form'
import { FloatMul } from './decimal'
import { formulaAmount, purchasePrice, type Priced } from './formula'

const signs: Record<string, string> = { '+': 'add', '-': 'sub', '*': 'multiply', '/': 'except', '(': 'bracket-left', ')': 'bracket-right' }
/** "2 * a" as the back office writes it; names are elements. */
const tokens = (formula: string): FormToken[] =>
  formula.split(' ').filter(Boolean).map((label) =>
    signs[label] ? { type: 'operation', ignore: signs[label], label } : /^[\d.]/.test(label) ? { type: 'const', label } : { type: 'variable', ignore: label, label })

const element = (id: string, key: string, value: unknown, data: object = {}): FormElement => ({ id, value, data: { title: key, key, ...data } })
const list = [{ label: '大', var: 5 }, { label: '小', var: '7' }]
const elements = [
  element('number-in', 'metres', '2.5', { default_var: 1 }),
  element('number-in', 'gone', '9', { default_var: 4 }),
  element('radio', 'size', '大', { list, default_var: 3 }),
  element('radio', 'none', undefined, { list, default_var: '' }),
  element('select', 'extras', ['大', '小'], { list }),
  element('select', 'plain', [], { list, default_var: 2 }),
  element('input', 'words', { text: '5' }),
  element('calc', 'area', undefined, { calc: tokens('metres * 2') }),
  element('calc', 'self', undefined, { calc: tokens('self + 2') }),
  element('calc', 'one', undefined, { calc: tokens('other + 1') }),
  element('calc', 'other', undefined, { calc: tokens('one + 1') }),
]
const state: Priced = { elements, hidden: new Set(['gone']), price: '19.90', stock: '3' }

test.each([
  ['2 * ( 3 + 4 )', '14'],
  ['1 + 2 * 3', '7'],
  ['8 / 2 / 2', '2'],
  ['( 2 ) * 3', '6'],
  ['10 / 4', '2.5'],
  ['1 / 3', '0.33'],
  ['1 / 3 * 3', '1'],
  ['0.1 + 0.2', '0.3'],
  ['12.349 * 1', '12.34'],
  ['99999999.99 + 0', '99999999.99'],
  ['1 metres', '12.5'],
  ['goods-price', '59.7'],
  ['alone-price * alone-num', '59.7'],
  ['metres * size', '12.5'],
  ['gone + none', '4'],
  ['extras + plain', '14'],
  ['area + 1', '6'],
  ['self', '2'],
  ['one + other', '4'],
])('%s is %s', (formula, amount) => {
  expect(formulaAmount(tokens(formula), state)).toEqual({ amount })
})

test.each(['2 - 5', '1 / 0', '0 / 0', '- 3', '2 +', '( 2', '2 )', '1..2 + 1', 'words + 1', 'nobody', '', '100000000'])('%s is no price', (formula) => {
  expect(formulaAmount(tokens(formula), state).error).toMatch(formula === '100000000' ? '数值超过1亿  请核对数据' : '数据填写有误')
})

test('without a formula the price is that of the goods', () => {
  expect(purchasePrice([], state)).toEqual({ amount: '59.7' })
  expect([FloatMul(0.1, '0.2'), FloatMul('19.99', 1), FloatMul(1.005, 3), FloatMul('', 3)]).toEqual(['0.02', '19.99', '3.01', '0'])
})
