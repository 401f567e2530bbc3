import { ownPrice } from '@/components/picker/choice'
import { toCents, toYuan } from '@/core/base/money'
import type { Money, SkuRow } from '@/core/records/goods'
import type { DeliveryOption, PeriodGroup, WeeklyGoods, WeeklySetting } from '@/core/records/weekly-buy'

export const groupText = ({ title, number }: PeriodGroup) => title || `${number}期`

/** From so many delivery days on, they are chosen on a page of their own. */
const MANY = 8

/** The options that stand in the picker; nothing where they fill a page, or where only the page knows them. */
export const shownOptions = ({ list }: WeeklySetting) => (list?.length && list.length < MANY ? list : undefined)

/** The day of the month that an option names, such as "13号". */
const dayIn = ({ week_val }: DeliveryOption) => Number(/(\d+)(?=[号日]|$)/.exec(week_val)?.[1])

/** The option that begins on a day of the month. Where no list tells of it, the day is enough. */
export const optionOn = (day: number, list?: DeliveryOption[]): DeliveryOption =>
  list?.find((one) => dayIn(one) === day)
  ?? list?.find(({ week_key }) => Number(week_key) === day)
  ?? { week_key: String(day), week_val: `${day}号` }

/** The first delivery, where that says enough; rhythms with many days are better explained on a page. */
export function leastTime({ week_type, type_list }: WeeklySetting, week: DeliveryOption | undefined): string | undefined {
  const isPlain = week_type && type_list && (week_type < 6 || (week_type === 6 && type_list.length < 6))
  return isPlain ? week?.least_time : undefined
}

/** The variants at what one issue costs. */
export const rowsIn = (group: PeriodGroup | undefined, goods: Pick<WeeklyGoods, 'attr'>) => (group?.attr?.length ? group.attr : goods.attr)

/** What one issue costs in the chosen variant. */
export function issuePrice(rows: SkuRow[], checked: SkuRow | null, level_show?: number): Money | undefined {
  const row = rows.find(({ id }) => id === checked?.id)
  return row && ownPrice({ level_show }, row)
}

/** A group that names no number of issues is bought as one. */
export const issuesTotal = (price: Money | undefined, pieces: number, issues: number) => toYuan(toCents(price) * pieces * (issues || 1))
