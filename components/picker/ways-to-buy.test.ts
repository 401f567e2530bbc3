import { expect, test } from 'vitest'
import { checkoutKinds } from '@/core/backend/api/checkouts'

const pages = import.meta.glob<string>('/{pages,plugins}/**/*.vue', { query: '?raw', import: 'default', eager: true })

/** Its sign names the redeeming of a code; the card itself is bought in the plain way. */
const BOUGHT_PLAINLY = 'exchange'

// The picker goes to the plain checkout by itself, and sells there at the ordinary price.
test('a page that sells on its own terms takes the purchase from the picker', () => {
  const own = Object.entries(pages).filter(([, source]) => {
    const sign = /\bsign: '(\w+)'/.exec(source)?.[1] ?? ''
    return source.includes('picker/u-attr.vue') && sign in checkoutKinds && sign !== BOUGHT_PLAINLY
  })
  expect(own.length).toBeGreaterThan(5)
  expect(own.filter(([, source]) => !source.includes('right-func')).map(([path]) => path)).toEqual([])
})
