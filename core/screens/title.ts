import type { MallConfig } from '@/core/records/mall'
import { readAddress } from './address'
import type { OpenPage } from './stack'
import type { PageSettings } from './table'

/** A page's title: the one that the mall configured for its route, else the route's own. */
export function pageTitle(titles: NonNullable<MallConfig['bar_title']>, { route, settings }: { route: string; settings?: PageSettings }): string {
  return titles.find((item) => readAddress(item.value).route === route)?.new_name || settings?.title || ''
}

/** Sets the browser's title for a page. One without a title shows the mall's name, not the title of the page before. */
export function setNavigationBarTitle(titles: NonNullable<MallConfig['bar_title']>, page: OpenPage, mallName: string): string {
  const title = pageTitle(titles, page)
  document.title = title || mallName || document.title
  return title
}
