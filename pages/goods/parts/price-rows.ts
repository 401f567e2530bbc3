import type { CheckoutMch } from '@/core/records/checkout'
import type { AttrGroup } from '@/core/records/goods'
import { readJson, type Query } from '@/core/screens/address'

export interface PriceRow {
  label: string
  value: string
}

const listOf = <T>(value: unknown): T[] => (Array.isArray(value) ? value : [])

/** What the price of goods stands for: specification, booked days and quantity, in groups. */
export function priceRows({ mch_list, attr_groups, date, stock = '' }: Query): PriceRow[][] {
  const [shop] = listOf<CheckoutMch>(readJson(mch_list))
  const groups = listOf<AttrGroup>(readJson(attr_groups))
  const attrs = listOf<{ attr_group_id: number; attr_id: number }>(shop?.goods_list?.[0]?.attrs)
  const chosen = attrs.flatMap(({ attr_group_id, attr_id }) =>
    groups
      .filter((group) => group.attr_group_id === attr_group_id)
      .flatMap(({ attr_group_name, attr_list }) =>
        attr_list.filter((value) => value.attr_id === attr_id).map(({ attr_name }) => ({ label: attr_group_name, value: attr_name })),
      ),
  )
  const days = listOf<Record<string, string>>(readJson<{ data?: unknown }>(date)?.data).flatMap((day) => Object.entries(day))
  return [
    ...(chosen.length ? [chosen] : []),
    ...(days.length ? [[{ label: '预约时间', value: '' }, ...days.map(([label, price]) => ({ label, value: `￥${price}` }))]] : []),
    [{ label: '数量', value: stock }],
  ]
}
