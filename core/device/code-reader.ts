import { fetchCode } from '@/core/screens/arrival'
import type { Source } from './bar-code'

export type CodeKind = 'bar' | 'qr'

/** A code that was found in a picture, as the browser's own reader tells of it. */
interface Found {
  rawValue: string
  boundingBox: { x: number; y: number; width: number; height: number }
}
interface DetectorClass {
  new (): { detect(picture: HTMLCanvasElement): Promise<(Found & { format: string })[]> }
  getSupportedFormats(): Promise<readonly string[]>
}

/** Looks for one kind of code in a picture. */
type Look = (kind: CodeKind) => Promise<string | undefined>

function nearestToMiddle(codes: Found[], picture: { width: number; height: number }): string | undefined {
  const away = ({ boundingBox: { x, y, width, height } }: Found) => Math.hypot(x + (width - picture.width) / 2, y + (height - picture.height) / 2)
  return codes.sort((one, other) => away(one) - away(other))[0]?.rawValue
}

/** The browser's own reader, where it has one for both kinds. */
async function ownReader() {
  const Own = (globalThis as { BarcodeDetector?: DetectorClass }).BarcodeDetector
  const formats = (await Own?.getSupportedFormats().catch(() => [])) ?? []
  if (!Own || !formats.includes('qr_code') || !formats.includes('code_128')) return undefined
  const reader = new Own()
  const isBar = (format: string) => !['qr_code', 'aztec', 'data_matrix', 'pdf417'].includes(format)
  return (picture: HTMLCanvasElement): Look => {
    const codes = reader.detect(picture).catch(() => [])
    return async (kind) => nearestToMiddle((await codes).filter(({ format }) => isBar(format) === (kind === 'bar')), picture)
  }
}

async function mallsReader() {
  const [{ decodeQRBatch }, { readBarCode }] = await fetchCode(() => Promise.all([import('qr/decode.js'), import('./bar-code')]))
  return (picture: HTMLCanvasElement, source: Source): Look => {
    const { width, height } = picture
    const pixels = picture.getContext('2d')!.getImageData(0, 0, width, height)
    return async (kind) => {
      if (kind === 'bar') return readBarCode(pixels, source)
      const codes: Found[] = []
      await decodeQRBatch([pixels], {
        maxSize: { width, height },
        pointsOnDetect: ({ boundingBox }, text) => typeof text === 'string' && codes.push({ rawValue: text, boundingBox }),
      })
      return nearestToMiddle(codes, picture)
    }
  }
}

/** So many milliseconds may pass until a camera's next picture of a code can be read. */
const GAP = 600

/**
 * Reads a code of this kind in a picture, or another where there is none of it. With `patience` the pictures are a
 * camera's, where a code may still be blurred while the one beside it can be read: that one then has to wait so many
 * milliseconds.
 */
export async function codeReader(kind: CodeKind): Promise<(picture: HTMLCanvasElement, patience?: number) => Promise<string | undefined>> {
  const lookInto = (await ownReader()) ?? (await mallsReader())
  let other = { text: '', since: 0, last: 0 }
  return async (picture, patience = 0) => {
    // Some cameras show nothing at first.
    if (!picture.width || !picture.height) return undefined
    const look = lookInto(picture, patience ? 'camera' : 'photo')
    const sought = await look(kind)
    if (sought) return sought
    const text = await look(kind === 'bar' ? 'qr' : 'bar')
    const now = performance.now()
    // One that was out of sight for a while waits anew.
    if (text && (text !== other.text || now - other.last > GAP)) other = { text, since: now, last: now }
    if (text) other.last = now
    return text && now - other.since >= patience ? text : undefined
  }
}

/** A bar code that fills the frame can't be read without the white beside it, so this much more counts on each side. */
const MARGIN = 0.1

/** Draws what a frame over a camera's picture shows, in the picture's own pixels. */
export function drawFramed(canvas: HTMLCanvasElement, video: HTMLVideoElement, frame: Element) {
  const { videoWidth, videoHeight } = video
  const [box, shown] = [video.getBoundingClientRect(), frame.getBoundingClientRect()]
  // The picture covers its box, and what sticks out on both sides is cropped.
  const scale = Math.min(videoWidth / box.width, videoHeight / box.height)
  const left = (shown.left - shown.width * MARGIN - box.left - box.width / 2) * scale + videoWidth / 2
  const top = (shown.top - shown.height * MARGIN - box.top - box.height / 2) * scale + videoHeight / 2
  canvas.width = shown.width * (1 + 2 * MARGIN) * scale
  canvas.height = shown.height * (1 + 2 * MARGIN) * scale
  canvas.getContext('2d', { willReadFrequently: true })?.drawImage(video, -Math.round(left), -Math.round(top))
}
