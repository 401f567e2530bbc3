import { inTab } from '@/core/base/storage'
import { OUTSIDE, type OutsidePage } from '@/core/screens/outside'
import type { Page } from '@/core/screens/page'
import { pages } from '@/core/screens/stack'
import { personHere } from '@/core/store/person'
import { goodsCard, type GoodsCard } from './outside-address'

/*
 * What an outside page may do follows from who has opened it, under the mall's address and in its full size:
 *
 * |                                                           | asks first | learns who the visitor is | keeps its origin on the mall's own host |
 * | the mall, by its settings                                 |            | yes                       | yes                                     |
 * | a shop, for its own customer service                      |            | yes                       |                                         |
 * | a link that somebody has tapped in the mall's texts       |            |                           |                                         |
 * | an address, which anybody can write, or a merchant's link | yes        |                           |                                         |
 */

export interface Opened extends OutsidePage {
  /** The goods that the visitor came from. */
  card?: GoodsCard
}

/** Phones load pages anew while another app is open. Who has opened this one is gone then, so the tab remembers it for each person. */
const remembered = () => OUTSIDE + personHere()

function cardBelow(page: Page) {
  const goods = page.offered<Parameters<typeof goodsCard>[0]>('goods')
  return goods && goodsCard(goods, pages.at(-2)?.route === '/plugins/integral_mall/goods/goods')
}

/** Who has opened a page at this address; nobody where it came with a link, also with one that somebody has agreed to before. */
export function openedBy(page: Page, url: string): Opened | undefined {
  const lent = page.offered<OutsidePage>('outsidePage')
  if (lent?.url === url) return { ...lent, card: cardBelow(page) }
  const before = page.isReopened ? inTab((storage) => JSON.parse(storage.getItem(remembered())!) as Opened | null) : undefined
  return before?.url === url ? before : undefined
}

export const rememberOpened = (opened: Opened) => inTab((storage) => storage.setItem(remembered(), JSON.stringify(opened)))

export const learnsVisitor = ({ by }: Opened) => by !== undefined

/** A page of the mall's own host that kept its origin could break out of its frame, and read who is signed in. */
export const keepsOrigin = ({ by }: Opened, address: URL) => by === 'mall' || address.origin !== location.origin
