import { isMerchantRoute, isOwnerRoute, routeText } from '@/core/backend/api/route'
import { upload } from '@/core/backend/api/upload'
import type { Caller, Envelope } from '@/core/backend/request'
import { session } from '@/core/backend/session'
import { inWechatMode } from '@/core/base/site'
import { $storage, MERCHANT } from '@/core/base/storage'
import { buildAddress } from '@/core/screens/address'
import { DISABLED, isMerchantPage, MERCHANT_SIGN_IN } from '@/core/screens/frameless'
import { openPage, replacePage, routeOf, topPage } from '@/core/screens/stack'
import { openWith } from './open-with'
import { useUser } from './user'

const merchantToken = () => ($storage.getStorageSync<{ token: string }>(MERCHANT) || undefined)?.token

/** Pictures uploaded on a merchant's page go up in the merchant's name. */
const isForMerchant = (route: string) =>
  isMerchantRoute(route) || (route === routeText(upload.file) && topPage.value !== undefined && isMerchantPage(topPage.value))

session.sender = (route) => {
  const user = useUser()
  user.loadAccessTokenFormCache()
  return { token: user.accessToken, inviter: user.tempParentId, merchantToken: isForMerchant(route) ? merchantToken() : undefined }
}

/** The visitor is to follow the official account first. Only inside WeChat is there a screen for that. */
const FOLLOW = 2

/** What the whole front-end does about some codes, whatever was called. */
const codeActions: Record<number, (refusal: Envelope<any>, caller: Caller) => void> = {
  [FOLLOW]: () => void (useUser().showAttention = true),
  [-1]: (_, { headers }) => {
    const user = useUser()
    // A late refusal of an earlier sign-in's token says nothing about the present one.
    if ((headers['X-Access-Token'] ?? '') !== user.accessToken) return
    user.logout()
    void user.askToken().catch(() => {})
  },
  [-2]: ({ data }) => {
    const notice = { text: data?.text ?? '' }
    leaveFor(DISABLED, () => openWith(buildAddress(DISABLED, notice), notice, replacePage))
  },
  [-3]: (_, { headers, page, method }) => {
    // Another merchant may have signed in since, or somebody has gone on to a page that needs none.
    if (headers['Mch-Access-Token'] !== merchantToken() || topPage.value !== page) return
    // What was typed waits under the sign-in.
    if (method === 'post' || page?.layers.length) openPage(MERCHANT_SIGN_IN)
    else leaveFor(MERCHANT_SIGN_IN)
  },
}

/** Several calls are refused together; the later ones must not start the page anew under the visitor's fingers. */
function leaveFor(route: string, leave: () => unknown = () => replacePage(route)) {
  if (routeOf(topPage.value) !== route) leave()
}

session.refused = (refusal, route, caller) => {
  const act = refusal.code === FOLLOW && !inWechatMode() ? undefined : codeActions[refusal.code]
  act?.(refusal, caller)
  // The right may have been taken away. The owner's pages close by themselves once that is known.
  if (!act && isOwnerRoute(route)) void useUser().refresh()
  return act !== undefined
}
