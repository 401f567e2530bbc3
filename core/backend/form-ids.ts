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
