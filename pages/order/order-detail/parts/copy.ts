import { copyText } from '@/core/device/clipboard'
import { $tips } from '@/core/device/dialogs'

/** Copies a text and says whether that worked. */
export async function copy(text: string) {
  $tips.showToast((await copyText(text)) ? '复制成功' : '复制失败，请长按文字复制')
}
