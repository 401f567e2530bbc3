import { expect, it } from 'vitest'
import { numberFields, withNumbers } from './numbers'

it('reads numbers that a back end writes as text, and leaves all other text alone', () => {
  expect(withNumbers({ data: { goods: { is_negotiable: '0', name: '12', price: '68.00', attr: [{ attr_id: '3', goods_num: '007' }] } } })).toEqual({
    data: { goods: { is_negotiable: 0, name: '12', price: '68.00', attr: [{ attr_id: 3, goods_num: '007' }] } },
  })
})

it('names only fields that may be numbers in every record', () => {
  const sources = import.meta.glob<string>('../records/*.ts', { query: '?raw', import: 'default', eager: true })
  const typesOf = new Map<string, string[]>()
  for (const source of Object.values(sources)) {
    for (const [, name, type] of source.matchAll(/\b(\w+)\??: ([^,;{}\n]+)/g)) typesOf.set(name!, [...(typesOf.get(name!) ?? []), type!])
  }
  for (const name of numberFields) {
    expect(typesOf.get(name), name).toBeDefined()
    for (const type of typesOf.get(name)!) expect.soft(type, name).toMatch(/\bnumber\b|^boolean$|\bFlag\b|\bMoney\b|\bOrderSendType\b|^\d( \||$)/)
  }
})
