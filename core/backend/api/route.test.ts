import { expect, test } from 'vitest'
import { $api } from '.'
import { isMerchantRoute, routeText } from './route'

// Calls of any other group with such a name would carry the merchant's token.
test('only the routes for merchants carry their name', () => {
  const groups = Object.entries($api).filter(([, routes]) => Object.values(routes).some((url) => isMerchantRoute(routeText(String(url)))))
  expect(groups.map(([name]) => name)).toEqual(['mch'])
  expect(Object.values($api.mch).every((url) => isMerchantRoute(routeText(url)))).toBe(true)
})
