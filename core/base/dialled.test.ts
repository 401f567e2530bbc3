import { expect, test } from 'vitest'
import { dialled } from './dialled'

test.each([
  ['0571-8888 6666', '0571-88886666'],
  ['+86 (571) 8888,1#', '+865718888,1#'],
  [10086, '10086'],
  ['**21*13912345678#', ''],
  ['+ #21#', ''],
  ['无', ''],
  [undefined, ''],
])('%s is dialled as "%s"', (text, signs) => expect(dialled(text)).toBe(signs))
