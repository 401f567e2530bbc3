/** An exact number, as a fraction of two whole numbers. `under` is above 0, and a power of ten as long as nothing was divided. */
export type Exact = readonly [over: bigint, under: bigint]

/** Reads "12.5"; undefined for what is no plain decimal number. */
export function exact(value: unknown): Exact | undefined {
  const [, whole = '', fraction = ''] = /^(?=.*\d)(\d*)\.?(\d*)$/.exec(String(value ?? '').trim()) ?? []
  return whole || fraction ? [BigInt(whole + fraction), 10n ** BigInt(fraction.length)] : undefined
}

export const plus = ([a, b]: Exact, [c, d]: Exact): Exact => (b === d ? [a + c, b] : [a * d + c * b, b * d])
export const minus = (one: Exact, [c, d]: Exact): Exact => plus(one, [-c, d])
export const times = ([a, b]: Exact, [c, d]: Exact): Exact => [a * c, b * d]
export const over = ([a, b]: Exact, [c, d]: Exact): Exact | undefined => (c === 0n ? undefined : c < 0n ? [-a * d, -b * c] : [a * d, b * c])
export const isAbove = ([a, b]: Exact, [c, d]: Exact) => a * d > c * b

/** As text with at most so many decimals; further ones are cut, never rounded, and zeros at the end left out. */
export function cut([a, b]: Exact, decimals = 2): string {
  const digits = ((a * 10n ** BigInt(decimals)) / b).toString().padStart(decimals + 1, '0')
  const point = digits.length - decimals
  return `${digits.slice(0, point)}.${digits.slice(point)}`.replace(/\.?0*$/, '')
}

/** The number with all of its decimals: 19.90 × 3 is "59.7". */
export const decimalText = (value: Exact) => cut(value, Math.max(1, value[1].toString().length))

/** The product of two amounts with two decimals; 0 where one is missing. */
export function FloatMul(a: unknown, b: unknown): string {
  const [one, other] = [exact(a), exact(b)]
  return one && other ? cut(times(one, other)) : '0'
}
