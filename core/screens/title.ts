import type { MallConfig } from '@/core/records/mall'
import { readAddress } from './address'
import { pageTable } from './table'

/** A route's title: the one that the mall configured, else the page's own. */
export function titleOf(titles: MallConfig['bar_title'], url: string): string {
  const { route } = readAddress(url)
  return titles.find((item) => readAddress(item.value).route === route)?.new_name || pageTable.get(route)?.title || ''
}

/** Sets the browser's title for a route. A page without one shows the mall's name, not the title of the page before. */
export function setNavigationBarTitle(titles: MallConfig['bar_title'], url: string, mallName: string): string {
  const title = titleOf(titles, url)
  document.title = title || mallName || document.title
  return title
}
