import { addressOfPage, pages, routeOf, tabAddressOf, topPage } from './stack'

export const $platDiff = {
  /** The current page's route without its query. */
  route: () => routeOf(topPage.value),
  /** The current page's escaped address, which opens it again. */
  routeWithOption: () => (topPage.value ? addressOfPage(topPage.value) : routeOf(undefined)),
  /** The address, with decoded values, of the page at a depth of the stack: comparable with a tab entry's `url`. */
  tabBarUrl: (_: null, pageCount: number) => {
    const page = pages[pageCount - 1]
    return page ? tabAddressOf(page) : ''
  },
}
