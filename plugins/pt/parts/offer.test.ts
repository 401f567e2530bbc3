import { expect, it } from 'vitest'
import type { PintuanGoods, PintuanTier } from '@/core/records/pintuan'
import { memberPrices, soldTo } from './offer'

const tier = (...prices: [price: string, price_member?: string][]) =>
  ({ attr: prices.map(([price, price_member]) => ({ price, price_member })) }) as PintuanTier

it('sells to groups at what members pay, and says so only where others pay more', () => {
  const goods = { level_show: 1, price: '35.00' } as PintuanGoods
  expect(soldTo(tier(['19.90', '11.11'], ['25.00']), goods)).toMatchObject({ price: '11.11', price_min: '11.11', level_show: 1 })
  expect(soldTo(tier(['19.90', '19.9']), goods)).toMatchObject({ price: '19.90', level_show: 0 })
  expect(soldTo(tier(['19.90', '11.11']), { ...goods, level_show: 2 })).toMatchObject({ price: '19.90', level_show: 0 })
})

it('offers members their prices in a group, where they pay less there', () => {
  expect(memberPrices(tier(['19.90', '17.90'], ['25.00'], ['22.00', '']))).toEqual({ memberMinPrice: '17.90', memberMaxPrice: '25.00' })
  expect(memberPrices(tier(['19.90', '19.90'], ['25.00', '30.00']))).toBeUndefined()
})
