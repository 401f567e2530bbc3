import type { Route } from '@/core/backend/api'
import { $request, dataOf } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import type { Load } from '@/core/use/load'
import { orLost } from '@/core/use/sending'

/**
 * Asks for the next level. When the answer was lost, the level may have been raised all the same, and asking again would
 * be refused; other answers tell no more than success. Then `raised` compares the levels as they were with what they are now.
 */
export function useLevelUp<Levels, Raised>(
  url: Route<unknown, Raised | null, 'post'>,
  levels: Load<Levels>,
  raised: (before: Levels, now: Levels) => Raised | undefined,
) {
  let isLost = false
  return async function levelUp(): Promise<Raised> {
    const reply = isLost ? undefined : await orLost($request({ url, method: 'post', quiet: true }))
    isLost = !reply
    const told = reply && dataOf(reply)
    if (told) return told
    const before = levels.data!
    await levels.run()
    if (levels.hasFailed) throw levels.refusal
    isLost = false
    const found = raised(before, levels.data!)
    if (found) return found
    $tips.showToast(reply ? '暂时没有升级' : '网络不通，还没有升级，请重试')
    throw '还没有升级'
  }
}
