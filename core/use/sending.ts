import type { Route } from '@/core/backend/api'
import { $request, type Envelope } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { $storage, keepInTab, readInTab, SECRET } from '@/core/base/storage'
import { newToken } from '@/core/base/token'
import { topPage } from '@/core/screens/stack'
import { keptFor, personHere, personOn } from '@/core/store/person'
import { $user, wasTurnedAway } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useMemory, whenSeen } from './memory'

interface Options {
  /**
   * What is sent happens once for each person, also when the page is loaded anew before the answer has come: the phone
   * keeps its token under this name. Until then, whatever else is sent under the name carries the same token.
   */
  keptAs?: string
  /**
   * Names a form that leads to only one order: until the page is left, the same data mean the same thing also after an
   * answer.
   */
  lasts?: string
  /** Counts how often people could see what had become of it. From then on, the same data mean something new. */
  seen?: () => number
  /** The caller tells of a lost answer itself. */
  quiet?: boolean
  /** Nothing else can be tapped meanwhile; games show in their own way that they are under way. */
  mask?: boolean
}

/** After a day people have looked what became of it, and mean something new by whatever they send. */
const DAY = 86400_000
const keyOf = (name: string) => `SENT_${name}_${personHere()}`

/** For so long a call may be on its way, also where the phone has loaded its page anew. */
const MINUTE = 60_000
/** A page that is being left loses its calls, though the mall gets them. iPhones tell it so while it still runs. */
const LEAVING = 3000

interface Kept {
  token: string
  at: number
  /** Its answer has come, or none will. */
  isOver?: boolean
}
const readKept = (key: string) => $storage.getStorageSync<Kept>(key) || undefined

/** The token of what was sent under a name and never answered. */
export function unansweredToken(name: string): string | undefined {
  const kept = readKept(keyOf(name))
  return kept && Date.now() - kept.at < DAY ? kept.token : undefined
}

/** What is sent from now on is something new. */
export const forgetSent = (name: string) => $storage.removeStorageSync(keyOf(name))

/** Whoever has seen the records knows whether it arrived, unless it is still on its way there. */
export function noteRecordsSeen(name: string) {
  const kept = readKept(keyOf(name))
  if (kept?.isOver || Date.now() - (kept?.at ?? 0) > MINUTE) forgetSent(name)
}

function keepToken(key: string, token: string) {
  const at = Date.now()
  $storage.setStorageSync(key, { token, at } satisfies Kept)
  return () => setTimeout(() => {
    const kept = readKept(key)
    if (kept?.at === at) $storage.setStorageSync(key, { ...kept, isOver: true })
  }, LEAVING)
}

/**
 * The answer to what was sent; nothing where it was lost, which the caller tells in words of its own. What was turned away
 * rejects, for the visitor sees why.
 */
export async function orLost<Reply>(answer: Promise<Reply>): Promise<Reply | undefined> {
  try {
    return await answer
  } catch (reason) {
    if (reason instanceof Error || (await wasTurnedAway(reason))) throw reason
  }
}

interface Sent {
  text: string
  token: string
}

/**
 * The tab's note of what was sent to a route and has no answer yet; none for guests. It counts on a page that goes on where
 * an earlier one ended. Whoever opens one afresh means something new.
 */
function noteOf(url: string) {
  const page = topPage.value
  const person = page ? personOn(page) : personHere()
  const key = `${keptFor(person)}sent ${url}`
  return {
    read: () => (page?.isReopened || page?.isResumed ? readInTab<Sent>(key) : undefined),
    write: (sent: Sent) => void (person && keepInTab(key, sent)),
    remove: () => keepInTab(key, undefined),
  }
}

/**
 * Sends what somebody has filled in. After a failure no fresh page is offered, because what was typed must stay. The same
 * data carry the same token until they were answered, also when the phone loads the page anew meanwhile, so that the back
 * end takes them once; sent again after that, they mean something new. Data that know better bring a token of their own.
 */
export function useSending({ keptAs, lasts, seen, quiet, mask = true }: Options = {}) {
  let last: Sent | undefined
  if (lasts) last = useMemory(`sent ${lasts}`, () => last).found
  return async function send<Data extends { token?: string }, Reply>(url: Route<Data, Reply, 'post'>, data: NoInfer<Data>): Promise<Envelope<Reply>> {
    if (mask) $tips.showLoading({ mask })
    try {
      // The token is kept for one person. After signing in, the phone may still be asking who that is.
      if (keptAs && !personHere() && $user.isLogin()) await useUser().loadInfo()
      const text = JSON.stringify([url, data, seen?.()])
      // What people have seen is counted on the page alone.
      const note = keptAs || seen || Object.keys(data).some((name) => SECRET.test(name)) ? undefined : noteOf(url)
      last ??= note?.read()
      if (last?.text !== text) last = { text, token: newToken() }
      note?.write(last)
      const token = data.token ?? (keptAs ? unansweredToken(keptAs) ?? newToken() : last.token)
      const end = keptAs && keepToken(keyOf(keptAs), token)
      const reply = await $request({ url, method: 'post', data: { ...data, token }, quiet }).finally(end || undefined)
      // With `seen` nothing is kept, so nothing could be forgotten too early.
      if (!seen) await whenSeen()
      if (keptAs) forgetSent(keptAs)
      note?.remove()
      if (!lasts) last = undefined
      return reply
    } finally {
      if (mask) $tips.hideLoading()
    }
  }
}

/** For things that are sent one by one: whoever tries one again may have sent others meanwhile. Answers what sends the thing of an id. */
export function useSendings(options?: Options) {
  const sendings = new Map<number | string, ReturnType<typeof useSending>>()
  return (id: number | string) => {
    const send = sendings.get(id) ?? useSending(options)
    sendings.set(id, send)
    return send
  }
}
