// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { $storage } from '@/core/base/storage'
import type { FormElement, FormRule } from '@/core/records/form'
import { inPage } from '@/tests/in-page'
import { useForm } from './use-form'

// Nobody taps here, so no question lies on the way back to the next test's page.
Object.assign(navigator, { userActivation: { isActive: false } })

function open(list: FormElement[], rules: FormRule[]) {
  const form = inPage(() => useForm())
  form.open(list, rules)
  return form
}

const choice = (id: string, key: string): FormElement => ({ id, data: { title: key, key, list: ['甲', '乙', '丙'].map((label) => ({ label })) } })
const rule = (when: string, then: Record<string, string | number>): FormRule => ({
  rule_begin: [{ k: '因', v: when }],
  rule_after: Object.entries(then).map(([k, v]) => ({ k, v })),
})

test('the shopper\'s own choice comes back when a rule no longer chooses; what a rule has hidden comes back unticked', () => {
  const form = open([choice('radio', '因'), choice('radio', '果'), choice('select', '多')], [rule('甲', { 果: '丙', 多: '丙' }), rule('乙', { 果: -2 })])
  const answers = () => form.elements.value.map(({ value }) => value)
  const answer = (index: number, value: unknown) => form.updateValue({ index, value })
  answer(1, '乙')
  answer(2, ['甲'])
  answer(0, '甲')
  expect(answers()).toEqual(['甲', '丙', ['甲', '丙']])
  // What is ticked meanwhile is their own as well.
  answer(2, ['甲', '乙', '丙'])
  answer(0, '丙')
  expect(answers()).toEqual(['丙', '乙', ['甲', '乙']])
  answer(0, '乙')
  answer(0, '丙')
  expect(answers()[1]).toBeNull()
})

test('what was answered is there again after a load, with all that follows from it; a question that was changed begins anew', () => {
  $storage.setStorageSync('PERSON', 2)
  const questions = (last: string) => [choice('radio', '因'), choice('radio', '果'), choice('radio', last)]
  const rules = [rule('甲', { 果: '丙' })]
  const form = open(questions('尾'), rules)
  for (const [index, value] of ['甲', '乙', '甲'].entries()) form.updateValue({ index, value })
  dispatchEvent(new Event('pagehide'))

  const again = open(questions('新'), rules)
  const answers = () => again.elements.value.map(({ value }) => value)
  expect(answers()).toEqual(['甲', '丙', undefined])
  again.updateValue({ index: 0, value: '丙' })
  expect(answers()).toEqual(['丙', '乙', undefined])
})
