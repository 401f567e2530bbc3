import type { Route } from '@/core/backend/api'
import type { Page } from '@/core/screens/page'

/** Opens a text of the back end, such as an activity's rules: what a reply holds under a key, or under two, one inside the other. */
export const openRules = (page: Page, title: string, url: Route, key: string | [string, string], data?: object) =>
  page.open('/pages/rules/index', {
    url,
    ...(typeof key === 'string' ? { key } : { keys: JSON.stringify(key) }),
    data: data && JSON.stringify(data),
    title,
  })
