import { expect, test } from 'vitest'
import { answerText, filesOf } from './answer-text'

test.each<[string, unknown, string]>([
  ['calendar', { before: '2026-01-01', after: '2026-01-03', fulldate: '' }, '2026-01-01~2026-01-03'],
  ['calendar', { before: '', after: '', fulldate: '2026-01-01' }, '2026-01-01'],
  ['calendar', '2026-01-01', '2026-01-01'],
  ['menu', { type: 'date', begin_at: '', end_at: '', alone_at: '2026-01-01' }, '2026-01-01'],
  ['menu', { type: 'basic', text: '蛋糕 - 六寸' }, '蛋糕 - 六寸'],
  ['menu', null, '未填写'],
  ['input', { text: '' }, '未填写'],
  ['select', ['一', '二'], '一、二'],
  ['select', [], '未填写'],
  ['switch', null, '关闭'],
  ['phone', null, '未验证'],
  ['phone', [], '未验证'],
  ['phone', { mobile: '13800000001' }, '13800000001'],
  ['number-in', '0', '0'],
  ['form-button', [], ''],
])('%s %j reads "%s"', (key, value, text) => {
  expect(answerText({ key, label: '', value })).toBe(text)
})

test('empty slots are no pictures', () => {
  expect(filesOf({ key: 'uimage', label: '', value: [null, 'b.png'] })).toEqual(['b.png'])
})
