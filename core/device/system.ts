import { inWechatMode } from '@/core/base/site'

/** What screens need to know of the phone. Lengths are pixels. */
export interface SystemInfo {
  platform: 'ios' | 'android' | 'other'
  windowWidth: number
  windowHeight: number
  pixelRatio: number
  statusBarHeight: number
  safeAreaInsets: { top: number; bottom: number }
}

function insets(): SystemInfo['safeAreaInsets'] {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top,0px) 0 env(safe-area-inset-bottom,0px)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return { top: parseFloat(paddingTop) || 0, bottom: parseFloat(paddingBottom) || 0 }
}

/** iPads call themselves Macs, which have no touchscreen. */
export const isIphone = () => /iPhone|iPad|iPod/.test(navigator.userAgent) || (/Macintosh/.test(navigator.userAgent) && navigator.maxTouchPoints > 1)

/** People also open malls in WeChat that are not made for it, in mobile mode. */
export const isInWechat = () => inWechatMode() || navigator.userAgent.includes('MicroMessenger')

export function systemInfo(): SystemInfo {
  const safeAreaInsets = insets()
  return {
    platform: isIphone() ? 'ios' : /Android/.test(navigator.userAgent) ? 'android' : 'other',
    windowWidth: columnWidth(),
    windowHeight: innerHeight,
    pixelRatio: devicePixelRatio,
    statusBarHeight: safeAreaInsets.top,
    safeAreaInsets,
  }
}

/** A length from data, in units of 1/750 of the screen's width, as a style value. */
export const rpx = (units: number | string) => `${Number(units) / 100}rem`

const columnWidth = () => Math.min(innerWidth, 480)

/** Kept, because asking the window lays the page out anew, often in the middle of drawing it. */
let width = columnWidth()
addEventListener('resize', () => (width = columnWidth()))

/** Pixels of a length in units of 1/750 of the screen's width. */
export const rpxToPx = (units: number) => (units * width) / 750
