import { expect, it } from 'vitest'
import { numberField, withNumbers } from './numbers'
import fields from './number-fields.json'

it('reads numbers that a back end writes as text, and leaves all other text alone', () => {
  expect(withNumbers({ data: { goods: { is_negotiable: '0', name: '12', price: '68.00', attr: [{ attr_id: '3', goods_num: '007' }] } } })).toEqual({
    data: { goods: { is_negotiable: 0, name: '12', price: '68.00', attr: [{ attr_id: 3, goods_num: '007' }] } },
  })
  expect(withNumbers({ is_default: '1', is_pay: '', has_bg: '1', send_type: '2' })).toEqual({ is_default: '1', is_pay: '', has_bg: 1, send_type: 2 })
})

it('names only fields that may be numbers in every record', () => {
  const sources = import.meta.glob<string>('../records/*.ts', { query: '?raw', import: 'default', eager: true })
  const typesOf = new Map<string, string[]>()
  for (const source of Object.values(sources)) {
    for (const [, name, type] of source.matchAll(/\b(\w+)\??: ([^,;{}\n]+)/g)) typesOf.set(name!, [...(typesOf.get(name!) ?? []), type!])
  }
  for (const name of fields) if (/^\w+$/.test(name)) expect(typesOf.get(name), name).toBeDefined()
  for (const [name, types] of typesOf) {
    if (!numberField.test(name)) continue
    for (const type of types) expect.soft(type, name).toMatch(/\bnumber\b|^boolean$|\bFlag\b|\bMoney\b|\bOrderSendType\b|^\(?\(?typeof|Status$|^-?\d( \||$)/)
  }
})
