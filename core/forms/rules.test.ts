import { expect, test } from 'vitest'
import type { FormElement, FormRule } from '@/core/records/form'
import { applyRules } from './rules'

const list = ['是', '否', '也许'].map((label) => ({ label }))
const element = (id: string, key: string, value?: unknown, has_show = 1): FormElement =>
  ({ id, value, data: { title: key, key, has_show, list } })
const rule = (when: Record<string, string | string[]>, then: Record<string, string | number>): FormRule => ({
  rule_begin: Object.entries(when).map(([k, v]) => ({ k, v })),
  rule_after: Object.entries(then).map(([k, v]) => ({ k, v })),
})
const hidden = (elements: FormElement[], ...rules: FormRule[]) => [...applyRules(elements, rules).hidden]

test('a rule needs all its answers, and leaves no trace when one of them changes', () => {
  const both = rule({ a: '是', b: ['是'] }, { c: -1 })
  const form = (a: string, b: string[]) => [element('radio', 'a', a), element('select', 'b', b), element('input', 'c', undefined, 0)]
  expect(hidden(form('是', ['是', '否']), both)).toEqual([])
  expect(hidden(form('是', ['否']), both)).toEqual(['c'])
  expect(hidden(form('否', ['是']), both)).toEqual(['c'])
  expect(hidden(form('是', ['是']), rule({}, { c: -1 }))).toEqual(['c'])
})

test('actions run in their order; what was hidden on opening is never hidden again', () => {
  const form = [element('radio', 'a', '是'), element('radio', 'b', '是'), element('input', 'c', undefined, 0)]
  const yes = { a: '是' }
  expect(hidden(form, rule(yes, { b: '-2' }), rule(yes, { b: '-1' }))).toEqual(['c'])
  expect(hidden(form, rule(yes, { b: -1 }), rule(yes, { b: -2 }))).toEqual(['c', 'b'])
  expect(hidden(form, rule(yes, { c: -1 }), rule(yes, { c: -2 }))).toEqual([])
})

test('what is hidden holds no rule, and loses its choice', () => {
  const form = [element('radio', 'a', '是'), element('radio', 'b', '是'), element('input', 'c')]
  const settled = applyRules(form, [rule({ b: '是' }, { c: -2 }), rule({ a: '是' }, { b: -2 })])
  expect([...settled.hidden]).toEqual(['b'])
  expect([...settled.answers]).toEqual([[1, null]])
})

test('a shown element may hold the next rule, in whatever order they stand', () => {
  const form = [element('radio', 'a', '是'), element('radio', 'b', '否', 0), element('input', 'c', undefined, 0)]
  expect(hidden(form, rule({ b: '否' }, { c: -1 }), rule({ a: '是' }, { b: -1 }))).toEqual([])
})

test('a rule chooses: the one of a radio, one more of a select', () => {
  const form = [element('radio', 'a', '是'), element('radio', 'b', '是'), element('select', 'c', ['也许'])]
  const { answers } = applyRules(form, [rule({ a: '是' }, { b: '否', c: '是' }), rule({ a: '是' }, { b: '没有这一项' })])
  expect([...answers]).toEqual([[1, '否'], [2, ['是', '也许']]])
})

test('rules that contradict one another end all the same', () => {
  const form = [element('radio', 'a', '是'), element('radio', 'b', '是')]
  expect(hidden(form, rule({ a: '是' }, { a: -2 }), rule({ b: '是' }, { b: -2 }))).toEqual([])
})

test.each<[object, string | string[], boolean]>([
  [{ type: 'date', alone_at: '2026-03-5' }, '2026-03-05', true],
  [{ type: 'date', alone_at: '', begin_at: '2026-03-09', end_at: '2026-3-11' }, '2026-03-10', true],
  [{ type: 'date', alone_at: '', begin_at: '2026-03-09', end_at: '' }, '2026-03-10', false],
  [{ type: 'time', alone_time: '09:00 - 09:30', text: '09:00 - 09:30' }, ['08:00', '10:00'], true],
  [{ type: 'time', alone_time: '09:00 - 10:30', text: '09:00 - 10:30' }, ['08:00', '10:00'], false],
  [{ type: 'time', alone_time: '09:00', text: '09:00' }, '09:00', true],
  [{ type: 'address', text: '浙江省 - 杭州市' }, ['浙江省', ' 杭州市'], true],
  [{ type: 'basic', text: '蛋糕 - 奶油' }, ['奶油', '蛋糕'], false],
  [{ type: 'store', store_id: 3, text: '文三路店' }, '3', true],
])('the menu answer %j meets %j: %s', (answer, wanted, meets) => {
  expect(hidden([element('menu', 'a', answer), element('input', 'b', undefined, 0)], rule({ a: wanted }, { b: -1 }))).toEqual(meets ? [] : ['b'])
})
