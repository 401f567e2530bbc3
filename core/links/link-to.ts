import type { JumpLink } from '@/core/records/link'
import { HOME, readAddress } from '@/core/screens/address'
import { settingsOf } from '@/core/screens/stack'
import { pageTitle } from '@/core/screens/title'
import { useMallConfig } from '@/core/store/mall-config'
import { jumpFromButton } from './jump'
import { kindOf } from './records'

/** These pages have no titles of their own. */
const names: Record<string, string> = { [HOME]: '首页', '/pages/user-center/user-center': '我的' }

/** What the page behind a link is called. */
export function pageName({ url = '' }: JumpLink) {
  const { route } = readAddress(url)
  return pageTitle(useMallConfig().bar_title, { route, settings: settingsOf(route) }) || names[route] || '查看详情'
}

/**
 * Makes an element a link; `app-jump-button` is one with everything. What a page holds by the dozen does without the
 * component. A picture without words is called after the page to which it leads; its number tells it from those beside it.
 */
export function linkTo(given: JumpLink, picture: boolean | number = false) {
  const link = { form: true, ...given }
  const follow = (e: Event) => jumpFromButton({ ...link, e })
  const kind = kindOf(link)
  // What shares holds a button, which screen readers don't find inside a link.
  if (kind === 'share' || (kind === 'navigate' && !link.url)) return { class: 'jump-button', onClick: follow }
  const label = picture ? pageName(link) + (picture === true ? '' : `，第 ${picture} 个`) : undefined
  return { class: 'jump-button jump-button-live', role: 'link', tabindex: 0, 'aria-label': label, onClick: follow }
}
