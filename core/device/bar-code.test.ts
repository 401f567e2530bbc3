import { expect, test } from 'vitest'
import { readBarCode } from './bar-code'

/** Codes as they are printed, a digit for the width of each bar and space: letters before pairs of digits, an odd digit, small letters. */
const printed: Record<string, string> = {
  SF1234567890123: '2112142131131323111232211131413121311131231411222121412221223121312312122331112',
  7730123: '2112324131112121231122323111412211323311212331112',
  'YT-881a': '2112143121132133111221323112223112221232211211241331212331112',
}

interface Look {
  degrees?: number
  /** In bars of one module. */
  blur?: number
  /** How dark one side of the picture is. */
  shade?: number
}

/** How much of the light beside a point falls onto it, from one side to the other. */
const LENS = [1, 2, 3, 4, 3, 2, 1]

/** A picture of a label with the code in its middle, in front of something grey. */
function photograph(widths: string, { degrees = 0, blur = 0, shade = 0 }: Look = {}) {
  const [width, height, module] = [640, 480, 3]
  const isDark = [...widths].flatMap((count, at) => Array<boolean>(Number(count)).fill(at % 2 === 0))
  const ink = (at: number) => (isDark[Math.floor(at + isDark.length / 2)] ? 30 : 240)
  const [x, y] = [Math.cos((degrees * Math.PI) / 180), Math.sin((degrees * Math.PI) / 180)]
  const data = new Uint8ClampedArray(width * height * 4)
  for (let at = 0; at < width * height; at++) {
    const [right, down] = [(at % width) - width / 2, Math.floor(at / width) - height / 2]
    const [along, aside] = [(right * x + down * y) / module, (down * x - right * y) / module]
    const isLabel = Math.abs(along) < isDark.length / 2 + 10 && Math.abs(aside) < 20
    const soft = LENS.reduce((sum, light, at) => sum + (ink(along + ((at - 3) / 4) * blur) * light) / 16, 0)
    data.fill((isLabel ? soft : 120) * (1 - shade * (right / width + 0.5)), at * 4, at * 4 + 3)
  }
  return { data, width, height }
}

test.each<[look: string, Look]>([
  ['straight', {}],
  ['upside down', { degrees: 180 }],
  ['on its side', { degrees: 92 }],
  ['tilted, blurred and half in the shade', { degrees: 38, blur: 0.8, shade: 0.6 }],
])('parcels are read when their code is %s', (_, look) => {
  for (const [text, widths] of Object.entries(printed)) expect(readBarCode(photograph(widths, look))).toBe(text)
})

test('a code with a wrong sign is not read', () => {
  const [first, ...others] = printed['7730123']!.match(/.{6}/g)!
  const wrong = [first, '222122', ...others.slice(1)].join('')
  expect(readBarCode(photograph(`${wrong}2`))).toBeUndefined()
})

test('a camera that is not sharp yet gives no wrong number', () => {
  const widths = '2112142131131323113121311131411122141111433121131121331211241143114311112331112'
  expect([0, 1.3].map((blur) => readBarCode(photograph(widths, { blur })))).toEqual(['SF7699257426596', undefined])
})

test.each([['above each other', 0], ['end to end', 90]])('of two codes %s the one nearer to the middle is read', (_, degrees) => {
  const [far, near] = ['YT-881a', '7730123'].map((text) => photograph(printed[text]!, { degrees }))
  const { width, height } = near!
  const cropped = 20
  const data = new Uint8ClampedArray(width * (2 * height - cropped) * 4)
  data.set(far!.data.subarray(width * cropped * 4))
  data.set(near!.data, data.length - near!.data.length)
  expect(readBarCode({ data, width, height: 2 * height - cropped })).toBe('7730123')
})
