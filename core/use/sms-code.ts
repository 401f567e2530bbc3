import { computed, isRef, reactive, ref, toRefs, toValue, type Ref } from 'vue'
import { $api, type Route } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { newToken } from '@/core/base/token'
import type { SmsProof } from '@/core/records/registration'
import { useAction } from './action'
import { useCountdown } from './countdown'
import { useLoad } from './load'
import { useMemory } from './memory'

/** How long the visitor waits before another code can be sent. */
const RESEND_AFTER = 60_000
/** For how long a code serves. */
const LIFE = 10 * 60_000

type SmsRoute = Route<{ mobile: string }, { validate_code_id: number }, 'post'>

/** The code that was sent last. */
interface SentCode {
  mobile: string
  at: number
  validate_code_id: number
  /** With the typed code behind it, this names a try: sent again, also after a load, it is the same one. */
  token: string
}

/**
 * A code by SMS: the picture that proves a human asks, the sending, and the wait until the next one. `sms-fields`
 * draws it. With a `route` of its own, which asks for no picture code, there is no picture. Phones drop the page while
 * somebody reads the message elsewhere; it then knows again to which number the code was sent.
 */
export function useSmsCode(mobile: Ref<string> | (() => string), route?: SmsRoute) {
  const sent = ref<SentCode>()
  const { found, keep } = useMemory<SentCode>('sms', undefined, { forGuests: true })
  if (found && Date.now() - found.at < LIFE) {
    sent.value = found
    if (isRef(mobile)) mobile.value = found.mobile
  }
  const typed = reactive({
    pic_captcha: '',
    sms_captcha: '',
    /** Names the code that was sent last; "" before the first. */
    validate_code_id: (sent.value?.validate_code_id ?? '') as number | string,
  })
  const picture = useLoad(async () => {
    const reply = await $request({ url: $api.registered.captcha, data: { refresh: true }, quiet: true })
    return (reply as unknown as { url?: string }).url ?? ''
  })
  /**
   * Fetches a new picture code; nothing where none is asked for. Whoever signs in by password never misses it, so only a
   * tap on its place hears that it did not come.
   */
  async function renewPicture(isTapped = false) {
    if (route) return
    await picture.run()
    if (isTapped && picture.hasFailed) $tips.showToast('网络不通，请重试')
  }

  /** The wait is for the number that has its code; somebody who mistyped theirs need not wait. */
  const isSent = computed(() => sent.value?.mobile === toValue(mobile))
  const left = useCountdown(() => (isSent.value ? sent.value!.at + RESEND_AFTER : 0))
  const sending = useAction(async () => {
    const to = toValue(mobile)
    const { code, msg, data } = await (route
      ? $request({ url: route, method: 'post', data: { mobile: to } })
      : $request({ url: $api.registered.sms, method: 'post', data: { mobile: to, pic_captcha: typed.pic_captcha } }))
    if (code !== 0) {
      $tips.showToast(msg)
      return renewPicture()
    }
    $tips.showToast({ title: msg || '验证码已发送', duration: 4000 })
    const { validate_code_id } = data
    typed.validate_code_id = validate_code_id
    sent.value = { mobile: to, at: Date.now(), validate_code_id, token: newToken() }
    // Somebody may have gone to read the message before this answer came.
    keep(sent.value)
  })
  /** The code has served, and the page stays. */
  function done() {
    sent.value = undefined
    keep(undefined)
    Object.assign(typed, { pic_captcha: '', sms_captcha: '', validate_code_id: '' })
  }

  return reactive({
    ...toRefs(typed),
    hasPicture: !route,
    /** Whether somebody has read the picture; for a code that was sent they have. */
    isHuman: computed(() => Boolean(typed.pic_captcha) || isSent.value),
    proof: computed((): SmsProof => {
      const { validate_code_id } = typed
      // Some phones copy the whole message, with the mall's name in front. What is nothing but letters and digits is the code itself.
      const text = typed.sms_captcha.replace(/【.*?】|\s/g, '')
      const sms_captcha = (/\W/.test(text) && /\d{4,}/.exec(text)?.[0]) || text
      return { validate_code_id, sms_captcha, token: sent.value && `${sent.value.token} ${sms_captcha}` }
    }),
    imageUrl: computed(() => picture.data ?? ''),
    mustWait: computed(() => left.value.total > 0),
    secondsLeft: computed(() => Math.ceil(left.value.total / 1000)),
    isBusy: computed(() => sending.isBusy),
    renewPicture,
    sendCode: sending.run,
    done,
  })
}

export type SmsCode = ReturnType<typeof useSmsCode>
