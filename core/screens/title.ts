import type { MallConfig } from '@/core/records/mall'
import { readAddress } from './address'
import { pageTable } from './table'

/** Sets the browser's title for a route: the one that the mall configured, else the page's own. */
export function setNavigationBarTitle(titles: MallConfig['bar_title'], url: string): string {
  const { route } = readAddress(url)
  const title = titles.find((item) => readAddress(item.value).route === route)?.new_name || pageTable.get(route)?.title || ''
  if (title) document.title = title
  return title
}
