import { ListStyle } from './card-layout'

export type BuyControl = 'text' | 'cart' | 'add'

interface Wish {
  listStyle: number
  goodsStyle?: number
  showBuyBtn?: boolean
  buyBtn?: BuyControl
  /** The cards stand under categories, which leaves three columns as much choice as two. */
  isInCategory?: boolean
}

/** What a card of the recommended goods is bought with. Narrow cards know no switch and no words; compact ones have no button. */
export function buyControl({ listStyle, goodsStyle = 1, showBuyBtn, buyBtn = 'cart', isInCategory }: Wish): BuyControl | undefined {
  const isNarrow = listStyle === ListStyle.Sideways || (listStyle === ListStyle.Three && !isInCategory)
  if (!isNarrow && !showBuyBtn) return undefined
  if (listStyle !== ListStyle.Row && goodsStyle > 2) return undefined
  return isNarrow && buyBtn === 'text' ? undefined : buyBtn
}
