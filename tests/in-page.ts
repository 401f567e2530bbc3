import { vi } from 'vitest'
import { createApp, h } from 'vue'
import { $storage, TOKEN } from '@/core/base/storage'
import { pageKey } from '@/core/screens/page'
import { learnPages, openPage, pages, topPage } from '@/core/screens/stack'
import { forgetStores } from '@/core/store/define'
import { people, signIn } from '@/demo/account/users'
import { reply, type Session } from '@/demo/frame'

// For unit tests of what spends money, with the demo's books in the same process: a case takes a tenth of a second.

import.meta.glob(['/demo/*/*.ts', '!/demo/gallery/**', '!**/*.test.ts'], { eager: true })
await learnPages()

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
  createApp({ setup: () => ((result = use()), () => h('i')) })
    .provide(pageKey, topPage.value!)
    .mount(document.createElement('div'))
  return result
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
    if (!cut) return new Response(JSON.stringify(await arrive()))
    cuts.delete(route)
    await cut(arrive)
    throw new TypeError('Failed to fetch')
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
