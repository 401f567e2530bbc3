import { buildAddress } from './address'
import { openPage, topPage } from './stack'

/**
 * An outside page that a page of the mall has opened. An address that came with a link has no such record, and the
 * visitor is asked before it opens.
 */
export interface OutsidePage {
  url: string
  /** Only a page that the mall configured, such as its customer service, learns who the visitor is. */
  isConfigured: boolean
}

function openOutside(outsidePage: OutsidePage) {
  const opener = topPage.value
  if (opener) opener.lent = { ...opener.lent, outsidePage }
  openPage(buildAddress('/pages/web/web', { url: outsidePage.url }))
}

/** Opens an outside page for a link that somebody has tapped, in an article or a review. */
export const openLinkedPage = (url: string) => openOutside({ url, isConfigured: false })

/** Opens an outside page whose address the mall configured. */
export const openConfiguredPage = (url: string) => openOutside({ url, isConfigured: true })
