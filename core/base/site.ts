/** What a deployment configures, from `public/siteinfo.js`. */
export interface SiteInfo {
  acid: number
  version: string
  /** The back end's entry; its query already holds `_mall_id`. */
  apiroot: string
  id: string
  platform: string
  /** The mall's name, for the host page. */
  name?: string
  /** Address of map tiles with {z}, {x} and {y}; maps have a plain background without it. */
  mapTiles?: string
  mapKey?: string
  /** How maps name the service that their tiles come from. */
  mapCredit?: string
}

declare global {
  var siteInfo: SiteInfo | undefined
  var version: string | undefined
}

/**
 * Unit tests and the demo back end run without the host page. In a shopper's browser a missing record is a broken one,
 * and the front-end then asks no back end at all.
 */
const isServed = import.meta.env.PROD && !import.meta.env.SSR

export const siteInfo: SiteInfo = globalThis.siteInfo ?? {
  acid: -1,
  version: '1.0.0',
  apiroot: isServed ? '' : 'http://localhost/api?_mall_id=1',
  id: '1',
  platform: 'mobile',
}
// Routes are added as "&r=".
if (siteInfo.apiroot && !siteInfo.apiroot.includes('?')) siteInfo.apiroot += '?'

export const $appVersion = globalThis.version ?? '4.5.14'
export const $platform = 'mobile'
export const $appScene = 1001

/** Whether the front-end runs in WeChat mode: a matter of the site record, not of the browser. */
export const inWechatMode = () => siteInfo.platform !== 'mobile'

/** The address that was loaded, before the front-end rewrites it. */
export const loadedAddress = globalThis.location?.href

/** Address of a file under `public/`, whatever path the front-end is deployed to. */
export const asset = (path: string) => import.meta.env.BASE_URL.replace(/\/$/, '') + path
