import { expect, test } from 'vitest'
import { maskedPhone } from './phone-mask'

test.each([
  ['13800000001', '138****0001'],
  ['1380000001', '1380000001'],
  ['138000000012', '138000000012'],
  ['+8613800000', '+8613800000'],
  [undefined, ''],
])('%s shows as %s', (mobile, shown) => expect(maskedPhone(mobile)).toBe(shown))
