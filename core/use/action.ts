import { reactive, ref } from 'vue'

/** What the visitor has already been told of; whoever catches it only tidies up. Programming errors are no such thing. */
export const wasTold = (reason: unknown) => !(reason instanceof Error)

/**
 * One call at a time, for everything that spends money, sends a code or changes an order: taps while it is
 * under way do nothing. `isBusy` is for the button.
 */
export function useAction<Args extends unknown[], Result>(act: (...args: Args) => Promise<Result>) {
  const isBusy = ref(false)
  async function run(...args: Args): Promise<Result | undefined> {
    if (isBusy.value) return undefined
    isBusy.value = true
    try {
      return await act(...args)
    } catch (reason) {
      if (!wasTold(reason)) throw reason
      return undefined
    } finally {
      isBusy.value = false
    }
  }
  return reactive({ run, isBusy })
}
