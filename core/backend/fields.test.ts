import ts from 'typescript'
import { expect, it } from 'vitest'
import { listFields, numberField, readFields, recordFields } from './fields'
import fields from './fields.json'

it('reads numbers that a back end writes as text, and leaves all other text alone', () => {
  expect(readFields({ data: { goods: { is_negotiable: '0', name: '12', price: '68.00', lines: [{ attr_id: '3', goods_num: '007' }] } } })).toEqual({
    data: { goods: { is_negotiable: 0, name: '12', price: '68.00', lines: [{ attr_id: 3, goods_num: '007' }] } },
  })
  expect(readFields({ is_default: 1, is_pay: '', has_bg: '1', send_type: '2' })).toEqual({ is_default: '1', is_pay: '', has_bg: 1, send_type: 2 })
  expect(readFields({ ignore_goods: ['101', '7'], tags: ['101'] })).toEqual({ ignore_goods: [101, 7], tags: ['101'] })
  const records = [{ id: 'banner', type: 'goods' }, { id: '7', type: '2', status: '未付款' }]
  expect(readFields(records)).toEqual([records[0], { id: 7, type: 2, status: '未付款' }])
})

it('reads digits that can be nothing but text as text', () => {
  const size = { attr_name: 36 }
  expect(readFields({ mobile: 13800000001, list: [{ text: 7, size }] })).toEqual({ mobile: '13800000001', list: [{ text: '7', size: { attr_name: '36' } }] })
})

it('reads null as an empty list where there can be nothing but a list', () => {
  const detail = { attr_list: null, hotspot: null }
  expect(readFields({ goods_list: null, detail })).toEqual({ goods_list: [], detail: { attr_list: [] } })
})

it('adds what a record always has and some back ends leave out', () => {
  const order = { is_send: 0, cancel_status: 0, plugin_data: null, detail: null }
  expect(readFields([order])).toEqual([{ is_send: 0, cancel_status: 0, plugin_data: {}, detail: [], detailExpress: [], detailExpressRelation: [] }])
  const inOneKind = { attr: [{ stock: 3 }] }
  expect(readFields(inOneKind)).toEqual({ attr_groups: [], attr: [{ stock: 3, attr_list: [] }] })
  const cards = [{ receive_id: 0, use_number: null, surplus_number: 3 }, { receive_id: 0, use_number: '3' }]
  expect(readFields(cards)).toEqual([[0, 3], [3, 0]].map(([use_number, surplus_number]) => ({ receive_id: 0, use_number, surplus_number })))
})

it('leaves out what is missing, however it was written, and keeps null where that says something', () => {
  const written = { price: null, refund: [], discount: [], sales: [], exchange_count: [], store: [], order_nums: [], ignore_cats: [] }
  expect(readFields([written])).toStrictEqual([{ store: [], order_nums: [], ignore_cats: [] }])
  const { data } = readFields({ data: { user_coupon_id: null, theme: null } })
  expect([data, readFields({ data: null })]).toStrictEqual([{ user_coupon_id: null }, { data: null }])
})

/** What the fields of replies are declared as, by name; "?" stands behind those that may be left out. */
function typesInReplies() {
  const types = new Map<string, string[]>()
  const inRecords = import.meta.glob<string>('../records/*.ts', { query: '?raw', import: 'default', eager: true })
  const inRoutes = import.meta.glob<string>('./api/*.ts', { query: '?raw', import: 'default', eager: true })
  const read = (node: ts.Node): void => {
    if (ts.isPropertySignature(node) && node.type) {
      const name = node.name.getText()
      types.set(name, [...(types.get(name) ?? []), node.type.getText() + (node.questionToken ? '?' : '')])
    }
    ts.forEachChild(node, read)
  }
  /** The first of a route's types is what it takes, the second what it answers. */
  const readRoutes = (node: ts.Node): void => {
    if (ts.isCallExpression(node)) node.typeArguments?.slice(1).forEach(read)
    ts.forEachChild(node, readRoutes)
  }
  const parse = (source: string) => ts.createSourceFile('', source, ts.ScriptTarget.Latest, true)
  for (const source of Object.values(inRecords)) read(parse(source))
  for (const source of Object.values(inRoutes)) readRoutes(parse(source))
  return types
}

/** Also what is true or not: the text "0" would count as true. */
const isNumber = (type: string) => /^(number(\[\])?|Flag|-?\d( \| -?\d)*|boolean( \| \w+)*)( \| null)?\??$/.test(type)
const isList = (type: string) => /^(?!\w+ \| ).*\[\]\??$|^Specification\??$|^Goods\['pic_url'\]\??$/s.test(type)

it('names the fields that are of one kind in every record, and all that are numbers or lists', () => {
  const types = typesInReplies()
  const beside = Object.entries(fields.beside).flatMap(([mark, others]) => [mark, ...Object.keys(others)])
  for (const name of [...fields.numbers.filter((one) => /^\w+$/.test(one)), ...listFields, ...recordFields, ...beside]) {
    expect.soft(types.has(name), `no record has "${name}" any more: take it out of fields.json`).toBe(true)
  }
  for (const [name, found] of types) {
    if (found.every(isNumber)) expect.soft(numberField.test(name), `"${name}" is a number in every record: add it to "numbers" in fields.json`).toBe(true)
    if (found.every(isList)) expect.soft(listFields.has(name), `"${name}" is a list in every record: add it to "lists" in fields.json`).toBe(true)
    for (const type of found) {
      const clash = (kind: string) => `"${name}" is under "${kind}" in fields.json, and a record has it as ${type}: call it something else there, or take it out of fields.json`
      if (numberField.test(name)) expect.soft(type.replace('?', ''), clash('numbers')).toMatch(/\bnumber\b|^boolean|\bFlag\b|\bMoney\b|^OrderSendType$|Status$|^AdvanceStep$|^CommentCount\[\]$|^\(typeof \w+\)|^-?\d \|/)
      // A few records have something else under these names, and never nothing.
      if (listFields.has(name) && !['cats', 'list'].includes(name)) expect.soft(isList(type.replace(' | null', '')), clash('lists')).toBe(true)
      if (fields.texts.includes(name)) expect.soft(type, clash('texts')).not.toMatch(/\bnumber\b/)
      if (recordFields.has(name)) expect.soft(type, clash('records')).not.toMatch(/\[\]\??$/)
    }
  }
})
