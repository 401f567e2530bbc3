import { watch } from 'vue'
import { confirm } from '@/core/device/dialogs'
import { HOME } from '@/core/screens/address'
import { usePage } from '@/core/screens/page'
import { canGoBack } from '@/core/screens/stack'
import { useKeepChanges } from '@/core/use/keep-changes'

/** Asks before "back" takes along what somebody has answered. The page then also stays when they decline to sign in. */
export function useKeepAnswers(hasAnswers: () => boolean, question = '还没有提交，确定离开吗？') {
  const page = usePage()
  // The question is a layer over the page. While another tab shows, the layer has to go: a home page with one would begin anew.
  const asks = useKeepChanges(() => page.isTop.value && hasAnswers())
  watch(asks, async (isAsked) => {
    if (!isAsked) return
    if (!(await confirm(question, { cancelText: '继续填写', confirmText: '离开' }))) asks.value = false
    // Below a home page that was opened by a link lies no other page of the mall.
    else if (page.route === HOME && !canGoBack()) history.back()
    else page.back()
  })
}
