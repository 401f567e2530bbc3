import { openWith } from '@/core/screens/open-with'
import { openPage } from '@/core/screens/stack'

/** Opens one of the frame's own pages with a record and waits for what it finishes with; undefined when it was left without. */
export function askFramePage<T>(route: string, record: object = {}): Promise<T | undefined> {
  return new Promise((resolve) => {
    openWith(route, record, (url) =>
      openPage(url, (page) => {
        page.settle = (result) => resolve(result as T | undefined)
      }),
    )
  })
}
