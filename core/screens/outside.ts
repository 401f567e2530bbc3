import { buildAddress, readAddress } from './address'
import { openPage, topPage } from './stack'

const WEB_PAGE = '/pages/web/web'

/**
 * Opens an outside page whose address the mall configured, such as its customer service. Only such a page learns who
 * the visitor is; what comes from a link or a text is opened like any other page and learns nothing.
 * Takes the outside address, or the in-app one that holds it as `url`.
 */
export function openConfiguredPage(address: string) {
  const url = address.startsWith(WEB_PAGE) ? readAddress(address).query.url : address
  const opener = topPage.value
  if (opener) opener.offer = { ...opener.offer, configuredPage: url }
  openPage(buildAddress(WEB_PAGE, { url }))
}
