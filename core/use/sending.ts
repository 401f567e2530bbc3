import type { Route } from '@/core/backend/api'
import { $request, type Envelope } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import { asksToSignIn } from '@/core/store/sign-in'

/**
 * Sends what somebody has filled in. When the line is cut, it must stay, so nobody is offered a fresh page. The same
 * data carry the same token however often they are sent, so that the back end takes them once.
 */
export function useSending() {
  let last = { text: '', token: '' }
  return async function send<Data extends { token?: string }, Reply>(url: Route<Data, Reply>, data: NoInfer<Data>): Promise<Envelope<Reply>> {
    const text = JSON.stringify(data)
    if (last.text !== text) last = { text, token: `${Date.now()}${Math.random()}`.replace(/\D/g, '') }
    $tips.showLoading({ mask: true })
    try {
      return await $request({ url, method: 'post', data: { ...data, token: last.token }, quiet: true })
    } catch (reason) {
      if (!(reason instanceof Error) && !asksToSignIn()) $tips.showToast('网络不通，请重试')
      throw reason
    } finally {
      $tips.hideLoading()
    }
  }
}
