import { parseAddress } from '@/core/base/since-2021'
import { $storage } from '@/core/base/storage'
import { buildAddress } from '@/core/screens/address'
import { openPage, routeOf, topPage } from '@/core/screens/stack'
import { openWith, type Move } from '@/core/store/open-with'

/**
 * With this a page of the mall opens an outside page. An address that came with a link has no such record, and the
 * visitor is asked before it opens.
 */
export interface OutsidePage {
  /** Who has configured its address. Only such a page, like customer service, learns who the visitor is. */
  by?: 'mall' | 'shop'
}

/** The mall's own goods whose forms the picker has opened. Anybody can write a form's address, so that says nothing of whose it is. */
const ownForms = new Set<string>()
export const answerForForm = (goodsId: number) => void ownForms.add(String(goodsId))

/** A merchant makes up these pages, or the bar at their foot, and the mall answers for none of their links. */
export function isOnShopPage(): boolean {
  const route = routeOf(topPage.value)
  const { mch_id, goods_id = '' } = topPage.value?.query ?? {}
  if (route === '/pages/goods/list') return Boolean(mch_id)
  if (route === '/pages/goods/goods-form') return !ownForms.has(goods_id)
  return /^\/plugins\/mch\/(shop|cat)\//.test(route)
}

const webPage = (url: string) => buildAddress('/pages/web/web', { url })

/** Articles of official accounts only open in the browser window itself. */
export const isArticle = (address: URL | undefined): address is URL => /^https?:\/\/mp\.weixin\.qq\.com\//.test(address?.href ?? '')

/**
 * An article opens from the page that leads to it, which the browser keeps whole for whoever comes back. By way of the mall's page
 * for outside addresses, they would wait for the whole mall anew.
 */
function openOutside(url: string, record: OutsidePage, move: Move = openPage) {
  const address = parseAddress(url)
  if (move !== openPage || !isArticle(address)) return openWith(webPage(url), record, move)
  $storage.setStorageSync('_USER_SIGN', true)
  // Not the text itself: from the mall's page, "https:mp.weixin.qq.com/" leads to a path of the mall's own host.
  location.href = address.href
}

/** Opens an outside page for a link that somebody has tapped in a text. What a merchant has written leads there only after a question. */
export function openLinkedPage(url: string, isMerchants = false) {
  if (isMerchants || isOnShopPage()) openPage(webPage(url))
  else openOutside(url, {})
}

/** Opens an outside page whose address the mall configured, or a shop for its own customer service. */
export const openConfiguredPage = (url: string, by: 'mall' | 'shop' = 'mall', move?: Move) => openOutside(url, { by }, move)
