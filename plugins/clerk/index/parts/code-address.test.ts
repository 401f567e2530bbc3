import { expect, test } from 'vitest'
import { pageInCode } from './code-address'

const home = 'https://mall.example.com/shop/?x=1#/plugins/clerk/index/index'
test.each([
  ['https://mall.example.com/shop/?#/pages/order/clerk/clerk?id=5', { route: '/pages/order/clerk/clerk', query: { id: '5' } }],
  ['https://mall.example.com/shop/#/pages/card/clerk/clerk?code=8', { route: '/pages/card/clerk/clerk', query: { code: '8' } }],
  ['https://mall.example.com/?#/pages/order/clerk/clerk?id=5', { route: '/pages/order/clerk/clerk', query: { id: '5' } }],
  ['https://mall.example.com/shop/#/pages/balance/balance', undefined],
  ['https://mall.example.com.evil.example/shop/#/pages/order/clerk/clerk?id=5', undefined],
  ['https://mall.example.com/other/#/pages/order/clerk/clerk?id=5', undefined],
  ['javascript:alert(1)#/pages/order/clerk/clerk', undefined],
  ['6901234567892', undefined],
])('the code %s leads to %j', (text, page) => {
  expect(pageInCode(text, home)).toEqual(page)
})
