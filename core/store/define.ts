import { computed, reactive } from 'vue'

type Functions = Record<string, (...args: any[]) => unknown>
type Store<State, Getters extends Functions, Actions> = State & { readonly [Name in keyof Getters]: ReturnType<Getters[Name]> } & Actions

const made = new Map<object, object>()

/**
 * A store that all screens share, made when it is first used. Its state may be assigned from anywhere. A store library
 * would be a twentieth of the first load and give us nothing more.
 */
export function defineStore<
  State extends object,
  Getters extends Functions = Record<never, never>,
  Actions extends Functions = Record<never, never>,
>(options: {
  state: () => State
  getters?: Getters & Record<string, (state: State) => unknown>
  actions?: Actions & ThisType<Store<State, Getters, Actions>>
}): () => Store<State, Getters, Actions> {
  function make() {
    const store = reactive(options.state()) as Store<State, Getters, Actions>
    for (const [name, get] of Object.entries(options.getters ?? {})) Object.assign(store, { [name]: computed(() => get(store)) })
    for (const [name, act] of Object.entries<Functions[string]>(options.actions ?? {})) Object.assign(store, { [name]: act.bind(store) })
    made.set(options, store)
    return store
  }
  return () => (made.get(options) as Store<State, Getters, Actions> | undefined) ?? make()
}

/** For tests: every store starts anew. */
export const forgetStores = () => made.clear()
