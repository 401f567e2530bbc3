// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { $storage } from '@/core/base/storage'
import { pages, runHooks, topPage } from '@/core/screens/stack'
import { inPage, leavePage } from '@/tests/in-page'
import { useDraft } from './draft'

test('a draft waits for whoever wrote it, until it was saved', () => {
  const open = (person: number, typed: string) => {
    $storage.setStorageSync('PERSON', person)
    const draft = inPage(() => useDraft(() => ({ typed })))
    dispatchEvent(new Event('pagehide'))
    return draft
  }
  // The next guest is somebody else.
  open(0, 'anybody\'s')
  expect(open(0, '').found).toBeUndefined()
  inPage(() => useDraft(() => ({ typed: 'since they were a guest' })))
  $storage.setStorageSync('PERSON', 4)
  dispatchEvent(new Event('pagehide'))
  expect(open(4, '').found).toEqual({ typed: 'since they were a guest' })
  // Who has signed in on the way is somebody else than who signs in after them.
  $storage.setStorageSync('PERSON', 0)
  inPage(() => useDraft(() => ({ typed: 'since they have signed in' })), '/pages/cats/cats?id=5')
  $storage.setStorageSync('PERSON', 5)
  runHooks(topPage.value, 'show')
  $storage.setStorageSync('PERSON', 6)
  leavePage()
  expect(inPage(() => useDraft(() => undefined), '/pages/cats/cats?id=5').found).toBeUndefined()
  open(2, 'mine')
  expect(open(3, 'theirs').found).toBeUndefined()
  const again = open(2, 'mine')
  expect(again.found).toEqual({ typed: 'mine' })
  again.drop()
  dispatchEvent(new Event('pagehide'))
  expect(open(2, '').found).toBeUndefined()
})

test('what was typed on a page that works for the one below belongs to the record there', () => {
  $storage.setStorageSync('PERSON', 2)
  const open = (id: string, typed: string) => {
    const draft = inPage(() => {
      pages.unshift({ ...pages[0]!, query: { id }, lent: {} })
      return useDraft(() => ({ typed }), { isLent: true })
    })
    dispatchEvent(new Event('pagehide'))
    return draft.found
  }
  open('1', 'of the first')
  expect(open('2', 'of the second')).toBeUndefined()
  expect(open('1', '')).toEqual({ typed: 'of the first' })

  // Whoever saves the record without it was asked, and ends it.
  const below = inPage(() => useDraft(() => undefined), '/pages/cats/cats?id=1')
  expect(below.unsaved.value).toEqual(['/pages/cats/cats'])
  below.drop()
  expect(open('1', '')).toBeUndefined()
})
