import { copyText } from '@/core/base/copy-text'
import { $tips } from '@/core/base/dialogs'

/** Copies a text for the visitor and says whether that worked. */
export async function copyAndTell(text: string, done = '复制成功') {
  $tips.showToast((await copyText(text)) ? done : '复制失败，请长按文字复制')
}
