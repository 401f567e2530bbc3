import type { GoodsListItem } from '@/core/records/goods'

/** About how many signs of a name fit into a card's line. */
const LINE = 12

/** How tall a card becomes beyond its picture, in lines. */
const lines = ({ name = '', is_level }: GoodsListItem) => (name.length > LINE ? 2 : 1) + (is_level ? 1 : 0) + 10

/** Lays goods out in two columns, each next one where there is more room. Those that stand keep their place as the list grows. */
export function inColumns(list: GoodsListItem[]): [GoodsListItem[], GoodsListItem[]] {
  const columns: [GoodsListItem[], GoodsListItem[]] = [[], []]
  const heights = [0, 0]
  for (const item of list) {
    const side = heights[1]! < heights[0]! ? 1 : 0
    columns[side].push(item)
    heights[side]! += lines(item)
  }
  return columns
}
