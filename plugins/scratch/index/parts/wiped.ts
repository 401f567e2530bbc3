const CELL = 8

/**
 * How much of a field was wiped, counted in small squares. Reading the pixels back would tell the same, but takes a slow
 * phone longer than a frame.
 */
export function wipedArea(width: number, height: number, radius: number) {
  const columns = Math.ceil(width / CELL)
  const rows = Math.ceil(height / CELL)
  const cells = new Uint8Array(columns * rows)
  let count = 0

  function dot(x: number, y: number) {
    const bound = (value: number, most: number) => Math.max(0, Math.min(most - 1, value))
    for (let row = bound(Math.floor((y - radius) / CELL), rows); row <= bound(Math.floor((y + radius) / CELL), rows); row++) {
      for (let column = bound(Math.floor((x - radius) / CELL), columns); column <= bound(Math.floor((x + radius) / CELL), columns); column++) {
        const [dx, dy] = [(column + 0.5) * CELL - x, (row + 0.5) * CELL - y]
        const at = row * columns + column
        if (cells[at] || dx * dx + dy * dy > radius * radius) continue
        cells[at] = 1
        count++
      }
    }
  }

  /** Wipes from one point to another; answers the share that is wiped by now, 0 to 1. */
  return (fromX: number, fromY: number, toX: number, toY: number): number => {
    const steps = Math.max(1, Math.ceil(Math.hypot(toX - fromX, toY - fromY) / radius))
    for (let step = 0; step <= steps; step++) dot(fromX + ((toX - fromX) * step) / steps, fromY + ((toY - fromY) * step) / steps)
    return count / cells.length
  }
}
