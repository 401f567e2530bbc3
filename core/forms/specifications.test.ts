import { expect, test } from 'vitest'
import type { AttrGroup } from '@/core/records/goods'
import type { SkuEditRow } from '@/core/records/office-goods'
import { faultIn, fillRows, rowsChosen, variantKey, variantRows } from './specifications'

/** "1颜色:11红,12蓝" */
const groups = (...texts: string[]) =>
  texts.map((text): AttrGroup => {
    const [, id, name, values] = /^(-?\d+)(\D*):(.*)$/.exec(text)!
    const attr_list = values!.split(',').filter(Boolean).map((value) => {
      const [, attr_id, attr_name] = /^(-?\d+)(.*)$/.exec(value)!
      return { attr_id: Number(attr_id), attr_name: attr_name! }
    })
    return { attr_group_id: Number(id), attr_group_name: name!, attr_list }
  })

const colour = '1颜色:11红,12蓝'
const size = '2尺码:21大,22小'
/** Rows with ids from 1 and prices from 10. */
const stored = (...texts: string[]) => variantRows(groups(...texts), []).map((row, at) => ({ ...row, id: at + 1, price: 10 + at, stock: 0 }))
const short = (rows: SkuEditRow[]) => rows.map(({ id, price, attr_list }) => `${id} ${attr_list.map((one) => one.attr_name).join('')} ${price}`)

test.each([
  ['as it was', stored(colour, size), [colour, size], ['1 红大 10', '2 红小 11', '3 蓝大 12', '4 蓝小 13']],
  ['a value more', stored(colour), ['1颜色:11红,-1绿,12蓝'], ['1 红 10', '0 绿 ', '2 蓝 11']],
  ['a value less', stored(colour, size), ['1颜色:12蓝', size], ['3 蓝大 12', '4 蓝小 13']],
  ['other names, two of them changed round', stored(colour), ['1色彩:11蓝,12红'], ['1 蓝 10', '2 红 11']],
  ['groups changed round', stored(colour, size), [size, colour], ['1 大红 10', '3 大蓝 12', '2 小红 11', '4 小蓝 13']],
  ['a group more', stored(colour), [colour, '-2尺码:-3大'], ['0 红大 ', '0 蓝大 ']],
  ['a group without values', stored(colour), [colour, '-2尺码:'], []],
  ['a value of the same id in another group', stored(colour), ['2尺码:11大'], ['0 大 ']],
  ['no groups', stored(colour), [], []],
  ['far too many', [], ['1a:', '2b:', '3c:'].map((text) => text + Array.from({ length: 40 }, (_, at) => `${at}x${at}`).join()), []],
])('%s', (_, known, now, rows) => {
  expect(short(variantRows(groups(...now), known))).toEqual(rows)
})

test.each([
  [[], {}, '请先增加规格'],
  [['1 :11红'], {}, '规格名不能为空'],
  [[colour, '2颜色:21大'], {}, '规格名“颜色”重复了'],
  [[colour, '2尺码:'], {}, '请添加“尺码”的规格值'],
  [['1颜色:11红,12 红 '], {}, '规格值“红”重复了'],
  [[colour], {}, '请输入“红”的售价'],
  [[colour], { price: '1.234' }, '“红”的售价应为最多两位小数的金额'],
  [[colour], { price: '0' }, '请输入“红”的库存'],
  [[colour], { price: '0', stock: '1.5' }, '“红”的库存应为整数'],
  [[colour], { price: '9.90', stock: '0', weight: 'x' }, '“红”的重量应为数字'],
  [[colour], { price: '9.90', stock: '0', weight: '' }, undefined],
])('%j with %j: %s', (texts, typed, fault) => {
  const attr_groups = groups(...texts)
  const attr = variantRows(attr_groups, [])
  fillRows(attr, typed)
  expect(faultIn({ attr_groups, attr })).toBe(fault)
})

test('rows are narrowed by each group, and filled with what was typed alone', () => {
  const rows = stored(colour, size)
  expect(short(rowsChosen(rows, new Map([[1, 12]])))).toEqual(['3 蓝大 12', '4 蓝小 13'])
  const [row] = rowsChosen(rows, new Map([[1, 12], [2, 21]]))
  fillRows([row!], { price: '', no: 'A1' })
  expect([variantKey(row!), row!.price, row!.no]).toEqual(['1:12,2:21', 12, 'A1'])
})
