/** Cuts a list into parts of a size; the last may be shorter. */
export function splitInRows<T>(list: T[], size: number): T[][] {
  const parts: T[][] = []
  for (let at = 0; at < list.length; at += size) parts.push(list.slice(at, at + size))
  return parts
}

/**
 * The entries that the home layout's icon grid shows, page by page. `rows` -1 puts all on one page; without
 * `scroll` there is only the first page.
 */
export function iconPages<T>(entries: T[], columns: number, rows: number, scroll: boolean): T[][] {
  if (!scroll && rows === -1) return entries.length ? [entries] : []
  const pages = splitInRows(entries, rows === -1 ? entries.length || 1 : columns * rows)
  return scroll ? pages : pages.slice(0, 1)
}

/**
 * The space before each entry of a sideways row, in rpx: up to four entries fill the width evenly, more leave
 * the last one half in sight, which shows that there is more.
 */
export function gapOf(visible: number): number {
  const gap = visible < 5 ? (750 - 100 * visible) / (visible + 1) : (800 - 100 * visible) / visible
  return Math.max(0, gap)
}

/** Many entries side by side leave room for four characters, fewer for five. */
export const shortName = (name: string | undefined, beside: number) => [...(name ?? '')].slice(0, beside > 5 ? 4 : 5).join('')
