import { index } from '@/core/backend/api/index-routes'
import { sendEarly } from '@/core/backend/call'
import { goodsCall, homeCall } from '@/core/backend/first-calls'
import { inWechatMode } from '@/core/base/site'
import { $storage, TOKEN } from '@/core/base/storage'
import { HOME, readAddress, sharedAddress, type Query } from '@/core/screens/address'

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
  const { scene, params, user_id } = opened.query
  const caller = { token: $storage.getStorageSync<string>(TOKEN), inviter: Number(user_id) ? user_id! : 0 }
  const ask = ({ url, data }: { url: string; data?: object }) => sendEarly(url, data, caller)

  ask({ url: index.config })
  const shared = scene === 'share' ? sharedAddress(params) : undefined
  const { route, query }: { route: string; query: Query } = shared ? readAddress(shared) : opened
  // A home page that is stored shows at once, and one with a code leads on to a page that is not known yet.
  if (route === HOME && !scene && (query.page_id || !$storage.getStorageSync('INDEX_MALL'))) ask(homeCall(query))
  if (route === '/pages/goods/goods') ask(goodsCall(query))
}

/** Finding a font takes a phone a moment for each size. Found while the code is on its way, those of the first screen hold nothing up. */
function findFonts() {
  const text = document.createElement('p')
  text.style.cssText = 'position: absolute; visibility: hidden'
  const sizes = [20, 22, 24, 26, 28].map((size) => `<i style="font-size: ${size / 100}rem">字1</i>`)
  text.innerHTML = `${sizes.join('')}<b style="font: 700 .3rem price">8</b>`
  // The first page, if it has not come yet, takes its place.
  document.querySelector('.start')?.after(text)
}

if (!inWechatMode()) askForFirstPage()
// Only the built host page knows the files.
window.fetchPageFiles?.()
findFonts()
