import type { JumpLink } from '@/core/records/link'
import { jumpFromButton } from './jump'

/** Makes an element a link; `app-jump-button` is one with everything. What a page holds by the dozen does without the component. */
export function linkTo({ open_type = 'navigate', ...more }: JumpLink) {
  const link = { form: true, open_type, ...more }
  const follow = (e: Event) => jumpFromButton({ ...link, e })
  if (!open_type || (open_type === 'navigate' && !link.url)) return { class: 'jump-button', onClick: follow }
  return { class: 'jump-button jump-button-live', role: 'link', tabindex: 0, onClick: follow }
}
