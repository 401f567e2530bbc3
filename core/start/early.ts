import { index } from '@/core/backend/api/index-routes'
import { sendEarly } from '@/core/backend/call'
import { fetchGoodsPicture, fetchTopPicture, goodsCall, homeCall, ownCalls, pageCalls } from '@/core/backend/first-calls'
import { painted } from '@/core/base/painted'
import { inWechatMode, siteInfo } from '@/core/base/site'
import { $storage, TOKEN } from '@/core/base/storage'
import { HOME, readAddress, sharedAddress, type Query } from '@/core/screens/address'
import { inviterIn } from '@/core/store/inviter'
import { hasPaidElsewhere, ownErrand, signInPage } from '@/core/store/wechat-page'

declare global {
  interface Window {
    fetchPageFiles?: () => void
  }
}

/**
 * Runs long before the rest of the front-end, whose code is still on its way, and asks for what the first page will
 * need. `$request` takes the answers; where it would ask for something else they are dropped.
 */
function askForFirstPage() {
  const opened = readAddress(location.hash || '#/')
  const { scene, params } = opened.query
  const caller = { token: $storage.getStorageSync<string>(TOKEN), inviter: inviterIn(opened.query, history.state) }
  const ask = ({ url, data }: { url: string; data?: object }) => sendEarly(url, data, caller)
  /** The record names the largest picture, which can be on its way while the page is drawn. */
  const askFor = <Data>(call: { url: string; data?: object }, fetchPicture: (data: Data) => void) =>
    void ask(call).then(({ text }) => fetchPicture(JSON.parse(text).data)).catch(() => {})

  ask({ url: index.config })
  const shared = scene === 'share' ? sharedAddress(params) : undefined
  const { route, query }: { route: string; query: Query } = shared ? readAddress(shared) : opened
  // A stored home page shows at once, and a scanned code leads on to a page that is not known yet; neither needs the record now.
  if (route === HOME && !scene && (query.page_id || !$storage.getStorageSync('INDEX_MALL')))
    askFor(homeCall(query), fetchTopPicture)
  if (route === '/pages/goods/goods') askFor(goodsCall(query), fetchGoodsPicture)
  for (const call of [pageCalls[route], caller.token ? ownCalls[route] : undefined]) if (call) ask(call(query))
}

/** What the first screen is set in: the sizes of plain words, of bold ones, and of sums. */
const FONTS = [
  ...[32, 26, 24, 28, 22, 20, 30].map((size) => [400, size, 'inherit']),
  ...[32, 28, 20].map((size) => [600, size, 'inherit']),
  ...[30, 21, 48, 24].map((size) => [700, size, 'price, sans-serif']),
  [400, 22, 'price, sans-serif'],
]

/**
 * Finding a font takes a phone a moment for each size. Found one by one while the code is on its way, those of the first
 * screen hold nothing up.
 */
async function findFonts() {
  const text = document.createElement('p')
  text.style.cssText = 'position: absolute; visibility: hidden'
  // The text stands among the outlines of the host page, and goes with them when the first page is drawn.
  document.querySelector('.start')?.after(text)
  for (const [weight, size, family] of FONTS) {
    if (!text.isConnected) return
    const style = `font-family: ${family}; font-size: ${Number(size) / 100}rem; font-weight: ${weight}`
    text.insertAdjacentHTML('beforeend', `<span style="${style}">字1￥</span>`)
    await painted()
  }
}

/** In WeChat, newcomers leave for its sign-in page first. */
function askForSignIn() {
  if (!ownErrand() || hasPaidElsewhere()) return
  const { url, data } = signInPage()
  sendEarly(url, data, { token: '', inviter: inviterIn(readAddress(location.hash).query, history.state) })
}

if (!siteInfo.apiroot) {
  // The host page tells the visitor.
  console.error('siteinfo.js sets no window.siteInfo with an apiroot')
} else if (inWechatMode()) askForSignIn()
else askForFirstPage()
// In development there is no such function: only a build knows its files.
window.fetchPageFiles?.()
void findFonts()
