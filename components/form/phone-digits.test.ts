import { expect, test } from 'vitest'
import { searchWords } from './phone-digits'

test.each([
  ['138 0000 0006', '13800000006'],
  ['\u202d+86 138-0000-0006\u202c', '13800000006'],
  ['8613800000006', '8613800000006'],
  ['SF1380-0000-006', 'SF1380-0000-006'],
  ['2025-2026', '2025-2026'],
])('who searches for %s asks for %s', (typed, words) => expect(searchWords(typed)).toBe(words))
