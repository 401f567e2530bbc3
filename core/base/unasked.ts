/** Whether calls are being sent that nobody has asked for. */
export let isUnasked = false

/**
 * Looks for news that nobody has asked for. Where they don't come, nobody hears of it, and what `useLoad` shows stays. This
 * holds for what `read` asks `fetchData` for at once, not for calls that follow an answer.
 */
export function unasked<T>(read: () => T): T {
  isUnasked = true
  try {
    return read()
  } finally {
    isUnasked = false
  }
}
