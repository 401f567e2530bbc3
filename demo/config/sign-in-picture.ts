/*
 * Describes the sign-in picture with its tappable areas and serves the drawing itself. The
 * configuration carries the description, and the handler answers the address that the description
 * names.
 */
import type { AuthPage } from '@/core/records/mall'
import { paint } from '../media'
import { thing } from '../pictures'

/** What guests see when a page asks them to sign in, with its three places to tap. */
export const signInPicture: AuthPage = {
  pic_url: '/demo-sign-in.svg',
  hotspot_link: { left: 185, top: 36, width: 280, height: 72, link: { open_type: 'navigate', url: '/pages/coupon/list/list' } },
  hotspot: { left: 85, top: 498, width: 480, height: 92, link: {} },
  hotspot_cancel: { left: 205, top: 602, width: 240, height: 76, link: {} },
}

/**
 * Drawn in units of 650 by 700 at twice that size in pixels. The hotspots use the same units, so
 * they must move with the drawing: the button's 85, 498, 480 by 92 equals `hotspot`, and
 * `hotspot_link` reaches 8 beyond its pill above and below.
 */
const draw = () => `<svg xmlns="http://www.w3.org/2000/svg" width="1300" height="1400" viewBox="0 0 650 700">
<defs>
<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#ffe3d3"/><stop offset="1" stop-color="#fff"/></linearGradient>
<linearGradient id="button"><stop stop-color="#ff7a55"/><stop offset="1" stop-color="#ff4544"/></linearGradient>
<clipPath id="card"><rect width="650" height="700" rx="36"/></clipPath>
</defs>
<g clip-path="url(#card)"><rect width="650" height="700" fill="#fff"/><rect width="650" height="420" fill="url(#sky)"/>
<circle cx="325" cy="236" r="132" fill="#fff" opacity=".6"/></g>
${thing('🧧', 196, 250, 116, -14)}${thing('🛒', 456, 256, 120, 8)}${thing('🎁', 325, 238, 190)}
<g text-anchor="middle" font-family="PingFang SC, HarmonyOS Sans SC, MiSans, Noto Sans CJK SC, sans-serif">
<rect x="185" y="44" width="280" height="56" rx="28" fill="#fff" opacity=".75"/>
<text x="325" y="81" font-size="25" fill="#b4552a">先看看有哪些优惠 ›</text>
<text x="325" y="404" font-size="42" font-weight="700" fill="#353535">登录后享受更多优惠</text>
<text x="325" y="452" font-size="26" fill="#999">优惠券、积分和会员价都在等您</text>
<rect x="85" y="498" width="480" height="92" rx="46" fill="url(#button)"/>
<text x="325" y="556" font-size="34" font-weight="600" fill="#fff">立即登录</text>
<text x="325" y="649" font-size="28" fill="#999">暂不登录</text>
</g></svg>`

/**
 * Stays undefined until the first request; later ones reuse the text.
 */
let drawn: string | undefined
paint((url, response) => {
  // Compares with the exported address, so changing it there is enough.
  if (url.pathname !== signInPicture.pic_url) return false
  response.setHeader('content-type', 'image/svg+xml')
  response.setHeader('cache-control', 'max-age=3600')
  response.end((drawn ??= draw()))
  return true
})
