import { expect, test } from 'vitest'
import { readId } from './id'

test.each([
  ['101', 101],
  ['1767153600000000101', '1767153600000000101'],
  ['undefined', 0],
  [undefined, 0],
])('the id %s is %s, as in replies', (text, id) => expect(readId(text)).toBe(id))
