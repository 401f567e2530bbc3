import type { OutsidePage } from '@/core/links/outside'
import type { Page } from '@/core/screens/page'
import { pages } from '@/core/screens/stack'
import { keepWith, openedWith } from '@/core/store/open-with'
import { goodsCard, type GoodsCard } from './outside-address'

/*
 * What an outside page may do follows from who has opened it, under the mall's address and in its full size:
 *
 * |                                                           | asks first | learns who the visitor is | keeps its origin on the mall's own host |
 * | the mall, by its settings                                 |            | yes                       | yes                                     |
 * | a shop, for its own customer service                      |            | yes                       |                                         |
 * | a link that somebody has tapped in the mall's texts       |            |                           |                                         |
 * | an address, which anybody can write, or a merchant's link | yes        |                           |                                         |
 *
 * The address that opens tells no more than the first host, which may lead on to the mall's own. So nothing that people have
 * uploaded may run there as a page.
 */

export interface Opened extends OutsidePage {
  /** The goods that the visitor came from. */
  card?: GoodsCard
}

function cardBelow(page: Page) {
  const goods = page.offered<Parameters<typeof goodsCard>[0]>('goods')
  return goods && goodsCard(goods, pages.at(-2)?.route === '/plugins/integral_mall/goods/goods')
}

/** Who has opened a page; nobody where its address came with a link, also with one that somebody has agreed to before. */
export function openedBy(page: Page): Opened | undefined {
  const opened = openedWith<Opened>(page)
  return opened && { card: cardBelow(page), ...opened }
}

/** Phones load pages anew while another app is open. Nobody is asked again then, and the service still sees the goods. */
export const rememberOpened: (page: Page, opened: Opened) => void = keepWith

export const learnsVisitor = ({ by }: Opened) => by !== undefined

/** A page of the mall's own host that kept its origin could break out of its frame, and read who is signed in. */
export const keepsOrigin = ({ by }: Opened, address: URL) => by === 'mall' || address.origin !== location.origin
