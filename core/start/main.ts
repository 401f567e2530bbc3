import '@/core/styles/index.css'
import './keys'
import './plain-numbers'
import './wheel'
import '@/core/store/session'
import '@/core/ui/missing-pictures'
import { createApp } from 'vue'
import App from './app.vue'
import Home from '@/pages/index/index.vue'
import { globals, globalComponents } from './globals'
import { launch } from './launch'
import { keepRem } from './rem'
import { openOnTop, openSharedPage } from './shared-link'
import { pause } from '@/core/base/pause'
import { siteInfo } from '@/core/base/site'
import { HOME } from '@/core/screens/address'
import { prepareScreen, readyScreens } from '@/core/screens/files'
import { routeOf, startStack, topPage } from '@/core/screens/stack'
import { recallMallClock } from '@/core/store/mall-clock'
import { followTheme } from '@/core/styles/theme'

// Most visits begin on the home page, shared links included, so its code comes with the first file.
readyScreens.set(HOME, Home)
followTheme()
keepRem()
const app = createApp(App)
Object.assign(app.config.globalProperties, globals)
for (const [tag, component] of Object.entries(globalComponents)) app.component(tag, component)

/** After this time the page takes the place of the host page's outline even without its code, and tells how it stands. */
const PATIENCE = 2000

async function start() {
  // Browsers add the functions that have led to it to all that is logged. Without this pause, this file's own body would
  // be one of them, and the browser would read the whole file anew.
  await undefined
  // The host page tells that the site record is broken.
  if (!siteInfo.apiroot) return
  const { isLeaving, onTop } = await launch()
  if (isLeaving) return
  void recallMallClock()
  await startStack()
  await openSharedPage()
  if (onTop) await openOnTop(onTop)
  // Drawing begins in a task of its own. In one with the launch, a tap would have to wait for both.
  await Promise.race([Promise.all([prepareScreen(routeOf(topPage.value)), pause(0)]), pause(PATIENCE)])
  // Where the site record or the style sheet is missing, the host page offers to load it afresh.
  if (document.documentElement.dataset.start !== 'lost') app.mount('#app')
}
void start()
