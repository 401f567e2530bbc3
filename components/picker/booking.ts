import { dayText } from '@/core/base/time'
import type { FormConfig, GoodsSpecification, Money, SkuRow } from '@/core/records/goods'

/** Days are texts such as "2026-01-31", which sort and compare as they are. */
export interface Booking {
  before: string
  /** The last day of a range, or the day of leaving where nights count. */
  after?: string
}

export interface Month {
  year: number
  /** 1 to 12. */
  month: number
  text: string
}

const MONTHS_AHEAD = 6

export const today = (now = new Date()) => dayText(now.getFullYear(), now.getMonth() + 1, now.getDate())
export const dayAfter = (day: string, days = 1) => new Date(Date.parse(day) + days * 86_400_000).toISOString().slice(0, 10)

export const isBooked = ({ type, form_config }: Partial<GoodsSpecification>) =>
  type === 'form-goods' && form_config?.form_mode_type === 'calendar'
export const isRange = (config: FormConfig) => Number(config.is_alone) !== 1
const countsNights = (config: FormConfig) => isRange(config) && Number(config.has_kuatian) === 1

/** The months that can be booked, this one first. */
export function monthsAhead(from = today()): Month[] {
  const [year, month] = from.split('-').map(Number) as [number, number]
  return Array.from({ length: MONTHS_AHEAD }, (_, ahead) => {
    const at = month - 1 + ahead
    const its = { year: year + Math.floor(at / 12), month: (at % 12) + 1 }
    return { ...its, text: ahead && its.month === 1 ? `${its.year}年1月` : `${its.month}月` }
  })
}

/** The weeks of a month, Sunday first; places outside it are empty. */
export function monthWeeks({ year, month }: Pick<Month, 'year' | 'month'>): (string | undefined)[][] {
  const first = new Date(Date.UTC(year, month - 1, 1)).getUTCDay()
  const days = new Date(Date.UTC(year, month, 0)).getUTCDate()
  return Array.from({ length: Math.ceil((first + days) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      const date = week * 7 + weekday - first + 1
      return date >= 1 && date <= days ? dayText(year, month, date) : undefined
    }),
  )
}

/** Every day of the booking, the day of leaving included. */
export function bookedDays({ before, after = before }: Booking): string[] {
  const days = [before]
  while (days.at(-1)! < after) days.push(dayAfter(days.at(-1)!))
  return days
}

/** The days that are paid for: nights have none for the day of leaving. */
export const paidDays = (booking: Booking, config: FormConfig) => bookedDays(booking).slice(0, countsNights(config) ? -1 : undefined)

/** Whether the booking says all that the goods need. */
export const isComplete = (booking: Booking | undefined, config: FormConfig): booking is Booking =>
  booking !== undefined && (!countsNights(config) || booking.after !== undefined)

/** What a tap on a day makes of the booking: a first tap begins, a later day ends the range, everything else begins anew. */
export function tapDay(booking: Booking | undefined, day: string, config: FormConfig): Booking {
  const ends = isRange(config) && booking && !booking.after && day > booking.before
  return ends ? { before: booking.before, after: day } : { before: day }
}

const times = (price: Money, days: number) => (Number(price) * days).toFixed(2)

/** The variant at the price of the whole booking. */
export function bookedRow(row: SkuRow, booking: Booking, config: FormConfig): SkuRow {
  const days = paidDays(booking, config).length
  const price = times(row.price, days)
  return { ...row, price, calc_price: price, ...(row.price_member !== undefined && { price_member: times(row.price_member, days) }) }
}

/** What the checkout is told: the booking, and for each of its days the price. */
export function bookingParam(booking: Booking, config: FormConfig, price: Money) {
  const paid = paidDays(booking, config)
  return {
    before: booking.before,
    after: booking.after ?? booking.before,
    day: paid.length,
    is_alone: Number(config.is_alone),
    has_kuatian: Number(config.has_kuatian),
    place_unit: config.place_unit,
    data: bookedDays(booking).map((day) => ({ [day]: paid.includes(day) ? String(price) : '0.00' })),
  }
}
