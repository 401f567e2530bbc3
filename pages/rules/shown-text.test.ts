import { expect, test } from 'vitest'
import { shownText } from './shown-text'

const data = { agreement: '协议', activity: { rule: '规则' } }

test.each([
  [undefined, 'agreement', '协议'],
  ['agreement', 'agreement', '协议'],
  [undefined, undefined, ''],
  [['activity', 'rule'], 'agreement', '规则'],
  [['activity'], 'agreement', ''],
  [['gone', 'rule'], 'agreement', undefined],
])('keys %j and key %j', (keys, key, text) => expect(shownText(data, keys, key)).toBe(text))
