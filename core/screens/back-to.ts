import type { QueryValue } from './address'
import type { Page } from './page'
import { pages } from './stack'

/** Leaves a page for another that lies below it; where none does, for a new one. */
export function backTo(page: Page, route: string, query?: Record<string, QueryValue>) {
  const steps = [...pages].reverse().findIndex((one) => one.route === route)
  if (steps > 0) page.back(steps)
  else page.replace(route, query)
}
