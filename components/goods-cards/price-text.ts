export interface PriceText {
  /** What stands before the amount, such as "￥". */
  label: string
  /** The whole units, or the whole text where there is no amount to split. */
  amount: string
  rest: string
  isSplit: boolean
  /** A price in points stays in one piece. */
  isIntegral: boolean
}

/** Ready price text in the parts that are set in different sizes. */
export function splitPriceText(text = ''): PriceText {
  const isIntegral = text.includes('积分')
  const [, label, amount, rest] = (!isIntegral && /^(\D*)(\d+)(\D.*)?$/.exec(text.trim())) || []
  return { label: label ?? '', amount: amount ?? text, rest: rest ?? '', isSplit: amount !== undefined, isIntegral }
}
