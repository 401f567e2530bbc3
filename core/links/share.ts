import { watch } from 'vue'
import { copyText } from '@/core/base/copy-text'
import { $tips } from '@/core/base/dialogs'
import { inWechatMode } from '@/core/base/site'
import { buildAddress, HOME, toBase64, type QueryValue } from '@/core/screens/address'
import { fetchCode } from '@/core/screens/arrival'
import { topPage, type OpenPage } from '@/core/screens/stack'
import { useMallConfig } from '@/core/store/mall-config'
import { useShare } from '@/core/store/share'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'

/** What a page shares. */
export interface ShareMessage {
  title?: string
  imageUrl?: string
  /** Takes the place of `imageUrl`. */
  imgUrl?: string
  /** The page's route; once the message is built, the address that the link leads to. */
  path?: string
  desc?: string
  /** The page's query. */
  params?: Record<string, QueryValue>
}

/** What open pages have asked to share. */
const messages = new WeakMap<OpenPage, ShareMessage>()

/** Every shared link leads through the home page, which learns who shared it and opens the page named in `params`. */
export function sharePath({ path, params = {} }: ShareMessage, userId: number | string): string {
  if (path === undefined || (path === HOME && !('page_id' in params))) {
    return buildAddress(`${HOME}?user_id=${userId}`, params)
  }
  const packed = toBase64(JSON.stringify({ ...params, path, user_id: userId }))
  return `${HOME}?scene=share&user_id=${userId}&params=${packed}`
}

/** The whole link to a path of this front-end; undefined for an address that can't carry one. */
export const shareLink = (address: string, path: string) => {
  const base = /^(\S*\?#)\S+$/.exec(address)?.[1]
  return base && base + path
}

/** WeChat fetches the picture itself and needs its whole address; the mall's logo stands in where there is none. */
function sharedPicture({ imgUrl, imageUrl }: ShareMessage): string {
  const address = imgUrl || imageUrl || useMallConfig().getSetting.mall_logo_pic
  return address ? Object.assign(document.createElement('a'), { href: address }).href : ''
}

/** What WeChat's menu should send by now; the code that tells it may come late. */
let latest: object | undefined

/**
 * Makes a message the one that the phone's share menu sends. With `hint` the visitor is shown the way: the link is
 * copied, or in WeChat mode a bubble points to the menu. Returns the message with the link's path.
 */
export function $shareAppMessage(
  message: ShareMessage = { title: '这是一个分享页面', path: HOME },
  hint = false,
): ShareMessage {
  if (topPage.value) messages.set(topPage.value, message)
  const userId = ($user.isLogin() && useUser().info?.options.user_id) || 0
  const path = sharePath(message, userId)
  const link = shareLink(location.href, path)
  if (link && hint) {
    if (inWechatMode()) useShare().status = true
    else void copyText(link).then((isCopied) => $tips.showToast(isCopied ? '链接已复制' : '复制失败，请使用浏览器的分享功能'))
  }
  if (link && inWechatMode()) {
    const { title, desc } = message
    // WeChat refuses an empty description.
    const data = { title, desc: desc || ' ', link, imgUrl: sharedPicture(message) }
    latest = data
    void fetchCode(() => import('@/core/device/wechat')).then(({ $jwx }) => latest === data && $jwx.updateAppMessageShareData({ data }))
  }
  return { ...message, path }
}

export const $commonLoad = {
  /** Makes a link to the mall what the page on top shares. */
  onload() {
    $shareAppMessage({ title: '', imageUrl: useMallConfig().getSetting.mall_logo_pic, path: '', desc: '' })
  },
}

/**
 * Keeps the phone's share menu with the page on top: a link to the mall, until the page shares something of its own. Who
 * the visitor is and the mall's logo are learnt only after the first page has opened.
 */
export function followTopPage() {
  watch(
    [topPage, () => useUser().info?.options.user_id, () => useMallConfig().getSetting.mall_logo_pic] as const,
    ([page]) => {
      const own = page && messages.get(page)
      if (own) $shareAppMessage(own)
      else $commonLoad.onload()
    },
    { immediate: true },
  )
}
