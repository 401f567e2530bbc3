import { dialled } from '@/core/base/dialled'
import { $tips } from './dialogs'

/** Hands a number to the phone, which asks before it calls. */
export function callPhone(number: string | number | undefined) {
  const signs = dialled(number)
  if (signs) location.href = `tel:${signs.replaceAll('#', '%23')}`
  else $tips.showToast('电话号码无效')
}
