import { onShow } from '@/core/screens/page'
import { onLateChange } from './late-changes'
import type { PagedList } from './paged-list'

/**
 * Reads the row of a list anew that was touched last, once somebody comes back from another page: what was done with it
 * there shows, and the list stays where it was. `read` gives the row as it is by then. Returns what takes note of a touch.
 */
export function useTouchedRow<Row extends { id: number }>(rows: () => PagedList<Row>, read: (row: Row) => Promise<Row>) {
  let touched = 0
  async function refresh(id: number): Promise<void> {
    const of = rows()
    const before = of.list
    const row = before.find((one) => one.id === id)
    if (!row) return
    const fresh = await read(row)
    // What was done meanwhile is newer than this answer.
    if (of.list !== before) return refresh(id)
    of.list = before.map((one) => (one.id === id ? fresh : one))
  }
  onShow(() => refresh(touched).catch(() => {}))
  // Another row may have been touched since, or none where the list was loaded anew.
  onLateChange((id) => refresh(id || touched).catch(() => {}))
  return ({ id }: Row) => void (touched = id)
}
