import { expect, test } from 'vitest'
import { hasAnswers, isAnswered } from './answers'

test.each([
  ['text', 0, true],
  ['text', '', false],
  ['text', undefined, false],
  ['img_upload', ['', 'a.png'], true],
  ['img_upload', [''], false],
])('a question of the kind "%s" with %j is answered: %s', (key, value, expected) => {
  expect(isAnswered({ key, label: '', value: value as string })).toBe(expected)
})

test.each([
  [{ order_form: '[]', detail: [{ form_data: [{ key: 'text', label: '刻字', value: '' }] }, {}] }, false],
  [{ detail: [{}, { form_data: [{ key: 'text', label: '刻字', value: '生日快乐' }] }] }, true],
  [{ order_form: [{ key: 'text', label: '送达时间', value: '下午' }] }, true],
])('an order has answers once a question of it is answered: %j', (order, expected) => {
  expect(hasAnswers(order as Parameters<typeof hasAnswers>[0])).toBe(expected)
})
