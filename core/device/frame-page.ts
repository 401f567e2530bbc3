import { openPage } from '@/core/screens/stack'

/** Opens one of the frame's own pages and waits for what it finishes with; undefined when it was left without. */
export function askFramePage<T>(url: string): Promise<T | undefined> {
  return new Promise((resolve) => {
    openPage(url, (page) => {
      page.settle = (result) => resolve(result as T | undefined)
    })
  })
}
