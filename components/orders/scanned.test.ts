import { expect, test } from 'vitest'
import { wechatCode } from './scanned'

test.each([
  [{ resultStr: 'CODE_128,SF 1234-567' }, 'SF1234567'],
  [{ resultStr: 'EAN_13,690123,extra' }, '690123'],
  [{ resultStr: 'CODE_128,' }, ''],
  [{ resultStr: 'https://example.com' }, undefined],
  [{ resultStr: ',690123' }, undefined],
  [{ result: 'SF1' }, 'SF1'],
  [{}, undefined],
])('%o is read as %s', (answer, code) => {
  expect(wechatCode(answer)).toBe(code)
})
