import { $tips } from '@/core/base/dialogs'

/** Tells what is missing or wrong, and stops there; the dialog stays as it is. */
export function miss(text: string): never {
  $tips.showToast(text)
  throw { missing: text }
}
