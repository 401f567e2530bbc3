import '@/core/styles/index.css'
import '@/core/links/enter-key'
import '@/core/ui/missing-pictures'
import { createApp } from 'vue'
import App from './app.vue'
import { globals, globalComponents } from './globals'
import { launch } from './launch'
import { keepRem } from './rem'
import { openOnTop, openSharedPage } from './shared-link'
import { pause } from '@/core/base/painted'
import { siteInfo } from '@/core/base/site'
import { prepareScreen } from '@/core/screens/files'
import { routeOf, startStack, topPage } from '@/core/screens/stack'
import { followTheme } from '@/core/styles/theme'

followTheme()
keepRem()
const app = createApp(App)
Object.assign(app.config.globalProperties, globals)
for (const [tag, component] of Object.entries(globalComponents)) app.component(tag, component)

/** Longer than this nobody looks at the host page's outline of what comes; the page itself then tells how it stands. */
const PATIENCE = 2000

async function start() {
  // Browsers trace what is logged back through the functions that were called. This file's own body, the caller here,
  // would be read anew for that, all of it.
  await undefined
  // The host page tells that the site record is broken.
  if (!siteInfo.apiroot) return
  const { isLeaving, onTop } = await launch()
  if (isLeaving) return
  await startStack()
  await openSharedPage()
  if (onTop) await openOnTop(onTop)
  // In a task of its own, or a finger would wait for both.
  await Promise.race([Promise.all([prepareScreen(routeOf(topPage.value)), pause(0)]), pause(PATIENCE)])
  // Where the site record or the style sheet is missing, the host page offers to load it afresh.
  if (document.documentElement.dataset.start !== 'lost') app.mount('#app')
}
void start()
