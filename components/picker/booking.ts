import { daysFrom, monthAfter, monthOf, tapRange, today, type DayRange, type Month } from '@/core/forms/days'
import type { FormConfig, GoodsSpecification, Money, SkuRow } from '@/core/records/goods'
import { isGiven } from '@/core/ui/price'

/** The first day, and the last or, where nights count, the day of leaving. */
export type Booking = DayRange

export interface NamedMonth extends Month {
  text: string
}

const MONTHS_AHEAD = 6

/** How an item is booked or made to measure. Some back ends tell it on the item itself. */
export const bookingForm = (goods: Partial<GoodsSpecification>): FormConfig | undefined =>
  goods.type === 'form-goods' ? (goods.form_config ?? goods) : undefined
export const isBooked = (config?: FormConfig): config is FormConfig => config?.form_mode_type === 'calendar'
export const isRange = (config: FormConfig) => config.is_alone !== 1
const countsNights = (config: FormConfig) => isRange(config) && config.has_kuatian === 1

/** The months that can be booked, this one first. */
export const monthsAhead = (from = today()): NamedMonth[] =>
  Array.from({ length: MONTHS_AHEAD }, (_, ahead) => {
    const month = monthAfter(monthOf(from), ahead)
    return { ...month, text: ahead && month.month === 1 ? `${month.year}年1月` : `${month.month}月` }
  })

/** Every day of the booking, the day of leaving included. */
const bookedDays = ({ before, after }: Booking) => daysFrom(before, after)

/** The days that are paid for: nights have none for the day of leaving. */
export const paidDays = (booking: Booking, config: FormConfig) => bookedDays(booking).slice(0, countsNights(config) ? -1 : undefined)

/** Whether the booking says all that the goods need. */
export const isComplete = (booking: Booking | undefined, config: FormConfig): booking is Booking =>
  booking !== undefined && (!countsNights(config) || booking.after !== undefined)

/** What a tap on a day makes of the booking. */
export const tapDay = (booking: Booking | undefined, day: string, config: FormConfig): Booking =>
  isRange(config) ? tapRange(booking, day) : { before: day }

const times = (price: Money, days: number) => (Number(price) * days).toFixed(2)

/** The variant at the price of the whole booking. */
export function bookedRow(row: SkuRow, booking: Booking, config: FormConfig): SkuRow {
  const days = paidDays(booking, config).length
  const price = times(row.price, days)
  return { ...row, price, calc_price: price, ...(isGiven(row.price_member) && { price_member: times(row.price_member, days) }) }
}

/** What the checkout is told: the booking, and for each of its days the price. */
export function bookingParam(booking: Booking, config: FormConfig, price: Money) {
  const paid = paidDays(booking, config)
  return {
    before: booking.before,
    after: booking.after ?? booking.before,
    day: paid.length,
    is_alone: isRange(config) ? 0 : 1,
    has_kuatian: config.has_kuatian,
    place_unit: config.place_unit,
    data: bookedDays(booking).map((day) => ({ [day]: paid.includes(day) ? String(price) : '0.00' })),
  }
}
