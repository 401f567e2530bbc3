import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { readId } from '@/core/base/id'
import { buildAddress, sharedAddress } from '@/core/screens/address'
import { onLoad, usePage } from '@/core/screens/page'
import { addressOfPage, rewriteAddress } from '@/core/screens/stack'
import { inviterIn } from '@/core/store/inviter'
import { usePageStore } from '@/core/store/page'
import { useUser } from '@/core/store/user'
import { codeTarget } from './home-record'

/** Shared links and scanned codes lead through the home page, which opens what they name on top of itself. */
export function useScene() {
  const page = usePage()
  const user = useUser()
  const pageStore = usePageStore()

  async function addressOfCode(token: string): Promise<string | undefined> {
    const { code, data } = await $request({ url: $api.default.qrcode_parameter, data: { token } })
    if (code !== 0) return undefined
    pageStore.actionSetQeury(null)
    const target = codeTarget(data.detail, readId(page.query.page_id) || undefined)
    user.setTempParentId(inviterIn(data.detail.data ?? {}, page.isReopened))
    return target && buildAddress(target.route, target.query)
  }

  onLoad(async ({ scene, params }) => {
    user.setTempParentId(inviterIn(page.query, page.isReopened))
    if (!scene) return
    const address = scene === 'share' ? sharedAddress(params) : await addressOfCode(scene).catch(() => undefined)
    if (!address || !page.isTop.value) return
    // Neither "back" nor a reload may open it again.
    delete page.query.scene
    delete page.query.params
    rewriteAddress(addressOfPage(page))
    page.open(address)
  })
}
