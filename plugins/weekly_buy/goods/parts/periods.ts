import { ownPrice } from '@/components/picker/choice'
import { toCents, toYuan } from '@/core/base/money'
import type { Money, SkuRow } from '@/core/records/goods'
import type { DeliveryOption, PeriodGroup, WeeklySetting } from '@/core/records/weekly-buy'

export const groupText = ({ title, number }: PeriodGroup) => title || `${number}期`

/** From so many delivery days on, they are chosen on a page of their own. */
const MANY = 8

/** The options that stand in the picker; nothing where they fill a page, or where only the page knows them. */
export const shownOptions = ({ list }: WeeklySetting) => (list?.length && list.length < MANY ? list : undefined)

/** The first delivery, where that says enough; rhythms with many days are better explained on a page. */
export function leastTime({ week_type, type_list }: WeeklySetting, week: DeliveryOption | undefined): string | undefined {
  const isPlain = week_type && type_list && (week_type < 6 || (week_type === 6 && type_list.length < 6))
  return isPlain ? week?.least_time : undefined
}

/** What one issue costs in the chosen variant. */
export function issuePrice(group: PeriodGroup | undefined, checked: SkuRow | null, level_show?: number): Money | undefined {
  const row = group?.attr.find(({ id }) => id === checked?.id)
  return row && ownPrice({ level_show }, row)
}

export const totalOf = (price: Money | undefined, pieces: number, issues: number) => toYuan(toCents(price) * pieces * issues)
