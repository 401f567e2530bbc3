import { expect, test } from 'vitest'
import { buyControl } from './buy-control'

test.each([
  ['without the switch, rows and columns show none', [-1, 1, 2], { buyBtn: 'cart' }, undefined],
  ['the sideways row and three columns show it all the same', [0, 3], { buyBtn: 'cart' }, 'cart'],
  ['under categories three columns heed the switch', [3], { buyBtn: 'cart', isInCategory: true }, undefined],
  ['words have no room on narrow cards', [0, 3], { buyBtn: 'text', showBuyBtn: true }, undefined],
  ['words', [-1, 1, 2], { buyBtn: 'text', showBuyBtn: true }, 'text'],
  ['compact cards have none', [0, 1, 2, 3], { buyBtn: 'add', showBuyBtn: true, goodsStyle: 3 }, undefined],
  ['compact rows do', [-1], { buyBtn: 'add', showBuyBtn: true, goodsStyle: 3 }, 'add'],
] as const)('%s', (_, styles, wish, control) => {
  for (const listStyle of styles) expect(buyControl({ listStyle, ...wish })).toBe(control)
})
