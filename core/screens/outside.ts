import { buildAddress } from './address'
import { openPage, topPage } from './stack'

/**
 * Opens an outside page whose address the mall configured, such as its customer service. Only such a page learns who
 * the visitor is; what comes from a link or a text is opened like any other page and learns nothing.
 */
export function openConfiguredPage(url: string) {
  const opener = topPage.value
  if (opener) opener.lent = { ...opener.lent, configuredPage: url }
  openPage(buildAddress('/pages/web/web', { url }))
}
