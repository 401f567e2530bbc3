import { computed, reactive, ref, toRefs } from 'vue'
import { $api, type Route } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import { useAction } from './action'
import { useCountdown } from './countdown'
import { useLoad } from './load'

/** How long the visitor waits before another code can be sent. */
const RESEND_AFTER = 60_000

type SmsRoute = Route<{ mobile: string }, { validate_code_id: number }, 'post'>

/**
 * A code by SMS: the picture that proves a human asks, the sending, and the wait until the next one. `sms-fields`
 * draws it. With a `route` of its own, which asks for no picture code, there is no picture.
 */
export function useSmsCode(mobile: () => string, route?: SmsRoute) {
  const typed = reactive({
    pic_captcha: '',
    sms_captcha: '',
    /** Names the code that was sent last; "" before the first. */
    validate_code_id: '' as number | string,
  })
  const picture = useLoad(async () => {
    const reply = await $request({ url: $api.registered.captcha, data: { refresh: true }, quiet: true })
    return (reply as unknown as { url?: string }).url ?? ''
  })
  /**
   * Fetches a new picture code; nothing where none is asked for. Whoever signs in by password never misses it, so only a
   * tap on its place hears that it did not come.
   */
  async function getImageUrl(isTapped = false) {
    if (route) return
    await picture.run()
    if (isTapped && picture.hasFailed) $tips.showToast('网络不通，请重试')
  }

  /** The wait is for the number that has its code; somebody who mistyped theirs need not wait. */
  const last = ref({ mobile: '', nextAt: 0 })
  const left = useCountdown(() => (last.value.mobile === mobile() ? last.value.nextAt : 0))
  const sending = useAction(async () => {
    const to = mobile()
    const { code, msg, data } = await (route
      ? $request({ url: route, method: 'post', data: { mobile: to } })
      : $request({ url: $api.registered.sms, method: 'post', data: { mobile: to, pic_captcha: typed.pic_captcha } }))
    if (code !== 0) {
      $tips.showToast(msg)
      return getImageUrl()
    }
    $tips.showToast({ title: msg || '验证码已发送', duration: 4000 })
    typed.validate_code_id = data.validate_code_id
    last.value = { mobile: to, nextAt: Date.now() + RESEND_AFTER }
  })

  return reactive({
    ...toRefs(typed),
    hasPicture: !route,
    imageUrl: computed(() => picture.data ?? ''),
    isSend: computed(() => left.value.total > 0),
    timeNum: computed(() => Math.ceil(left.value.total / 1000)),
    isBusy: computed(() => sending.isBusy),
    getImageUrl,
    getVerCode: sending.run,
  })
}

export type SmsCode = ReturnType<typeof useSmsCode>
