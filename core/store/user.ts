import { $storage, TOKEN } from '@/core/base/storage'
import type { UserInfo } from '@/core/records/user'
import { defineStore } from './define'
import { asInviter, forgetInviter, storeInviter } from './inviter'
import { forgetPerson } from './person'
import { forgetInfo, $user } from './sign-in'

/** The registration form, kept while its page shows the agreement. */
export interface SignDraft {
  mobile: string
  sms_captcha: string
  validate_code_id: number | string
}

export const clearedDraft = (): SignDraft => ({ mobile: '', sms_captcha: '', validate_code_id: '' })

export const useUser = defineStore({
  state: () => ({
    accessToken: '',
    info: null as UserInfo | null,
    /** Why the mall doesn't tell who is signed in, in its own words. */
    refusal: '',
    cart_nums: 0,
    showLoginModal: false,
    /** The inviting user; 0 is none. */
    tempParentId: 0 as string | 0,
    /** The follow-account prompt is due; the second flag tells its second stage. */
    showAttention: false,
    showAttentionTwo: false,
    sign: clearedDraft(),
  }),
  actions: {
    /** Brings the stored token into the store; every request does so first. */
    loadAccessTokenFormCache() {
      this.accessToken = $storage.getStorageSync<string>(TOKEN) || ''
    },
    async askToken() {
      this.accessToken = await $user.getAccessToken()
    },
    async loadInfo() {
      this.info = await $user.getInfo()
    },
    /** Brings the info up to date. Nobody waits for that: where it fails, what is known stays. */
    async refresh() {
      await $user.getInfo({ refresh: true }).then((info) => (this.info = info), () => {})
    },
    /** Forgets the user info without asking for it again. */
    refreshInfo() {
      this.info = null
      this.refusal = ''
      forgetInfo()
    },
    /** Signs in and learns who it is, so that nothing of somebody else can be gone back to. */
    async enter(token: string) {
      $user.loginByToken(token)
      await this.loadInfo().catch(() => {})
    },
    /** Ends a sign-in that counts no longer. Pages stay as they are: most often the same person signs in again. */
    logout() {
      $storage.removeStorageSync(TOKEN)
      this.accessToken = ''
      this.cart_nums = 0
      this.refreshInfo()
    },
    /** Ends the sign-in because its owner leaves the phone to somebody else. */
    leave() {
      this.logout()
      this.sign = { ...this.sign, mobile: '', sms_captcha: '' }
      this.tempParentId = 0
      forgetInviter()
      forgetPerson()
    },
    setTempParentId(id: number | string) {
      const inviter = asInviter(id)
      if (!inviter) return
      this.tempParentId = inviter
      storeInviter(inviter)
    },
  },
})
