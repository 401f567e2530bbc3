import { nextTick, reactive } from 'vue'
import { isUnasked } from '@/core/base/unasked'
import { onShow } from '@/core/screens/page'
import { topPage } from '@/core/screens/stack'
import { GONE, isEmptyReply, tellUntold, wasTold } from './action'

export interface Load<T> {
  data: T | undefined
  isLoading: boolean
  hasFailed: boolean
  /** Why it was refused, in the back end's words; "" for other failures. */
  refusal: string
  /** `data` is that of an earlier choice; the answer to the present one has not come, or failed. */
  isStale: boolean
  /** Loads, or loads again; only the latest answer counts. What was loaded stays until then. */
  run: () => Promise<void>
  /** Loads what was chosen in place of what stands there. */
  restart: () => Promise<void>
  /**
   * Shows the record that a change was answered with. Where that was success alone, it is read anew; so it is after a
   * refusal, for it may have moved on elsewhere.
   */
  take(changed: T | null | undefined | Promise<T | null | undefined>): Promise<void>
}

const refusalOf = (reason: unknown) => (typeof reason === 'string' ? reason : isEmptyReply(reason) && reason.isGone ? GONE : '')

/** How a call tells of a failed connection, as `fetchData` takes it: not at all in a refresh, in passing after a choice. */
export interface Manner {
  quiet: boolean
  inPassing: boolean
}

/**
 * The state of something that a screen loads. `app-load` draws it. `loaded` runs after each success, whoever has asked:
 * the page or its button "重新加载". With `isFirst` it can set where the page starts; a refresh must not change that.
 */
export function useLoad<T>(load: (manner: Manner) => Promise<T>, loaded?: (data: T, isFirst: boolean) => unknown): Load<T> {
  let latest = 0
  /** Answers to earlier calls no longer count. Mere news, which may not come, pass over nothing that is on its way. */
  let counting = 0
  const state = reactive({
    data: undefined,
    isLoading: false,
    hasFailed: false,
    refusal: '',
    isStale: false,
    restart() {
      state.isStale = state.data !== undefined
      return state.run()
    },
    async run() {
      const mine = ++latest
      const isFirst = state.data === undefined
      // Where nothing shows yet, or not what was chosen, somebody waits for it.
      const isAsked = !isUnasked || isFirst || state.isStale
      if (isAsked || !state.isLoading) counting = mine
      state.isLoading = true
      if (isAsked) state.hasFailed = false
      try {
        const data = await load({ quiet: !isFirst && !state.isStale, inPassing: state.isStale })
        // Nothing can be drawn from an empty answer. Whoever runs the back end looks into the console.
        if (data == null) console.warn(`${topPage.value?.route} has read an answer whose "data" lacks the record that belongs into it`)
        if (mine < counting) return
        counting = mine
        Object.assign(state, data == null ? { hasFailed: true, refusal: GONE } : { data, isStale: false, hasFailed: false })
      } catch (reason) {
        if (!isAsked && wasTold(reason)) return
        if (mine === counting) {
          Object.assign(state, { hasFailed: true, refusal: refusalOf(reason) })
          // Where a record shows that is gone by now, nothing else would say so.
          if (isEmptyReply(reason) && (!reason.isQuiet || (reason.isGone && !isFirst))) tellUntold(reason)
        }
        if (!wasTold(reason)) throw reason
      } finally {
        if (mine === counting) state.isLoading = false
      }
      if (mine === counting && !state.hasFailed) await loaded?.(state.data as T, isFirst)
    },
    async take(answer: T | null | undefined | Promise<T | null | undefined>) {
      let changed: T | null | undefined
      try {
        changed = await answer
      } catch (reason) {
        void state.run()
        throw reason
      }
      // What was changed may no longer be what is to show.
      if (!changed || state.isStale) return state.run()
      // What was read before the change no longer counts.
      counting = ++latest
      Object.assign(state, { data: changed, isLoading: false, hasFailed: false })
    },
  }) as Load<T>
  // Somebody who was sent to sign in comes back to a page that could not load, and it tries again. Pages that load on
  // each showing have begun by then.
  onShow(() => nextTick(() => (state.hasFailed ? state.run() : undefined)))
  return state
}
