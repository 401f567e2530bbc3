export const $const = {
  /** A user has signed in. */
  EVENT_USER_LOGIN: 'user-login',
  /** The user info has arrived; it is the payload. */
  EVENT_USER_REGISTER: 'user-register',
} as const

type Listener = (payload: any) => void

const listeners = new Map<string, Set<Listener>>()

/** Listens until the returned function is called. */
function listen(name: string, run: Listener): () => void {
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(run))
  return () => all.delete(run)
}

function trigger(name: string, payload?: unknown) {
  for (const run of [...(listeners.get(name) ?? [])]) run(payload)
}

/** Waits for the next time that the event fires. */
function on<T = unknown>(name: string): Promise<T> {
  return new Promise((resolve) => {
    const stop = listen(name, (payload: T) => {
      stop()
      resolve(payload)
    })
  })
}

export const $event = { on, trigger, listen }
