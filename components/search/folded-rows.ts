export interface Rows {
  /** Width of a row. */
  line: number
  gap: number
  /** Width of the mark that unfolds the rest. */
  mark: number
  rows: number
}

/** How many of the entries show while their rows are folded: all, or as many as leave the last row room for the mark. */
export function countFolded(widths: number[], { line, gap, mark, rows }: Rows): number {
  const starts: number[] = []
  let row = 1
  let next = 0
  for (const width of widths) {
    if (next > 0 && next + width > line) {
      row++
      next = 0
    }
    if (row > rows) {
      let count = starts.length
      while (starts[count - 1] + widths[count - 1] + gap + mark > line) {
        count--
        // That was the last entry of its row, so the mark has the row to itself.
        if (starts[count] === 0) break
      }
      return count
    }
    starts.push(next)
    next += width + gap
  }
  return widths.length
}
