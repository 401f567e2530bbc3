import { onMounted } from 'vue'
import { usePage } from '@/core/screens/page'
import { openPage, type OpenPage } from '@/core/screens/stack'
import { openWith } from '@/core/store/open-with'

/** What the next question gets without opening a page. */
let known: OpenPage['answer']

/**
 * Asks once more where one of the frame's pages was left after the phone had loaded it anew, and the page that had asked
 * is loaded anew as well. What was handed back comes at once.
 */
export function askAgain(route: string, ask: () => unknown) {
  const page = usePage()
  const { answer } = page
  if (answer?.from !== route) return
  page.answer = undefined
  onMounted(() => {
    known = answer
    void ask()
    known = undefined
  })
}

/** Opens one of the frame's own pages with a record and waits for what it finishes with; undefined when it was left without. */
export function askFramePage<T>(route: string, record: object = {}): Promise<T | undefined> {
  if (known) return Promise.resolve(known.result as T | undefined)
  return new Promise((resolve) => {
    openWith(route, record, (url) =>
      openPage(url, (page) => {
        page.settle = (result) => resolve(result as T | undefined)
      }),
    )
  })
}
