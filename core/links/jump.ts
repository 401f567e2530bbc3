import { $api } from '@/core/backend/api'
import { collectFormId } from '@/core/backend/form-ids'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { findLast, hasOwn } from '@/core/base/since-2021'
import { inWechatMode } from '@/core/base/site'
import { $storage, clearStorageBut } from '@/core/base/storage'
import { callPhone } from '@/core/device/call'
import { openLocation, readPosition } from '@/core/device/place'
import type { JumpLink, LinkParam, OpenType } from '@/core/records/link'
import { buildAddress, isOutside, readAddress, unescapeValue } from '@/core/screens/address'
import { $platDiff } from '@/core/screens/plat-diff'
import { goBack, openPage, relaunchPage, replacePage, topPage } from '@/core/screens/stack'
import { useMallConfig } from '@/core/store/mall-config'
import type { Move } from '@/core/store/open-with'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { wasTold } from '@/core/use/action'
import { kindOf, paramsOf } from './records'
import { isOnShopPage, openConfiguredPage } from './outside'

type Follow = (link: JumpLink) => unknown

const urlOf = (link: JumpLink) => link.url ?? ''
const queryText = (url: string) => url.split('?').slice(1).join('?')
const afterEquals = (pair: string) => unescapeValue(pair.split('=').slice(1).join('='))

function withParams(link: JumpLink): string {
  const params = paramsOf(link)
  if (!params.length) return urlOf(link)
  return buildAddress(urlOf(link).split('?')[0], Object.fromEntries(params.map(({ key, value }) => [key, value])))
}

/** Opens a configured address. The web page asks before it opens one of a shop's, and says so where an address is none. */
function openAddress(url: string, move: Move = openPage) {
  const { route, query } = readAddress(url)
  if (route === '/pages/web/web' && isOutside(query.url) && !isOnShopPage()) openConfiguredPage(query.url!, 'mall', move)
  else move(url)
}

function openForAdmin(link: JumpLink) {
  if (useUser().info?.identity?.is_admin) openPage(urlOf(link))
}

function openMap(link: JumpLink, isAddressLine: boolean) {
  const { address = '' } = link
  const place = readPosition(link)
  if (place) openLocation({ ...place, name: address, address: isAddressLine ? address : undefined })
}

/** Another mini program: "?app_id=wx…&path=pages/index" or an id alone. Browsers cannot open one. */
function openApp(link: JumpLink) {
  const id = afterEquals(queryText(urlOf(link)).split('&')[0]) || link.appId
  if (id) $tips.showToast('请在微信中打开该小程序')
}

/**
 * Empties the storage, all but what keeps the visitor signed in, the home page awake, and orders and withdrawals from being made
 * twice: people also clear the cache when an answer doesn't come.
 */
function clearCache() {
  const { accessToken } = useUser()
  clearStorageBut(['submittedOrders', 'SENT_'])
  if (inWechatMode()) $storage.setStorageSync('platform', 'wechat')
  $storage.setStorageSync('isSign', true)
  $storage.setStorageSync('showIndex', true)
  if (accessToken) $user.loginByToken(accessToken)
}

async function askToClearCache() {
  const { confirm } = await $tips.showModal({ content: '确定要清理缓存？', cancelText: '取消', confirmText: '确认' })
  if (!confirm) return
  clearCache()
  void useMallConfig().actionResetConfig()
  $tips.showToast({ title: '清理完成', duration: 1000 })
}

let isAskingForService = false

async function openCustomerService({ id }: JumpLink) {
  if (isAskingForService) return
  isAskingForService = true
  const asker = topPage.value
  try {
    const { code, data } = await $request({ url: $api.customer.url, data: { id } })
    if (code !== 0 || !isOutside(data.url) || topPage.value !== asker) return
    $storage.setStorageSync('_USER_SIGN', true)
    location.href = data.url
  } catch (reason) {
    if (!wasTold(reason)) throw reason
  } finally {
    isAskingForService = false
  }
}

function askForService(link: JumpLink) {
  const given = paramsOf(link)
  const params: LinkParam[] = given.length
    ? given
    : Object.entries(readAddress(urlOf(link)).query).map(([key, value]) => ({ key, value }))
  $jump({ open_type: 'customer_service', params, id: findLast(params, ({ key }) => key === 'id')?.value ?? '' })
}

/**
 * What each kind of link does: sent by `$jump`, and tapped in a link button. The two differ on purpose; a kind
 * without an entry does nothing there.
 */
const kinds: Record<OpenType, { jump?: Follow; button?: Follow }> = {
  navigate: {
    jump: (link) => urlOf(link) && openAddress(urlOf(link)),
    button: (link) => urlOf(link) && openAddress(withParams(link)),
  },
  redirect: {
    jump: (link) => urlOf(link) && openAddress(urlOf(link), replacePage),
    button: (link) => urlOf(link) && openAddress(urlOf(link), replacePage),
  },
  reLaunch: { button: (link) => urlOf(link) && openAddress(urlOf(link), relaunchPage) },
  back: { button: () => goBack() },
  app_admin: { jump: openForAdmin, button: openForAdmin },
  tel: {
    jump: (link) => callPhone(paramsOf(link)[0]?.value ?? link.number),
    button(link) {
      const params = paramsOf(link)
      callPhone(params.length === 1 ? params[0].value : link.number || afterEquals(queryText(urlOf(link))))
    },
  },
  web: {
    jump: (link) => urlOf(link) && openAddress(urlOf(link)),
    button(link) {
      const [outside] = paramsOf(link)
      if (urlOf(link)) openAddress(outside ? buildAddress(urlOf(link), { url: outside.value }) : urlOf(link))
    },
  },
  app: { jump: openApp },
  clear_cache: { jump: clearCache, button: askToClearCache },
  map: {
    jump: (link) => openMap(link, false),
    button: (link) => openMap(link, true),
  },
  reload: { jump: () => replacePage($platDiff.routeWithOption()) },
  share: {},
  video_number: {},
  customer_service: { jump: openCustomerService, button: askForService },
}

function follow(link: JumpLink, column: 'jump' | 'button') {
  if (link.form) collectFormId(link.e)
  const type = link.open_type ?? ''
  if (hasOwn(kinds, type)) void kinds[type as OpenType][column]?.(link)
}

/** Carries out a link that configuration or code hands over. */
export const $jump = (link: JumpLink): void => follow(link, 'jump')

/** Carries out the link of a tapped link button. */
export const jumpFromButton = (link: JumpLink): void => follow({ ...link, open_type: kindOf(link) }, 'button')
