/** The order of a goods list, as the back end takes it. */
export interface GoodsSort {
  /** 1 the mall's order, 2 newest, 3 by price, 4 by sales. */
  sort: number
  /** By price: 1 cheapest first, 2 dearest first; -1 for the other orders. */
  sort_type: number
}

/** What a tap on an order makes of the present one. Prices turn around with each tap, the others stay as they are. */
export function nextSort(now: GoodsSort, sort: number): GoodsSort {
  if (sort === 3) return { sort, sort_type: now.sort_type === 1 ? 2 : 1 }
  return now.sort === sort ? now : { sort, sort_type: -1 }
}
