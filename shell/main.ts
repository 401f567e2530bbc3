import type { PhoneBridge } from './bridge'
import { createWebview } from './start'

declare global {
  interface Window {
    /** Set by `bridge.js`, which belongs to the phone project. */
    phoneBridge?: PhoneBridge
    /** Set by `settings.js`. */
    shellSettings: { server: string }
  }
}

// The phone project may not have set it yet, and a name that nobody has set is only undefined on the window.
const { phoneBridge, shellSettings } = window
if (phoneBridge) phoneBridge.whenReady(() => createWebview(phoneBridge, shellSettings.server))
else console.warn('bridge.js sets no window.phoneBridge, so the mall is not opened')
