import { phoneLink } from '@/core/base/dialled'
import { $tips } from '@/core/base/dialogs'

/** Hands a number to the phone, which asks before it calls. */
export function callPhone(number: string | number | undefined) {
  const link = phoneLink(number)
  if (link) location.href = link
  else $tips.showToast('电话号码无效')
}
