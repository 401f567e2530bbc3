type Amount = number | string | undefined

/** Whether there is a price at all. One that is missing is never free. */
export const isGiven = (value: Amount): value is number | string => value !== undefined && value !== ''

/** Whether a list price says anything: whoever has none to cross out leaves it at 0, and one below the price was forgotten. */
export const isListPrice = (value: Amount, price?: Amount) => Number(value) > 0 && !(Number(value) < Number(price))

export interface SplitPrice {
  /** The integer part, "免费" for zero, or a whole wording. */
  priceInt: string
  /** The point and the decimals, and "w" behind ten thousands. */
  priceFloat: string
}

const TEN_THOUSAND = 10_000

/** Divides by ten thousand and rounds halves up; counting in whole steps keeps binary fractions from tipping a half. */
function inTenThousands(amount: number, decimals: number): string {
  const steps = 10 ** decimals
  return (Math.round((amount * steps) / TEN_THOUSAND) / steps).toFixed(decimals)
}

/** Splits a price, so that its decimals can be written smaller. Wordings and negative amounts stay whole. */
export function handlePrice(value: Amount, decimals = 2): SplitPrice {
  if (value === undefined) return { priceInt: '', priceFloat: '' }
  const given = String(value)
  const amount = Number(given)
  if (amount === 0) return { priceInt: '免费', priceFloat: '' }
  const isLarge = amount > TEN_THOUSAND
  const text = isLarge ? inTenThousands(amount, decimals || 2) : given
  const parts = /^\s*(\d*)(?:\.(\d*))?\s*$/.exec(text)
  if (!(amount > 0) || !parts) return { priceInt: given, priceFloat: '' }
  const [, whole, fraction] = parts
  return { priceInt: whole || '0', priceFloat: (fraction ? `.${fraction}` : '') + (isLarge ? 'w' : '') }
}

/** The amount with its unit, "免费" for zero, or nothing where there is none. */
export function priceUnit(value: Amount, unit = '￥', position = 'prev', isFree = true): string {
  if (value === undefined) return ''
  const text = String(value)
  if (isFree && Number(text) === 0) return '免费'
  return position === 'prev' ? unit + text : text + unit
}

/** "+" for money that came in, "-" for money that went out. */
export const priceSymbol = (isIncome: boolean, text: number | string = '') => (isIncome ? '+' : '-') + text

export const priceColor = (isIncome: boolean, income = '#ff4544', spending = '#3fc24c') => (isIncome ? income : spending)

export interface ShownPrice {
  price?: Amount
  min?: Amount
  max?: Amount
  defaultPrice?: Amount
}

/** The text of a price tag: a range, one price, or the goods' own; "-1" stands for a price that is not shown. */
export function shownPrice({ price, min, max, defaultPrice }: ShownPrice): string {
  if (isGiven(price)) return String(price)
  const ends = [min, max].filter(isGiven)
  if (!ends.length) return String(defaultPrice ?? '')
  if (ends.some((end) => Number(end) === -1)) return '-1'
  return Number(ends[0]) === Number(ends.at(-1)) ? String(ends[0]) : ends.join('-')
}
