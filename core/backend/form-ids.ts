let queue: string[] = []

/** Form ids collected from taps; they travel with the next request. */
export const formIds = {
  push(id: string | undefined) {
    if (id) queue.push(id)
  },
  popAll(): string[] {
    const ids = queue
    queue = []
    return ids
  },
}

/** Queues the id that a tap's event carries. Browsers give none, the apps that embed the mall may. */
export function collectFormId(event: unknown) {
  const detail = (event as { detail?: { formId?: unknown } } | undefined)?.detail
  if (detail?.formId) formIds.push(String(detail.formId))
}
