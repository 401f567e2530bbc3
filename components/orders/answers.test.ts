import { expect, test } from 'vitest'
import { isAnswered } from './answers'

test.each([
  ['text', 0, true],
  ['text', '', false],
  ['text', undefined, false],
  ['img_upload', ['', 'a.png'], true],
  ['img_upload', [''], false],
])('a question of the kind "%s" with %j is answered: %s', (key, value, expected) => {
  expect(isAnswered({ key, label: '', value: value as string })).toBe(expected)
})
