import { askFramePage } from './frame-page'

interface Detector {
  detect(source: ImageBitmapSource): Promise<{ rawValue: string }[]>
}
interface DetectorClass {
  new (): Detector
  getSupportedFormats(): Promise<readonly string[]>
}

/** Opens the scanner: camera, a picture of a code, or typing. Undefined when it was closed without a code. */
export const scanCode = () => askFramePage<string>('/scan-code')

/** Reads a code in a picture. Browsers with a reader of their own know bar codes too, the others get one for QR codes. */
export async function codeReader(): Promise<(source: ImageBitmapSource) => Promise<string | undefined>> {
  const own = (globalThis as { BarcodeDetector?: DetectorClass }).BarcodeDetector
  const formats = (await own?.getSupportedFormats().catch(() => [])) ?? []
  const Reader = formats.includes('qr_code') ? own! : ((await import('qr/decode.js')).BarcodeDetector as DetectorClass)
  const reader = new Reader()
  return async (source) => (await reader.detect(source).catch(() => []))[0]?.rawValue
}
