import { expect, it } from 'vitest'
import type { PosterInfo } from '@/core/records/poster'
import { fittingSize, posterPrice } from './poster-price'

const info = { min_price: '10.00', max_price: '30.00', price: '20.00' } as PosterInfo

it.each<[string, Partial<PosterInfo>, object]>([
  ['ordinary goods', {}, { text: '10.00-30.00' }],
  ['one price for all variants', { max_price: 10 }, { text: '10.00' }],
  ['a price on request', { is_negotiable: 1 }, { text: '价格面议' }],
  ['wholesale on request', { sign: 'wholesale', is_negotiable: 1, negotiable_text: '量大从优' }, { text: '量大从优' }],
  ['group buying', { sign: 'pintuan', people_num: '2人团' }, { label: '2人团', text: '10.00-30.00' }],
  ['points', { sign: 'integral_mall', integral_num: 80 }, { label: '80积分+', text: '10.00-30.00' }],
  ['a flash sale', { sign: 'flash_sale' }, { label: '抢购价', text: '10.00', size: 40 }],
  ['a lottery', { sign: 'lottery', iconFreeUrl: '/free.png' }, { badge: '/free.png', text: '20.00', isStruck: true }],
  ['any other activity', { sign: 'advance', is_negotiable: 1 }, { text: '10.00-30.00' }],
])('tells the price of %s', (_, more, shown) => expect(posterPrice({ ...info, ...more })).toEqual(shown))

it('sets a long range smaller, so that no digit is cut', () => {
  expect(fittingSize({ text: '59.00' }, 400)).toBe(56)
  expect(fittingSize({ text: '13999.00-14999.00' }, 400)).toBeLessThan(50)
  // These digits are 7.56 times as wide as they are high, and the sign before them takes 22.
  expect(fittingSize({ text: '4899.00-6499.00' }, 400) * 7.56 + 22).toBeLessThanOrEqual(400)
})
