import type { AttrGroup, SkuValue } from '@/core/records/goods'
import type { SkuEditRow, Specifications } from '@/core/records/office-goods'
import { isAmount } from '@/core/base/money'

export const MOST_GROUPS = 5
/** More rows than this are nobody's intention, and no phone could show them. */
const MOST_ROWS = 1000

// Drafts hold names of an earlier load.
let last = -Date.now()
/** Names a new group or value until it is stored. */
export const newId = () => --last

/** Names a row by its values: new ones have no id yet. */
export const variantKey = ({ attr_list }: Pick<SkuEditRow, 'attr_list'>) =>
  attr_list.map(({ attr_group_id, attr_id }) => `${attr_group_id}:${attr_id}`).sort().join()

/** A stored row whose values are known by their ids. Some back ends write the names alone. */
export function identified(row: SkuEditRow, groups: AttrGroup[]): SkuEditRow {
  const attr_list = row.attr_list.map((value) => {
    const group = groups.find(({ attr_group_name }) => attr_group_name === value.attr_group_name)
    const known = group?.attr_list.find(({ attr_name }) => attr_name === value.attr_name)
    const ids = known && { attr_group_id: group!.attr_group_id, attr_id: known.attr_id }
    return { ...ids, ...value }
  })
  return { ...row, attr_list }
}

/** A variant of which nothing is known yet. */
export const emptyRow = { id: 0, price: '', stock: '', no: '', bar_code: '', weight: '' }

const numberOfRows = (groups: AttrGroup[]) => (groups.length ? groups.reduce((number, { attr_list }) => number * attr_list.length, 1) : 0)

/**
 * One row for each combination of the groups' values. What was known of a combination stays with it, under whatever
 * names its values have now; carts and orders refer to these rows.
 */
export function variantRows(groups: AttrGroup[], known: SkuEditRow[]): SkuEditRow[] {
  const number = numberOfRows(groups)
  if (!number || number > MOST_ROWS) return []
  const combinations = groups.reduce<SkuValue[][]>(
    (rows, { attr_list, attr_group_id, attr_group_name }) =>
      rows.flatMap((row) => attr_list.map(({ attr_id, attr_name }) => [...row, { attr_group_id, attr_group_name, attr_id, attr_name }])),
    [[]],
  )
  const earlier = new Map(known.map((row) => [variantKey(row), row]))
  return combinations.map((attr_list) => ({ ...emptyRow, ...earlier.get(variantKey({ attr_list })), attr_list }))
}

/** What is wrong with names in a list, told as "规格名不能为空"; undefined when each is there once. */
export function faultInNames(names: string[], what: string): string | undefined {
  const trimmed = names.map((name) => name.trim())
  if (trimmed.includes('')) return `${what}不能为空`
  const twice = trimmed.find((name, at) => trimmed.indexOf(name) !== at)
  return twice && `${what}“${twice}”重复了`
}

const variantNames = ({ attr_list }: Pick<SkuEditRow, 'attr_list'>) => attr_list.map(({ attr_name }) => attr_name).join('、')

export const isWhole = (value: number | string) => /^\d{1,9}$/.test(String(value))

/** What keeps rows from being sold. */
export function faultInRows(rows: SkuEditRow[]): string | undefined {
  for (const row of rows) {
    if (row.price === '') return `请输入“${variantNames(row)}”的售价`
    if (!isAmount(String(row.price))) return `“${variantNames(row)}”的售价应为最多两位小数的金额`
    if (row.stock === '') return `请输入“${variantNames(row)}”的库存`
    if (!isWhole(row.stock)) return `“${variantNames(row)}”的库存应为整数`
    if (row.weight !== '' && !/^\d{1,9}(\.\d{1,3})?$/.test(String(row.weight))) return `“${variantNames(row)}”的重量应为数字`
  }
  return undefined
}

/** What is wrong with the groups themselves. */
export function faultInGroups(groups: AttrGroup[]): string | undefined {
  if (!groups.length) return '请先增加规格'
  const fault = faultInNames(groups.map((group) => group.attr_group_name), '规格名')
  if (fault) return fault
  for (const { attr_group_name, attr_list } of groups) {
    if (!attr_list.length) return `请添加“${attr_group_name}”的规格值`
    const wrong = faultInNames(attr_list.map((value) => value.attr_name), '规格值')
    if (wrong) return wrong
  }
  return numberOfRows(groups) > MOST_ROWS ? `规格组合不能超过${MOST_ROWS}个` : undefined
}

export const faultIn = ({ attr_groups, attr }: Specifications) => faultInGroups(attr_groups) ?? faultInRows(attr)

/** The rows that have the chosen value of each group; a group without one takes all. */
export const rowsChosen = (rows: SkuEditRow[], chosen: Map<number, number>) =>
  rows.filter(({ attr_list }) => attr_list.every(({ attr_group_id, attr_id }) => (chosen.get(attr_group_id) ?? attr_id) === attr_id))

/** What can be typed for a row, or for several at once. */
export type RowField = 'price' | 'stock' | 'no' | 'bar_code' | 'weight'

/** Writes what was typed into the rows that are meant; fields that were left empty change nothing. */
export function fillRows(rows: SkuEditRow[], typed: Partial<Record<RowField, string>>) {
  const filled = Object.fromEntries(Object.entries(typed).filter(([, value]) => value !== ''))
  for (const row of rows) Object.assign(row, filled)
}
