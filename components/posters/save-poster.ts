import type { DrawnPoster } from '@/core/backend/api/poster'
import { $tips } from '@/core/base/dialogs'
import { batchSave } from '@/core/device/album'
import { usePage } from '@/core/screens/page'
import { $hideLoading, $showLoading } from '@/core/store/loading'
import { useAction } from '@/core/use/action'

/** Keeps a poster or other pictures on the phone and says how that went. What the browser can't fetch shows in full, to be kept by hand. */
export async function savePoster(addresses: string | string[]) {
  await batchSave(addresses)
  $tips.showToast({ title: '保存成功', icon: 'success' })
}

/** Lets the back end draw a poster and saves it, one at a time. Who has gone on meanwhile gets none. */
export function useSavePoster(draw: () => Promise<DrawnPoster>) {
  const { isTop } = usePage()
  return useAction(async () => {
    $showLoading({ text: '生成中' })
    const { pic_url } = await draw().finally(() => $hideLoading())
    if (isTop.value) await savePoster(pic_url)
  })
}
