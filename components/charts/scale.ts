/** The round number at the top of a chart: a 1, 2, 2.5, 4, 5 or 8 with noughts, not below the highest column. */
export function roundTop(highest: number): number {
  if (!(highest > 0)) return 1
  const unit = 10 ** Math.floor(Math.log10(highest))
  return [1, 2, 2.5, 4, 5, 8, 10].map((step) => step * unit).find((top) => top >= highest * (1 - 1e-9))!
}

/** Short enough for the side of a chart: "1.5万", "800", "0.5". */
export const shortNumber = (value: number) => (value >= 10000 ? `${+(value / 10000).toFixed(2)}万` : String(+value.toFixed(2)))

/** Which columns carry their name below, so that names have room: evenly spread, the last one always. */
export function isNamed(index: number, count: number, room: number): boolean {
  const step = Math.ceil(count / Math.max(1, room))
  return (count - 1 - index) % step === 0
}
