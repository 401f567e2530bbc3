import { keepInTab, readInTab } from '@/core/base/storage'
import { addressOfPage, openPage, type OpenPage } from '@/core/screens/stack'
import { OPENED_WITH, personHere } from './person'

/*
 * Some pages are opened with more than their address says: anybody can write an address, and the phone lists those that were
 * visited, for the next person, too.
 */

/** What the next page is opened with, until it takes it. The page that has opened it may be gone by then. */
let handed: { url: string; record: object } | undefined

/** How a page opens: on top, or in the place of others. */
export type Move = (url: string) => unknown

/** Opens a page with a record for it alone. */
export function openWith(url: string, record: object, move: Move = openPage) {
  handed = { url, record }
  move(url)
}

const keyOf = (page: OpenPage) => `${OPENED_WITH}${personHere()}_${addressOfPage(page)}`

/** Phones load pages anew while another app is open, so the tab keeps the record for whoever is here. */
export function keepWith(page: OpenPage, record: object) {
  keepInTab(keyOf(page), record)
}

/** What a page was opened with; nothing where its address came with a link. A page asks once. */
export function openedWith<T extends object>(page: OpenPage): T | undefined {
  const { url, record } = handed ?? {}
  handed = undefined
  if (record && url === addressOfPage(page)) {
    keepWith(page, record)
    return record as T
  }
  return page.isReopened ? readInTab<T>(keyOf(page)) : undefined
}
