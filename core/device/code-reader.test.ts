import { afterEach, expect, test, vi } from 'vitest'
import { codeReader, drawFramed } from './code-reader'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const picture = { width: 500, height: 500 } as HTMLCanvasElement
const code = (format: string, rawValue: string, x: number, y: number) => ({ format, rawValue, boundingBox: { x, y, width: 100, height: 40 } })
type Code = ReturnType<typeof code>

/** A browser with a reader of its own, before which lie these codes. */
function lay(...codes: Code[]) {
  const detect = vi.fn(async () => codes)
  vi.stubGlobal('BarcodeDetector', class {
    static getSupportedFormats = async () => ['qr_code', 'code_128', 'ean_13']
    detect = detect
  })
  return (...others: Code[]) => detect.mockResolvedValue(others)
}

const link = code('qr_code', 'https://example.com', 200, 230)
const parcel = code('code_128', 'SF1234567890123', 200, 100)

test.each<[why: string, kind: 'bar' | 'qr', codes: Code[], text: string | undefined]>([
  ['a parcel\'s number stands in bars, whatever lies beside them', 'bar', [link, parcel], parcel.rawValue],
  ['everything else stands in a QR code', 'qr', [parcel, code('qr_code', 'TEATIME88888', 0, 0)], 'TEATIME88888'],
  ['all kinds of bars count, and the nearest to the middle first', 'bar', [parcel, code('ean_13', '6901234567892', 200, 300)], '6901234567892'],
  ['where there is none of the kind, another will do', 'bar', [link], link.rawValue],
  ['there may be none at all', 'qr', [], undefined],
])('%s', async (_, kind, codes, text) => {
  lay(...codes)
  expect(await (await codeReader(kind))(picture)).toBe(text)
})

test('a camera waits a while for a code that is not sharp yet before it takes one of another kind', async () => {
  vi.useFakeTimers()
  const show = lay(link)
  const read = await codeReader('bar')
  const lookAfter = (wait: number) => {
    vi.advanceTimersByTime(wait)
    return read(picture, 1000)
  }
  for (const wait of [0, 500]) expect(await lookAfter(wait)).toBeUndefined()
  show(link, parcel)
  expect(await lookAfter(400)).toBe(parcel.rawValue)
  show(link)
  expect(await lookAfter(100)).toBe(link.rawValue)
  // Out of sight for a while, it has to wait anew.
  expect(await lookAfter(2000)).toBeUndefined()
})

test.each([
  ['upright', [800, 1600], 480, [-160, -360]],
  ['lying', [1600, 800], 240, [-680, -180]],
])('of a picture that comes %s, only what the frame shows is read, and a little more', (_, [videoWidth, videoHeight], side, offset) => {
  const at = (left: number, top: number, width: number, height: number) => ({ getBoundingClientRect: () => ({ left, top, width, height }) })
  const drawImage = vi.fn()
  const canvas = { getContext: () => ({ drawImage }) } as unknown as HTMLCanvasElement
  const video = { videoWidth, videoHeight, ...at(0, 0, 400, 800) } as HTMLVideoElement
  drawFramed(canvas, video, at(100, 200, 200, 200) as Element)
  expect(canvas).toMatchObject({ width: side, height: side })
  expect(drawImage).toHaveBeenCalledWith(video, ...offset)
})
