interface Line {
  id: number
  num: number
}

export interface CartChanges {
  edits: Line[]
  deletes: number[]
}

/**
 * What makes the lines of one item hold `wanted` pieces in all. The line that was added last, which comes first,
 * changes first; one that would fall under the smallest order goes.
 */
export function changesTo(wanted: number, lines: Line[], least = 1): CartChanges {
  const changes: CartChanges = { edits: [], deletes: [] }
  let more = wanted - lines.reduce((sum, { num }) => sum + num, 0)
  for (const { id, num } of lines) {
    if (!more) break
    const next = Math.max(0, num + more)
    more += num - next
    if (next < least) changes.deletes.push(id)
    else changes.edits.push({ id, num: next })
  }
  return changes
}
