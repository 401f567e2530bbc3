import { expect, test } from 'vitest'
import { signsIn, unitLimit } from './characters'

test.each([
  ['十个字还没有满', 7, 100],
  ['一二三四五六七八九\u{1F600}', 10, 11],
  ['一二三四五六七八\u{1F600}九', 10, 11],
  // This sign takes two units, but is none of those that count as pictures.
  ['一二三四五六七八\u{1F914}九', 10, 10],
  ['一二三四五六七八\u2764九', 10, 11],
])('%s', (text, signs, limit) => {
  expect([signsIn(text), unitLimit(text, 10)]).toEqual([signs, limit])
})
