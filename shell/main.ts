import type { PhoneBridge } from './bridge'
import { createWebview } from './start'

declare global {
  /** Set by `bridge.js`, which belongs to the phone project. */
  var phoneBridge: PhoneBridge | undefined
  /** Set by `settings.js`. */
  var shellSettings: { server: string }
}

phoneBridge?.whenReady(() => createWebview(phoneBridge!, shellSettings.server))
