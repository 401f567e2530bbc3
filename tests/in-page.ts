import { vi } from 'vitest'
import { createApp, h, type App } from 'vue'
import { dialogs } from '@/core/base/dialogs'
import { $storage, TOKEN } from '@/core/base/storage'
import { payments } from '@/core/paying/payment'
import { pageKey } from '@/core/screens/page'
import { learnPages, openPage, pages, topPage } from '@/core/screens/stack'
import { forgetStores } from '@/core/store/define'
import '@/core/store/session'
import { forgetInfo } from '@/core/store/sign-in'
import { people, signIn } from '@/demo/account/users'
import { reply, type Session } from '@/demo/frame'

// For unit tests of what spends money, with the demo's books in the same process: a case takes a tenth of a second.

import.meta.glob(['/demo/*/*.ts', '!/demo/gallery/**', '!**/*.test.ts'], { eager: true })
await learnPages()

let app: App
/** How often the phone has dropped a page. Whatever was under way then gets no answer any more. */
let drops = 0

/**
 * Loads the mall afresh at an address, and runs a composable there as one of the page's components does. A page that
 * `isReopened` stood there before the phone had dropped it.
 */
export function inPage<T>(use: () => T, address = '/pages/cats/cats', isReopened = false): T {
  pages.splice(0)
  forgetStores()
  openPage(address)
  topPage.value!.isReopened = isReopened
  let result!: T
  app = createApp({ setup: () => ((result = use()), () => h('i')) }).provide(pageKey, topPage.value!)
  app.mount(document.createElement('div'))
  return result
}

export const leavePage = () => app.unmount()

/** The phone drops the page. All that is left is what the storages keep. */
export function dropPage() {
  dispatchEvent(new Event('pagehide'))
  const kept = Object.entries({ ...sessionStorage })
  drops++
  leavePage()
  for (const [name, value] of kept) sessionStorage.setItem(name, value as string)
  forgetInfo()
  payments.clear()
  dialogs.modals.splice(0)
}

/** A mall of its own answers the front-end from now on. Its first shopper is signed in. */
export function demoMall() {
  const session: Session = { mall: { id: 'in-page' }, token: '', inviter: 0, merchantToken: '', host: 'http://localhost', files: new Map(), isPost: true }
  const [buyer] = people(session).accounts
  session.token = signIn(session, buyer!)
  localStorage.clear()
  $storage.setStorageSync(TOKEN, session.token)

  /** What happens to the next call of a route before the page learns that the line was cut. */
  const cuts = new Map<string, (arrive: () => Promise<unknown>) => unknown>()
  vi.stubGlobal('fetch', async (address: string, { method, headers, body }: { method: string; headers: Record<string, string>; body?: string }) => {
    const sent = new URL(address, session.host).searchParams
    const route = sent.get('r')!
    const fields = { ...Object.fromEntries(sent), ...Object.fromEntries(new URLSearchParams(body)) }
    const arrive = () => reply(route, fields, { ...session, token: headers['X-Access-Token'] ?? '', isPost: method === 'POST' })
    const cut = cuts.get(route)
    cuts.delete(route)
    const before = drops
    const answer = await (cut ?? (() => arrive()))(arrive)
    if (drops !== before) return new Promise(() => {})
    if (cut) throw new TypeError('Failed to fetch')
    return new Response(JSON.stringify(answer))
  })
  return {
    session,
    buyer: buyer!,
    /** The mall does what the next call of a route asks for, and its answer gets lost. */
    lose: (route: string) => void cuts.set(route, (arrive) => arrive()),
    /** The next call of a route gets stuck on its way. What this gives lets it arrive after all. */
    delay(route: string) {
      let late = () => Promise.resolve<unknown>(undefined)
      cuts.set(route, (arrive) => void (late = arrive))
      return () => late()
    },
  }
}
