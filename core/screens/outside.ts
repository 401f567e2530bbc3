import { buildAddress } from './address'
import { openPage, topPage } from './stack'

/**
 * An outside page that a page of the mall has opened. An address that came with a link has no such record, and the
 * visitor is asked before it opens.
 */
export interface OutsidePage {
  url: string
  /** Who has configured its address. Only such a page, like customer service, learns who the visitor is. */
  by?: 'mall' | 'shop'
}

function openOutside(outsidePage: OutsidePage) {
  const opener = topPage.value
  if (opener) opener.lent = { ...opener.lent, outsidePage }
  openPage(buildAddress('/pages/web/web', { url: outsidePage.url }))
}

/** Opens an outside page for a link that somebody has tapped, in an article or a review. */
export const openLinkedPage = (url: string) => openOutside({ url })

/** Opens an outside page whose address the mall configured, or a shop for its own customer service. */
export const openConfiguredPage = (url: string, by: 'mall' | 'shop' = 'mall') => openOutside({ url, by })
