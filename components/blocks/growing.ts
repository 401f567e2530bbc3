import type { InjectionKey } from 'vue'

/** Lists that are being drawn a few cards at a time. The blocks below them wait, or they would be pushed down under somebody's eyes. */
export const growingLists: InjectionKey<{ lists: Set<symbol>; isLater: boolean }> = Symbol('growing lists')
