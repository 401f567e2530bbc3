import { expect, it } from 'vitest'
import { changesTo } from './cart-changes'

const lines = [{ id: 2, num: 1 }, { id: 1, num: 3 }]

it.each([
  ['more', 6, 1, { edits: [{ id: 2, num: 3 }], deletes: [] }],
  ['the same', 4, 1, { edits: [], deletes: [] }],
  ['fewer than the latest line holds', 2, 1, { edits: [{ id: 1, num: 2 }], deletes: [2] }],
  ['none', 0, 1, { edits: [], deletes: [2, 1] }],
  ['fewer than the smallest order', 1, 2, { edits: [], deletes: [2, 1] }],
])('changes the cart to hold %s', (_, wanted, least, changes) => expect(changesTo(wanted, lines, least)).toEqual(changes))
