import { ListStyle } from './card-layout'

export type BuyControl = 'text' | 'cart' | 'add'

interface Wish {
  listStyle: number
  goodsStyle?: number
  showBuyBtn?: boolean
  buyBtn?: BuyControl
  /** Under categories, cards in three columns can have the same buttons as those in two. */
  isInCategory?: boolean
}

/**
 * The button with which a card of the recommended goods is bought. Narrow cards always have one, but never one with
 * words; compact cards have none.
 */
export function buyControl({ listStyle, goodsStyle = 1, showBuyBtn, buyBtn = 'cart', isInCategory }: Wish): BuyControl | undefined {
  const isNarrow = listStyle === ListStyle.sideways || (listStyle === ListStyle.three && !isInCategory)
  if (!isNarrow && !showBuyBtn) return undefined
  if (listStyle !== ListStyle.row && goodsStyle > 2) return undefined
  return isNarrow && buyBtn === 'text' ? undefined : buyBtn
}
