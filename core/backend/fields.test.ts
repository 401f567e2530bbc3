import ts from 'typescript'
import { expect, it } from 'vitest'
import { listFields, numberField, readFields } from './fields'
import fields from './fields.json'

it('reads numbers that a back end writes as text, and leaves all other text alone', () => {
  expect(readFields({ data: { goods: { is_negotiable: '0', name: '12', price: '68.00', attr: [{ attr_id: '3', goods_num: '007' }] } } })).toEqual({
    data: { goods: { is_negotiable: 0, name: '12', price: '68.00', attr: [{ attr_id: 3, goods_num: '007' }] } },
  })
  expect(readFields({ is_default: '1', is_pay: '', has_bg: '1', send_type: '2' })).toEqual({ is_default: '1', is_pay: '', has_bg: 1, send_type: 2 })
  expect(readFields({ ignore_goods: ['101', '7'], tags: ['101'] })).toEqual({ ignore_goods: [101, 7], tags: ['101'] })
  const records = [{ id: 'banner', type: 'goods' }, { id: '7', type: '2', status: '未付款' }]
  expect(readFields(records)).toEqual([records[0], { id: 7, type: 2, status: '未付款' }])
})

it('reads null as an empty list where there can be nothing but a list', () => {
  const detail = { attr_list: null, hotspot: null }
  expect(readFields({ goods_list: null, detail })).toEqual({ goods_list: [], detail: { attr_list: [], hotspot: null } })
})

it('adds what a record always has and some back ends leave out', () => {
  const order = { is_send: 0, plugin_data: null }
  expect(readFields([order])).toEqual([{ is_send: 0, plugin_data: {}, detailExpress: [], detailExpressRelation: [] }])
})

/** What the fields of all records hold, by name. */
function typesIn(sources: Record<string, string>) {
  const types = new Map<string, string[]>()
  const read = (node: ts.Node): void => {
    if (ts.isPropertySignature(node) && node.type) types.set(node.name.getText(), [...(types.get(node.name.getText()) ?? []), node.type.getText()])
    ts.forEachChild(node, read)
  }
  for (const source of Object.values(sources)) read(ts.createSourceFile('', source, ts.ScriptTarget.Latest, true))
  return types
}

const isNumber = (type: string) => /^(number(\[\])?|Flag|-?\d( \| -?\d)*)( \| null)?$/.test(type)

it('names the fields that are of one kind in every record, and all that are numbers', () => {
  const types = typesIn(import.meta.glob<string>('../records/*.ts', { query: '?raw', import: 'default', eager: true }))
  const inAnswers = typesIn(import.meta.glob<string>('./api/*.ts', { query: '?raw', import: 'default', eager: true }))
  const beside = Object.entries(fields.beside).flatMap(([mark, others]) => [mark, ...Object.keys(others)])
  for (const name of [...fields.numbers.filter((one) => /^\w+$/.test(one)), ...listFields, ...beside]) expect.soft(types.has(name) || inAnswers.has(name), name).toBe(true)
  for (const [name, found] of types) {
    if (found.every(isNumber)) expect.soft(name).toMatch(numberField)
    for (const type of found) {
      if (numberField.test(name)) expect.soft(type, name).toMatch(/\bnumber\b|^boolean|\bFlag\b|\bMoney\b|^OrderSendType$|Status$|^AdvanceStep$|^\(typeof \w+\)|^-?\d \|/)
      // A few records have something else under these names, and never nothing.
      if (listFields.has(name) && !['cats', 'list'].includes(name)) expect.soft(type, name).toMatch(/\[\]$|^Specification$|^Goods\['pic_url'\]$/)
    }
  }
})
