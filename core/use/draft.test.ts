// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { $storage } from '@/core/base/storage'
import { inPage } from '@/tests/in-page'
import { useDraft } from './draft'

test('a draft waits for whoever wrote it, until it was saved', () => {
  const open = (person: number, typed: string) => {
    $storage.setStorageSync('PERSON', person)
    const draft = inPage(() => useDraft(() => ({ typed })))
    dispatchEvent(new Event('pagehide'))
    return draft
  }
  // Nobody knows yet whose it is.
  open(0, 'anybody\'s')
  expect(open(0, '').found).toBeUndefined()
  open(2, 'mine')
  expect(open(3, 'theirs').found).toBeUndefined()
  const again = open(2, 'mine')
  expect(again.found).toEqual({ typed: 'mine' })
  again.drop()
  dispatchEvent(new Event('pagehide'))
  expect(open(2, '').found).toBeUndefined()
})
