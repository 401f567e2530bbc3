import { reactive, ref } from 'vue'
import type { ErrorReport } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'

/** Whether the visitor already knows of a failure, so that callers only tidy up. Of errors in the program, nobody has told them. */
export const wasTold = (reason: unknown) => !(reason instanceof Error)

/** Whether a call came back without data. The request layer does not tell the visitor of that. */
export const isEmptyReply = (reason: unknown): reason is ErrorReport => (reason as ErrorReport | undefined)?.code === 200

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
      // A tap must not end in silence.
      if (!wasTold(reason) || isEmptyReply(reason)) $tips.showToast('出了点问题，请重试')
      if (!wasTold(reason)) throw reason
      return undefined
    } finally {
      isBusy.value = false
    }
  }
  return reactive({ run, isBusy })
}
