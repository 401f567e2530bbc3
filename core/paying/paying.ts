import { reactive } from 'vue'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { pause } from '@/core/base/pause'
import { asset, inWechatMode } from '@/core/base/site'
import { $storage } from '@/core/base/storage'
import { $jwx } from '@/core/device/wechat'
import type { PaySheet, PayState, WechatPayment } from '@/core/records/payment'
import { Gone, offerFreshPage } from '@/core/screens/arrival'
import { openPage, pages, type OpenPage } from '@/core/screens/stack'
import { $user, wasTurnedAway } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { wasTold } from '@/core/use/action'
import { CANCELLED, payments } from './payment'

export const TOO_LOW = '账户余额不足'
const NO_ANSWER = '网络不通，请稍后再试'

export type Paying = ReturnType<typeof makePaying>

/** Opens the pay-type sheet on a page and settles with what came of it. */
export function startPaying(id: number, page: OpenPage): Promise<void> {
  return new Promise((resolve, reject) => {
    const paying = makePaying(id, (isPaid) => {
      payments.delete(page)
      page.hooks.show.delete(paying.comeBack)
      page.hooks.leave.delete(paying.leave)
      document.removeEventListener('visibilitychange', paying.wake)
      removeEventListener('focus', paying.wake)
      if (isPaid) resolve()
      else reject('支付未完成')
    })
    payments.set(page, paying)
    page.hooks.show.add(paying.comeBack)
    page.hooks.leave.add(paying.leave)
    document.addEventListener('visibilitychange', paying.wake)
    addEventListener('focus', paying.wake)
    // The page may have been left while this code was on its way.
    if (!pages.includes(page)) paying.leave()
    void paying.open()
  })
}

/**
 * Where a payment stands until it is certain. From "choosing", a try leads on to the stages below it, unless the mall says at once
 * that it is paid, or refuses. Where it turns out that nothing was paid, people are told so and choose anew; the last try is void then.
 * - opening: the mall has not told yet how it can be paid.
 * - choosing: the ways to pay show, and nothing is under way.
 * - unknown: a try got no answer. Until the mall can be asked, the sheet can't be closed.
 * - outside, wechat: the shopper pays there. Whatever is said of it there only tells when to ask the mall.
 */
type Stage = 'opening' | 'choosing' | 'unknown' | 'outside' | 'wechat'

