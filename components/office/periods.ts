import type { ListPeriod } from '@/core/records/office'

// Lists, the owner's figures and the chart number the same periods each in their own way.
export const listPeriods = ['汇总', '今日', '昨日', '7日', '自定义'].map((name, id) => ({ id, name }))
export const figurePeriods = ['今日', '昨日', '7日', '30日'].map((name, at) => ({ id: at + 1, name }))
export const chartPeriods = ['今日', '昨日', '7日', '30日'].map((name, id) => ({ id, name }))

export const CUSTOM = 4

/** What a list calls its period. */
export const periodName = ({ time }: ListPeriod) => listPeriods[time]?.name ?? listPeriods[CUSTOM]!.name
