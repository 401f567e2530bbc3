import type { PhoneBridge, Webview } from './bridge'

/** Where the mall's server keeps the front-end, whose addresses have a "?" before the "#". */
const MALL = '/plugins/mobile/h5/mall/1/?#/'
const QUIT_WITHIN = 2000
const LOOK_EVERY = 500

/** Opens the mall in the one web view that the app has. `server` is its scheme and host. */
export function createWebview(phone: PhoneBridge, server: string) {
  const webview = phone.createWebview(server.replace(/\/+$/, '') + MALL, '', { top: '0px', bottom: '0px', swipe: 'hide' })
  webview.show()
  bindEvent(phone, webview)
}

/** Does what the mall cannot do from inside the web view: the phone's back key and the side swipe. */
export function bindEvent(phone: PhoneBridge, webview: Webview) {
  let isQuit = false
  phone.onBackKey(() =>
    webview.canBack((can) => {
      if (can) return webview.back()
      if (isQuit) return phone.quit()
      phone.toast('再按一次退出应用')
      isQuit = true
      setTimeout(() => (isQuit = false), QUIT_WITHIN)
    }),
  )

  // At the start of the history a swipe would push the mall off the screen.
  setInterval(() => webview.canBack((can) => webview.setStyle({ swipe: can ? 'hide' : 'none' })), LOOK_EVERY)

  webview.onSwipe((progress) => {
    if (progress !== 100) return
    webview.back()
    // The gesture has hidden the web view.
    setTimeout(() => webview.show(), 100)
  })
}