/** One payment, from the first look at it until it is certain whether it was made. */
function makePaying(id: number, end: (isPaid: boolean) => void) {
  let tradeNo = ''
  let newPassword = ''
  let hasEnded = false
  /** The page was left. The payment is given up as soon as it is certain that nothing was paid. */
  let isLeft = false
  /** Each opening of WeChat's payment and each new attempt counts; answers to earlier ones mean nothing any more. */
  let wechatTries = 0
  let followers = 0

  const state = reactive({
    stage: 'opening' as Stage,
    payData: null as PaySheet | null,
    /** A call is under way: the controls are locked and the sheet can't be closed. */
    isBusy: false,
    /** The outside page where the shopper is paying. */
    outsideUrl: '',
    hasOpenedOutside: false,
    /** The browser has not let the mall open that page by itself, and may open none at all. */
    hasOneWindow: false,
    /** What WeChat's own payment was opened with. */
    wechat: null as WechatPayment | null,
    /** WeChat says that it was paid, which the mall has not confirmed yet. */
    isConfirming: false,
    /** Where the balance's password shows: typing it to pay, setting one, or typing that again. */
    passwordStep: undefined as 'pay' | 'set' | 'repeat' | undefined,
    password: '',
    /** The error message beside the password. */
    message: '',
  })
  const checked = () => state.payData?.list.find((method) => method.checked)
  const isElsewhere = () => state.stage === 'outside' || state.stage === 'wechat'
  const choose = (key?: string) => state.payData?.list.forEach((method) => (method.checked = method.key === key))

  function settle(isPaid: boolean) {
    if (hasEnded) return
    hasEnded = true
    end(isPaid)
  }

  async function alone(act: () => Promise<unknown>) {
    if (state.isBusy || hasEnded) return
    state.isBusy = true
    try {
      await act()
    } catch (reason) {
      if (!wasTold(reason)) throw reason
      if (!isLeft) $tips.showToast(typeof reason === 'string' && reason ? reason : NO_ANSWER)
    } finally {
      state.isBusy = false
    }
    if (isLeft && state.stage !== 'unknown' && !isElsewhere()) settle(false)
  }

  const idle = async () => {
    while (state.isBusy) await pause(100)
  }

  /** Whether there is nothing left to pay; the caller hears of it then. */
  function isOver({ is_pay, is_cancelled }: PayState): boolean {
    if (is_pay) settle(true)
    else if (is_cancelled && !hasEnded) {
      $tips.showToast(CANCELLED)
      settle(false)
    }
    return hasEnded
  }

  /** Asks whether it is paid and begins a new attempt; a payment that got lost on its way can't arrive after that. */
  async function begin() {
    wechatTries++
    const { code, msg, data } = await $request({ url: $api.payment.open, method: 'post', data: { id }, quiet: true })
    if (code !== 0) throw msg
    if (isOver(data)) return
    tradeNo = data.trade_no
    state.payData = data
    state.stage = 'choosing'
  }

  /** Begins a new attempt after one that has failed, as far as anybody can tell. */
  async function beginAgain() {
    const method = checked()
    await begin()
    if (hasEnded) return
    choose(method?.key)
    $tips.showToast('刚才没有付款成功，请重试')
  }

  function findOut() {
    state.stage = 'unknown'
    return beginAgain()
  }

  async function send(pay_type: string, pay_password?: string) {
    const data = { id, trade_no: tradeNo, pay_type, pay_password }
    let isTurnedAway = false
    const reply = await $request({ url: $api.payment.pay, method: 'post', data, quiet: true }).catch(
      async (reason) => void (isTurnedAway = await wasTurnedAway(reason)),
    )
    if (reply && reply.code !== 0) {
      refuse(reply.msg)
      await begin()
      return choose(pay_type)
    }
    // Only a refusal leaves the password to be typed again.
    leavePassword()
    // Who is asked to sign in has paid nothing, and sees why.
    if (isTurnedAway) return
    // No answer, or one that doesn't say whether it is paid.
    if (!reply?.data) return findOut()
    if (reply.data.is_pay) settle(true)
    else if (isLeft) return
    else if (reply.data.wechat && inWechatMode()) {
      state.stage = 'wechat'
      state.wechat = reply.data.wechat
      payInWechat()
    } else goOutside(reply.data.url ?? '')
  }

  function refuse(msg: string) {
    state.password = ''
    if (state.passwordStep) state.message = msg
    else $tips.showToast(msg)
  }

  /** Pays in a tab of its own, so that the page which waits for the outcome stays alive. The address may be a path of the mall's host. */
  function goOutside(url: string) {
    if (!/^(https?:\/)?\//.test(url)) return $tips.showToast('支付页面打不开，请换一种方式')
    if (inWechatMode() && /^https:\/\/([\w-]+\.)*alipay\.com(\/|\?|$)/.test(url)) return leaveForBrowser(url)
    state.stage = 'outside'
    state.outsideUrl = url
    const tab = window.open()
    state.hasOpenedOutside = Boolean(tab)
    state.hasOneWindow = !tab
    if (!tab) return
    tab.opener = null
    tab.location.href = url
  }

  /** WeChat doesn't open Alipay. A page of our own tells how to go on in another browser. */
  function leaveForBrowser(url: string) {
    state.stage = 'outside'
    state.outsideUrl = asset(`/payment.html?url=${encodeURIComponent(url)}`)
    state.hasOpenedOutside = true
    // A shopper who comes back from there stays signed in, and is not sent to WeChat's sign-in page.
    $storage.setStorageSync('_USER_SIGN', true)
    location.href = state.outsideUrl
  }

  /**
   * Opens WeChat's payment; a second time with the same values, so that it stays one payment. What WeChat says only tells
   * when to ask the mall, and it may say nothing at all.
   */
  function payInWechat() {
    const own = ++wechatTries
    const isWanted = () => own === wechatTries && !hasEnded
    state.isConfirming = false
    void follow(2000)
    $jwx.chooseWXPay({
      ...state.wechat,
      isWanted,
      success() {
        if (!isWanted()) return
        state.isConfirming = true
        void follow(0)
      },
      async fail(reason) {
        if (reason instanceof Gone && isWanted()) await offerFreshPage()
        await idle()
        if (isWanted()) await alone(beginAgain)
      },
    })
  }

  /** Asks again and again, with growing pauses, while the shopper pays elsewhere. The mall may hear of it some time after they are back. */
  async function follow(wait: number) {
    const own = ++followers
    for (; ; wait = Math.min(wait + 1000, 10_000)) {
      await pause(wait)
      if (own !== followers || !isElsewhere() || hasEnded) return
      if (document.hidden || !$user.isLogin()) continue
      // Whoever has left the page has given the payment up. Others keep their controls meanwhile, and hear of no lost answer.
      if (isLeft) await cancel()
      else await askMall().catch(() => {})
    }
  }

  /** Whether there is nothing left to pay by now. The attempt stays open. */
  async function askMall() {
    const { code, data } = await $request({ url: $api.payment.status, data: { id }, quiet: true })
    return code === 0 && isOver(data)
  }

  function leavePassword() {
    state.passwordStep = undefined
    state.password = ''
    state.message = ''
  }

  async function storePassword() {
    const data = { pay_password: newPassword, verify_pay_password: state.password }
    const reply = await $request({ url: $api.payment.password, method: 'post', data, quiet: true }).catch(() => undefined)
    state.passwordStep = 'pay'
    if (reply?.code === 0) {
      void useUser().refresh()
      return send('balance', newPassword)
    }
    refuse(reply?.msg ?? NO_ANSWER)
    // The new attempt also tells whether there is a password by now, which decides what is asked next.
    await begin()
  }

  /** Gives the payment up. An attempt that is open elsewhere is ended first, so that nobody pays for a cancelled order. */
  async function cancel() {
    if (state.isBusy || state.stage === 'unknown') return
    if (!isElsewhere()) return settle(false)
    await alone(async () => {
      await begin()
      settle(false)
    })
  }

  return {
    state,
    async open() {
      await alone(begin)
      $tips.hideLoading()
      // Nothing was sent yet, so nothing can have been paid.
      if (!state.payData) settle(false)
    },
    /** The page shows again, perhaps after the balance was topped up. */
    comeBack() {
      if (isElsewhere()) void follow(0)
      else if (state.stage === 'unknown') void alone(findOut)
      else if (state.stage === 'choosing') void alone(begin)
    },
    /** The phone is looked at again, perhaps after an outside payment. */
    wake() {
      if (document.hidden) return
      if (isElsewhere()) void follow(0)
      else if (state.stage === 'unknown') void alone(findOut)
    },
    async leave() {
      isLeft = true
      await idle()
      await cancel()
    },
    cancel,
    choosePayType(index: number) {
      if (!state.isBusy) choose(state.payData!.list[index].key)
    },
    toRecharge() {
      if (!state.isBusy) openPage('/pages/balance/recharge')
    },
    confirm() {
      const method = checked()
      if (state.payData!.list.every(({ desc }) => desc === TOO_LOW)) $tips.showToast(TOO_LOW)
      else if (!method || method.desc === TOO_LOW) $tips.showToast('请选择支付方式')
      else if (method.key === 'balance') state.passwordStep = 'pay'
      else void alone(() => send(method.key))
    },
    payByBalance: () => void alone(() => send('balance')),
    setPassword() {
      state.passwordStep = 'set'
      state.message = ''
    },
    /** Takes what has been typed so far; the sixth digit sends it. */
    typePassword(password: string) {
      if (state.isBusy || password.length > 6) return
      state.password = password
      state.message = ''
      if (password.length < 6) return
      if (state.passwordStep === 'pay') return void alone(() => send('balance', password))
      if (state.passwordStep === 'repeat' && password === newPassword) return void alone(storePassword)
      state.message = state.passwordStep === 'repeat' ? '两次输入的密码不一致，请重新设置' : ''
      state.passwordStep = state.passwordStep === 'repeat' ? 'set' : 'repeat'
      state.password = ''
      newPassword = password
    },
    closePassword: () => state.isBusy || leavePassword(),
    findOut: () => alone(findOut),
    askMall: () =>
      alone(async () => {
        if (await askMall()) return
        $tips.showToast(state.isConfirming ? '还在确认，请稍等，不要重复付款' : '还没有收到付款，请完成支付后再试')
      }),
    payInWechat: () => state.isBusy || payInWechat(),
    payOtherwise: () => alone(begin),
  }
}
