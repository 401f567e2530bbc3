import { siteInfo } from '@/core/base/site'
import { buildAddress, readJson } from './address'
import { openPage, routeOf, topPage } from './stack'

/**
 * An outside page that a page of the mall has opened. An address that came with a link has no such record, and the
 * visitor is asked before it opens.
 */
export interface OutsidePage {
  url: string
  /** Who has configured its address. Only such a page, like customer service, learns who the visitor is. */
  by?: 'mall' | 'shop'
}

/** How the names begin under which a tab remembers, for each person, which outside page the mall has opened last. */
export const OUTSIDE = `OUTSIDE_${siteInfo.id}_`

/** Whose goods a form asks about, by the hand-off in its page's address. */
function isMerchantsForm(mch_list: string | undefined) {
  const shops = readJson<unknown>(mch_list)
  return Array.isArray(shops) && shops.some((shop) => Number(shop?.mch_id) > 0)
}

/** A merchant makes up these pages, or the bar at their foot, and the mall answers for none of their links. */
export function isOnShopPage(): boolean {
  const route = routeOf(topPage.value)
  const { mch_id, mch_list } = topPage.value?.query ?? {}
  if (route === '/pages/goods/list') return Boolean(mch_id)
  if (route === '/pages/goods/goods-form') return isMerchantsForm(mch_list)
  return /^\/plugins\/mch\/(shop|cat)\//.test(route)
}

function openOutside(outsidePage: OutsidePage) {
  const opener = topPage.value
  if (opener) opener.lent = { ...opener.lent, outsidePage }
  openPage(buildAddress('/pages/web/web', { url: outsidePage.url }))
}

/** Opens an outside page for a link that somebody has tapped in a text. What a merchant has written leads there only after a question. */
export function openLinkedPage(url: string, isMerchants = false) {
  if (isMerchants || isOnShopPage()) openPage(buildAddress('/pages/web/web', { url }))
  else openOutside({ url })
}

/** Opens an outside page whose address the mall configured, or a shop for its own customer service. */
export const openConfiguredPage = (url: string, by: 'mall' | 'shop' = 'mall') => openOutside({ url, by })
