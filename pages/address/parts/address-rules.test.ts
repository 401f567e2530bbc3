import { expect, test } from 'vitest'
import { phoneDigits } from '@/components/form/phone-digits'
import { emptyAddress, faultsOf } from './address-rules'

test.each([
  ['+86 138-0000 0001', '13800000001', true],
  ['021-5555 6666', '02155556666', true],
  ['1380000000', '1380000000', false],
  ['138000000011', '138000000011', false],
])('the phone number %s', (typed, digits, isRight) => {
  const mobile = phoneDigits(typed)
  expect(mobile).toBe(digits)
  expect(faultsOf({ ...emptyAddress(0), mobile }, false).mobile === undefined).toBe(isRight)
})

test('a located address needs its place and house number, any other its region', () => {
  const person = { name: '林小满', mobile: '13800000001' }
  expect(Object.keys(faultsOf({ ...emptyAddress(1), ...person }, true))).toEqual(['location', 'detail'])
  expect(Object.keys(faultsOf({ ...emptyAddress(0), ...person }, false))).toEqual(['region', 'detail'])
})
