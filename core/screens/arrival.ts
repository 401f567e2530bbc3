import { defineAsyncComponent, type Component } from 'vue'
import { $tips, hideBarLoading, showBarLoading } from '@/core/base/dialogs'
import { atRest, whenIdle } from '@/core/base/painted'
import { pause } from '@/core/base/pause'

/** Somebody who waits this long should see that something is under way. */
const SLOW = 400

/** The failure of a file that trying again can't bring. Only loading the page afresh does. */
export class Gone extends Error {}

/**
 * The browsers of iPhones keep the failure of a file that was fetched ahead, and would go on without it in a fresh page. All
 * that has come comes out of the phone's own store.
 */
const fetchAheadAnew = () =>
  Promise.all(Array.from(document.querySelectorAll<HTMLLinkElement>('link[rel$=preload]'), ({ href }) =>
    fetch(href).then((file) => file.blob()).catch(() => {})))

/**
 * Fetches a file of code. Where it does not come although the line holds, it rejects with `Gone`: the files are
 * those of an earlier deployment, or the browser remembers that the import failed once and never asks again.
 */
export async function fetchCode<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load().catch(load)
  } catch (error) {
    const holds = await fetch(location.pathname, { cache: 'no-store' }).then(({ ok }) => ok, () => false)
    if (!holds) throw error
    await Promise.race([fetchAheadAnew(), pause(10_000)])
    return load().catch(() => {
      throw new Gone(String(error))
    })
  }
}

let offer: Promise<void> | undefined

/**
 * Loading afresh interrupts people, and not all that they have typed is kept. So it is offered, never done unasked, and once for
 * all that is missing.
 */
export const offerFreshPage = () => (offer ??= askForFreshPage().finally(() => (offer = undefined)))

async function askForFreshPage() {
  const { confirm } = await $tips.showModal({
    title: '提示',
    content: '这部分内容没有加载出来，刷新页面后才能继续。填写过的内容大多会保留。',
    cancelText: '稍后再说',
    confirmText: '刷新页面',
  })
  if (confirm) location.reload()
}

/** Runs once with the next tap, or when the line is back. */
function atNextTap(run: () => void) {
  const tried = () => {
    removeEventListener('pointerup', tried, true)
    removeEventListener('online', tried)
    run()
  }
  addEventListener('pointerup', tried, true)
  addEventListener('online', tried)
}

let tappedAt = -Infinity
globalThis.addEventListener?.('pointerup', () => (tappedAt = Date.now()), true)

/**
 * A component whose code comes when it first shows. When it does not come, whoever waits for it is told, and the
 * next tap tries again; what opens by a two-way value is then there at once. What nobody waits for is fetched after `due`, and
 * nobody is told of it.
 */
export function late<C extends Component>(load: () => Promise<{ default: C }>, due?: () => Promise<unknown>): C {
  let started = 0
  /** Whether a tap has asked for it; what a page fetches ahead is nobody's concern yet. */
  const isAwaited = () => !due && tappedAt > started - 1000
  return defineAsyncComponent({
    async loader() {
      await due?.()
      started = Date.now()
      let isSlow = false
      const slow = setTimeout(() => {
        isSlow = isAwaited()
        if (isSlow) showBarLoading()
      }, SLOW)
      try {
        return (await fetchCode(load)).default
      } finally {
        clearTimeout(slow)
        if (isSlow) hideBarLoading()
      }
    },
    async onError(error, retry) {
      console.warn(error)
      // The question is answered first, so that this tap doesn't count as the one that tries again.
      if (isAwaited() && error instanceof Gone) await offerFreshPage()
      else if (isAwaited()) $tips.showToast('网络不通，请重试')
      atNextTap(retry)
    },
  }) as C
}

/** Fetches code ahead of its first use, once nothing else is under way. Its first use deals with a failure. */
export async function whenQuiet(load: () => Promise<unknown>) {
  await pause(3000)
  await atRest()
  whenIdle(() => void load().catch(() => {}))
}
