import { onBeforeUnmount } from 'vue'
import { $tips } from '@/core/base/dialogs'
import { deepClone } from '@/core/base/since-2021'
import { onLoad, usePage } from '@/core/screens/page'
import { useDraft } from '@/core/use/draft'

/**
 * Copies of the records that the opener lends, for a page that hands back what became of them, or nothing. Loaded
 * anew without its opener, the page has nothing to work on and goes back.
 */
export function useLent<Records extends Record<string, unknown>>(...names: (keyof Records & string)[]): Records | undefined {
  const page = usePage()
  const lent = Object.fromEntries(names.map((name) => [name, deepClone(page.offered(name))])) as Records
  if (lent[names[0]!] !== undefined) return lent
  onLoad(() => page.back())
  return undefined
}

/**
 * What somebody had made of lent records when the phone loaded everything anew: whoever opens the page from the same form
 * again goes on there. `read` gives what is worth keeping; once the page is closed, nothing is.
 */
export function useLentDraft<Draft extends object>(read: () => Draft | undefined): Draft | undefined {
  let isClosed = false
  onBeforeUnmount(() => void (isClosed = true))
  const { found } = useDraft(() => (isClosed ? undefined : read()), { isLent: true })
  if (found) $tips.showToast('已恢复没有保存的内容')
  return found
}
