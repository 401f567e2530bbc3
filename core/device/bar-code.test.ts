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
  /** How far an edge spreads, in modules. */
  blur?: number
  /** How dark one side of the picture is. */
  shade?: number
  /** How bright it is behind the label. */
  ground?: number
}

/** A picture of a label with the code in its middle, in front of something grey. */
function photograph(widths: string, { degrees = 0, blur = 0, shade = 0, ground = 120 }: Look = {}) {
  const [width, height, module] = [640, 480, 3]
  let length = 0
  const edges = [0, ...[...widths].map((count) => (length += Number(count)))]
  /** How much ink one sees at each tenth of a module, from ten modules before the code to ten behind it. */
  const ink = Array.from({ length: length * 10 + 200 }, (_, tenths) =>
    edges.reduce((sum, edge, at) => sum + Math.tanh((tenths / 10 - 10 - edge) / (blur || 0.01)) * (at % 2 ? -0.5 : 0.5), 0))
  const [x, y] = [Math.cos((degrees * Math.PI) / 180), Math.sin((degrees * Math.PI) / 180)]
  const data = new Uint8ClampedArray(width * height * 4)
  for (let at = 0; at < width * height; at++) {
    const [right, down] = [(at % width) - width / 2, Math.floor(at / width) - height / 2]
    const [along, aside] = [(right * x + down * y) / module, (down * x - right * y) / module]
    const isLabel = Math.abs(along) < length / 2 + 10 && Math.abs(aside) < 20
    const light = isLabel ? 240 - 210 * ink[Math.round((along + length / 2 + 10) * 10)]! : ground
    data.fill(light * (1 - shade * (right / width + 0.5)), at * 4, at * 4 + 3)
  }
  return { data, width, height }
}

test.each<[look: string, Look]>([
  ['straight', {}],
  ['upside down', { degrees: 180 }],
  ['upside down on white paper', { degrees: 180, ground: 240 }],
  ['on its side', { degrees: 92 }],
  ['tilted, blurred and half in the shade', { degrees: 38, blur: 0.35, shade: 0.6 }],
])('parcels are read when their code is %s', (_, look) => {
  for (const [text, widths] of Object.entries(printed)) expect(readBarCode(photograph(widths, look), 'photo')).toBe(text)
})

test('a code with a wrong sign is not read', () => {
  const [first, ...others] = printed['7730123']!.match(/.{6}/g)!
  const wrong = [first, '222122', ...others.slice(1)].join('')
  expect(readBarCode(photograph(`${wrong}2`), 'photo')).toBeUndefined()
})

test.each([
  ['SF7699257426596', '2112142131131323113121311131411122141111433121131121331211241143114311112331112'],
  ['92473657100435', '2112321111431331211123133121132213121213221313212211322331112'],
])('a camera that is not sharp yet gives no wrong number: %s', (text, widths) => {
  expect([0, 0.62].map((blur) => readBarCode(photograph(widths, { blur }), 'camera'))).toEqual([text, undefined])
})

test.each([['above each other', 0], ['end to end', 90]])('of two codes %s the one nearer to the middle is read', (_, degrees) => {
  const [far, near] = ['YT-881a', '7730123'].map((text) => photograph(printed[text]!, { degrees }))
  const { width, height } = near!
  const cropped = 20
  const data = new Uint8ClampedArray(width * (2 * height - cropped) * 4)
  data.set(far!.data.subarray(width * cropped * 4))
  data.set(near!.data, data.length - near!.data.length)
  expect(readBarCode({ data, width, height: 2 * height - cropped }, 'photo')).toBe('7730123')
})
