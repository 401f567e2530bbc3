import { watch } from 'vue'
import { confirm } from '@/core/base/dialogs'
import { HOME } from '@/core/screens/address'
import { usePage } from '@/core/screens/page'
import { canGoBack } from '@/core/screens/stack'
import { useKeepChanges, useKept, type Kept, type Parts } from '@/core/use/keep-changes'

/** Asks before "back" takes along what somebody has answered. The page then also stays when they decline to sign in. */
export function useQuestion(kept: Kept, question = '还没有提交，确定离开吗？') {
  const page = usePage()
  // The question is a layer over the page. While another tab shows, the layer has to go: a home page with one would begin anew.
  const asks = useKeepChanges(() => page.isTop.value && kept.isUnsaved())
  watch(asks, async (isAsked) => {
    if (!isAsked) return
    if (!(await confirm(question, { cancelText: '继续填写', confirmText: '离开' }))) return void (asks.value = false)
    kept.done()
    // Below a home page that was opened by a link lies no other page of the mall.
    if (page.route === HOME && !canGoBack()) history.back()
    else page.back()
  })
}

/**
 * Keeps what somebody answers, also where the phone loads the page anew, and asks before "back" takes it along. Call `done`
 * once it was sent. `name` tells several forms of one page apart.
 */
export function useKeepAnswers(parts: Parts, hasAnswers: () => boolean, question?: string, name?: string): Kept {
  const kept = useKept(parts, hasAnswers, name)
  useQuestion(kept, question)
  return kept
}
