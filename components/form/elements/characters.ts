/** The signs that phones draw as pictures, by their code. */
const drawn: [from: number, to: number][] = [
  [0xa9, 0xa9], [0xae, 0xae], [0x2100, 0x27ff], [0x2934, 0x2935], [0x2b05, 0x2b07], [0x2b1b, 0x2b1c], [0x2b50, 0x2b50], [0x2b55, 0x2b55],
  [0x3030, 0x3030], [0x303d, 0x303d], [0x3297, 0x3299], [0x1d000, 0x1f77f],
]
const isEmoji = (sign: string) => drawn.some(([from, to]) => sign.codePointAt(0)! >= from && sign.codePointAt(0)! <= to)

/** A text's length as people count it. */
export const signsIn = (text: string) => [...text].length

/**
 * How many units a field may hold so that its text has at most `max` signs: some signs take two units. While there is
 * room the limit is far away, so that nothing is cut in the middle of a word being typed.
 */
export function unitLimit(text: string, max: number): number {
  const signs = [...text]
  if (signs.length < max) return max * 10
  return isEmoji(signs.at(-1) ?? '') ? text.length : max + signs.filter(isEmoji).length
}
