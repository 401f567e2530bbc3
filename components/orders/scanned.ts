import type { WechatScan } from '@/core/device/scan'

/** The code that WeChat's scanner has read. Bar codes come as "CODE_128,SF1234567890"; undefined for what is none. */
export function wechatCode({ resultStr, result }: WechatScan): string | undefined {
  if (!resultStr) return result || undefined
  const [kind, code] = resultStr.split(',')
  return kind && code !== undefined ? code.replace(/[^\da-z]/gi, '') : undefined
}
