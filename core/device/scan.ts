import { inWechatMode } from '@/core/base/site'
import { buildAddress } from '@/core/screens/address'
import { fetchCode } from '@/core/screens/arrival'
import type { CodeKind } from './code-reader'
import { askAgain, askFramePage } from './frame-page'

/** What WeChat's scanner has read. */
export interface WechatScan {
  resultStr?: string
  result?: string
}

/** WeChat says of a bar code which kind it is: "CODE_128,SF1234567890". QR codes may have commas of their own. */
const withoutKind = ({ resultStr }: WechatScan) => resultStr?.replace(/^(CODE_(39|93|128)|EAN_(8|13)|UPC_[AE]|ITF|CODABAR),/, '')

/** Has a code that was read while the phone had dropped the page: `scan` is what a tap does, and calls `scanCode` at once. */
export const onScanned = (scan: () => unknown) => askAgain('/scan-code', scan)

/**
 * Lets the visitor scan a code; undefined when they left without one. Parcels have their number in a bar code, everything
 * else stands in a QR code; the other kind counts where there is none of this one. In WeChat mode `read` finds the text in
 * its scanner's answer.
 */
export async function scanCode(kind: CodeKind = 'qr', read: (answer: WechatScan) => string | undefined = withoutKind): Promise<string | undefined> {
  /** The mall's own scanner: camera, a picture of a code, or typing. */
  const openScanner = () => askFramePage<string>(buildAddress('/scan-code', { kind }))
  if (!inWechatMode()) return openScanner()
  const wechat = await fetchCode(() => import('./wechat')).catch(() => undefined)
  if (!wechat) return openScanner()
  return new Promise((resolve) => {
    wechat.$jwx.scanQRCode({
      success: (answer) => resolve(read(answer)),
      cancel: () => resolve(undefined),
      fail: () => resolve(openScanner()),
    })
  })
}
