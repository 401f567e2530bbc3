import { inWechatMode } from '@/core/base/site'
import { askFramePage } from './frame-page'

interface Detector {
  detect(source: ImageBitmapSource): Promise<{ rawValue: string }[]>
}
interface DetectorClass {
  new (): Detector
  getSupportedFormats(): Promise<readonly string[]>
}

/** What WeChat's scanner has read. */
export interface WechatScan {
  resultStr?: string
  result?: string
}

/** The mall's own scanner: camera, a picture of a code, or typing. */
const openScanner = () => askFramePage<string>('/scan-code')

/** Lets the visitor scan a code; undefined when they left without one. In WeChat mode `read` finds the text in its scanner's answer. */
export async function scanCode(read = ({ resultStr }: WechatScan): string | undefined => resultStr): Promise<string | undefined> {
  if (!inWechatMode()) return openScanner()
  const { $jwx } = await import('./wechat')
  return new Promise((resolve) => {
    $jwx.scanQRCode({
      success: (answer) => resolve(read(answer)),
      cancel: () => resolve(undefined),
      fail: () => resolve(openScanner()),
    })
  })
}

type Picture = HTMLVideoElement | HTMLCanvasElement

function pixelsOf(picture: Picture): ImageData | undefined {
  const [width, height] = picture instanceof HTMLVideoElement ? [picture.videoWidth, picture.videoHeight] : [picture.width, picture.height]
  if (!width || !height) return undefined
  const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d', { willReadFrequently: true })
  context?.drawImage(picture, 0, 0)
  return context?.getImageData(0, 0, width, height)
}

/** Reads a QR code or a parcel's bar code in a picture, by the browser's own reader where it has one for both. */
export async function codeReader(): Promise<(picture: Picture) => Promise<string | undefined>> {
  const Own = (globalThis as { BarcodeDetector?: DetectorClass }).BarcodeDetector
  const formats = (await Own?.getSupportedFormats().catch(() => [])) ?? []
  if (Own && ['qr_code', 'code_128'].every((kind) => formats.includes(kind))) {
    const reader = new Own()
    return async (picture) => (await reader.detect(picture).catch(() => []))[0]?.rawValue
  }
  const [{ BarcodeDetector }, { readBarCode }] = await Promise.all([import('qr/decode.js'), import('./bar-code')])
  const reader: Detector = new BarcodeDetector()
  return async (picture) => {
    const pixels = pixelsOf(picture)
    return pixels && ((await reader.detect(pixels).catch(() => []))[0]?.rawValue ?? readBarCode(pixels))
  }
}
