// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { reactive, ref } from 'vue'
import { $storage } from '@/core/base/storage'
import { inPage, leavePage } from '@/tests/in-page'
import { useKept } from './keep-changes'
import { useMemory } from './memory'

test('what somebody has typed is there again after a load, over the news, and without their password, until it was sent', () => {
  $storage.setStorageSync('PERSON', 2)
  const open = (stored: { name: string; price: string }) =>
    inPage(() => {
      const form = reactive({ ...stored, password: '' })
      const note = ref('')
      const kept = useKept({ form, note }, () => Boolean(note.value))
      return { form, note, kept, known: useMemory('order', () => note.value).found }
    })
  const first = open({ name: '小满', price: '5' })
  Object.assign(first.form, { name: '大满', password: '123456' })
  first.note.value = '放门口'
  dispatchEvent(new Event('pagehide'))

  const again = open({ name: '小满', price: '6' })
  expect([again.form, again.note.value]).toEqual([{ name: '大满', price: '6', password: '' }, '放门口'])
  // Whether it was ordered already, for one.
  expect(again.known).toBe('放门口')
  again.kept.done()
  expect(again.kept.isUnsaved()).toBe(false)

  // Whatever is typed after that is worth keeping again.
  again.note.value = '放楼下'
  leavePage()
  const last = open({ name: '小满', price: '6' })
  expect([last.note.value, last.known]).toEqual(['放楼下', '放楼下'])
  last.kept.done()
  const { kept, known } = open({ name: '小满', price: '6' })
  expect([kept.found, known]).toEqual([undefined, undefined])
})
