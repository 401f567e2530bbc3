import type { SplitHome } from '@/core/records/fxhb'
import { post, route, type Changed } from './route'

/** Red packets that friends split. */
export const fxhb = {
  /** Joins the packet whose link was opened, once; without an id it tells of the visitor's own. */
  join: post<{ id?: number | string }, SplitHome>('fxhb/join'),
  /** Starts a packet, unless one is waiting already. */
  open: post<unknown, Changed<SplitHome>>('fxhb/open'),
  rules: route<unknown, { rule: string }>('fxhb/rules'),
}
