// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { $storage } from '@/core/base/storage'
import { inPage } from '@/tests/in-page'
import { useRecordForm } from './record-form'

test('what was typed before a load goes along with what stood there then, until a refusal has told the news', () => {
  $storage.setStorageSync('PERSON', 2)
  const open = (isReopened: boolean) => inPage(() => useRecordForm<{ name: string; stock: number }>(), undefined, isReopened)
  const first = open(false)
  first.take({ name: '茶', stock: 9 })
  first.form.value.name = '绿茶'
  dispatchEvent(new Event('pagehide'))

  const again = open(true)
  const news = { name: '红茶', stock: 8 }
  again.take(news)
  expect([again.form.value, again.seen.value]).toEqual([{ name: '绿茶', stock: 8 }, { name: '茶', stock: 8 }])
  again.take(news)
  expect([again.form.value, again.seen.value]).toEqual([{ name: '绿茶', stock: 8 }, news])
})
