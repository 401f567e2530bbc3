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

/** Reads a code in a picture. Browsers with a reader of their own know bar codes too, the others get one for QR codes. */
export async function codeReader(): Promise<(source: ImageBitmapSource) => Promise<string | undefined>> {
  const own = (globalThis as { BarcodeDetector?: DetectorClass }).BarcodeDetector
  const formats = (await own?.getSupportedFormats().catch(() => [])) ?? []
  const Reader = formats.includes('qr_code') ? own! : ((await import('qr/decode.js')).BarcodeDetector as DetectorClass)
  const reader = new Reader()
  return async (source) => (await reader.detect(source).catch(() => []))[0]?.rawValue
}
