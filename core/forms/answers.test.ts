import { describe, expect, test } from 'vitest'
import type { FormElement } from '@/core/records/form'
import { answerRecords, endingFailure, failureOf, lastFailure } from './answers'

const one = (id: string, value: unknown, data: object = {}): FormElement => ({ id, value, data: { title: '甲', is_required: 1, ...data } })

test.each<[string, FormElement, string | undefined]>([
  ['typed', one('input', { text: 'ab', type: 1 }, { min: 3 }), '甲最少输入3个字符'],
  ['typed into a field that is locked', one('input', { text: 'ab' }, { min: 3, is_disabled: 1 }), undefined],
  ['erased', one('input', { text: '' }, { min: 3 }), '请填写甲'],
  ['never touched', one('input', undefined), '请填写甲'],
  ['an optional text', one('text', '', { is_required: 0, min: 3 }), undefined],
  ['a text of nothing', one('text', ''), '请填写甲'],
  ['too few options, needed or not', one('select', ['一'], { is_required: 0, min: 2 }), '甲最少选择2项'],
  ['too many options', one('select', ['一', '二'], { max: '1' }), '甲最多选择1项'],
  ['options without an upper bound', one('select', ['一', '二'], { max: '' }), undefined],
  ['no option', one('select', []), '请选择甲'],
  ['an optional select without one', one('select', [], { is_required: '0', min: 2 }), undefined],
  ['a switch that is off', one('switch', false), '请选择甲'],
  ['the number 0', one('number-in', 0), undefined],
  ['too few pictures', one('uimage', ['a'], { type: 'ordinary', min_num: 2 }), '甲最少上传2张'],
  ['too many videos', one('uvideo', ['a', 'b'], { max_num: 1 }), '甲最多上传1个'],
  ['one picture where no number is set', one('uimage', ['a'], { type: 'ordinary', max_num: 0 }), undefined],
  ['a picture of no certain kind', one('uimage', ['a']), undefined],
  ['only the back of a card', one('uimage', [null, 'b'], { type: 'idcard' }), '请将甲填写完整'],
  ['a licence', one('uimage', ['a'], { type: 'license' }), undefined],
  ['half a range of days', one('calendar', { fulldate: '', before: '2026-01-01', after: '' }), '请将甲填写完整'],
  ['half a range in a menu, whatever counts from now', one('menu', { type: 'date', begin_at: '2026-01-01', end_at: '', alone_at: '' }, { data_type: { is_now: 1 } }), '请将甲填写完整'],
  ['a single date', one('menu', { type: 'date', begin_at: '', end_at: '', alone_at: '2026-01-01' }, { data_type: { is_now: 1 } }), undefined],
  ['nights that have passed since they were chosen', one('calendar', { fulldate: '', before: '2026-01-01', after: '2026-01-02' }, { is_now: 1, after_day: 1 }), '甲已过期，请重新选择'],
  ['a day that has passed, of a menu that counts from now', one('menu', { type: 'date', begin_at: '', end_at: '', alone_at: '2026-01-01' }, { type: 'date', type_data: { date: { is_now: 1 } } }), '甲已过期，请重新选择'],
  ['a phone number that lacks some digits, needed or not', one('phone', { mobile: '1380000' }, { is_required: 0 }), '甲不正确'],
  ['a phone number', one('phone', { mobile: '13800000001' }), undefined],
  ['an agreement that was not read', one('agreement', { is_check: false }), '请阅读并勾选甲'],
  ['a countdown, which asks nothing', one('time', undefined), undefined],
])('%s', (_, element, message) => {
  expect(failureOf(element)?.text).toBe(message)
})

describe('of several failures', () => {
  const erased = { ...one('input', { text: '' }), data: { title: '甲', key: 'a', is_required: 1 } }
  const unread = one('agreement', undefined, { title: '乙', key: 'b' })
  const unchosen = one('radio', undefined, { title: '丙', key: 'c' })

  test('a goods form tells the last, and none of what is hidden', () => {
    expect(lastFailure([erased, unread, unchosen], new Set())).toBe('请选择丙')
    expect(lastFailure([erased, unread, unchosen], new Set(['b', 'c']))).toBe('请填写甲')
  })

  test('a decoration page ends at the first that counts', () => {
    expect(endingFailure([erased, unread, unchosen])).toBe('请选择乙')
    expect(endingFailure([unread, erased])).toBe('请选择乙')
    expect(endingFailure([erased, one('select', [], { title: '丁' })])).toBe('请选择丁')
  })
})

test('every titled element has its record, and hidden ones no answer', () => {
  const elements = [one('number-in', 0), one('link', 'x'), one('text', '', { title: '' }), one('switch', true, { key: 'k' }), one('select', [])]
  expect(answerRecords(elements, new Set(['k'])).map(({ key, value }) => [key, value])).toEqual([['number-in', '0'], ['switch', null], ['select', []]])
})
