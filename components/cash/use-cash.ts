import { computed, reactive, ref } from 'vue'
import { confirm, inform } from '@/core/base/dialogs'
import { pause } from '@/core/base/pause'
import { addPictures } from '@/core/device/upload'
import { $subscribe } from '@/core/device/wechat'
import type { CashKey } from '@/core/records/cash'
import type { Money } from '@/core/records/goods'
import { onLoad, usePage } from '@/core/screens/page'
import { personHere } from '@/core/store/person'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { useLoad, type Load } from '@/core/use/load'
import { useMemory } from '@/core/use/memory'
import { forgetSent, orLost, unansweredToken, useSending } from '@/core/use/sending'
import type { CashKind, CashTerms } from './kinds'
import { cashRequest, methodOf, wholeAmount, withMethod, type CashForm } from './methods'

interface Options {
  /** What can be withdrawn, where the kind itself does not tell. */
  money?: Money
  /** Accounts are typed in; no payment codes. */
  isTyped?: boolean
  /** Tells what became of an application; the form waits until it was read. */
  tell: (msg: string, isAccepted: boolean) => unknown
}

/** After so long the form opens with the sum from its address, if that has one, however late today's comes. */
const SUM_PATIENCE = 3000

/** An application for a withdrawal, from the mall's terms to the records page that lists it. */
export function useCash(kind: CashKind, { money = 0, isTyped = false, tell }: Options) {
  const page = usePage()
  /** An address tells what there was when its page was first opened; some of it may have been withdrawn since. */
  const today = ref<Money>()
  const terms: Load<CashTerms> = useLoad(async () => {
    const sum = kind.money?.().then((now) => void (today.value = now ?? today.value), () => {})
    const [read] = await Promise.all([kind.load(), money ? Promise.race([sum, pause(SUM_PATIENCE)]) : sum])
    return read
  })
  const config = computed(() => terms.data?.config ?? {})
  const available = computed((): Money => terms.data?.money ?? today.value ?? money)
  const form = reactive<CashForm>({ money: '', method: '', input: 'text', name: '', mobile: '', bank_name: '', qrcode: '' })

  const send = useSending({ keptAs: kind.records, quiet: true, mask: false })
  /** Names an application from before this form was opened. Its answer may still come, to a page that is gone. */
  let earlier: string | undefined
  /** The money is on its way: the form stays shut until the records page has taken its place. */
  const isOver = ref(false)
  // An account is looked up in another app, and the phone may drop this page meanwhile.
  Object.assign(form, useMemory('cash', () => (isOver.value ? undefined : form)).found)

  const submit = useAction(async () => {
    if (isOver.value) return
    if (!form.method) return void tell('请选择提现方式', false)
    await $subscribe(terms.data?.templates)
    const request = cashRequest(form)
    const wasWaiting = unansweredToken(kind.records)
    const reply = await orLost(send(kind.submit, { ...(kind.encode?.(request) ?? request), token: earlier })).catch((reason: unknown) => {
      // Nothing was sent by somebody who has to sign in first; after a fault of the program nobody knows.
      if (!wasWaiting && !(reason instanceof Error)) forgetSent(kind.records)
      throw reason
    })
    if (!reply) return void inform('网络不通，请再试一次；同一笔申请不会重复提交', '确认')
    earlier = undefined
    isOver.value = reply.code === 0
    await tell(reply.msg, isOver.value)
    if (isOver.value) return page.replace(kind.records)
    // Something may have been withdrawn meanwhile.
    await terms.run()
  })

  onLoad(terms.run)
  onLoad(async () => {
    // Whoever has cleared the cache since is known again once the mall has told who that is.
    if (!personHere() && $user.isLogin()) await useUser().loadInfo().catch(() => {})
    // What has been sent meanwhile is no earlier one.
    if (submit.isBusy) return
    earlier = unansweredToken(kind.records)
    if (!earlier) return
    const question = '上一笔提现申请没有等到回复，可能已经提交。请过一分钟到提现记录里核对；在那之前再次提交，都算作同一笔。'
    if (await confirm(question, { cancelText: '留在这里', confirmText: '查看记录' })) page.replace(kind.records)
  })

  return reactive({
    terms,
    config,
    available,
    form,
    isOver,
    isTyped,
    submit,
    takeAll: () => void (form.money = wholeAmount(available.value, config.value, form.money)),
    /** Whoever looks at the ways and stays with theirs keeps what was typed. */
    choose: (key: CashKey) => void (key === form.method || Object.assign(form, withMethod(form, key, config.value, isTyped))),
    method: computed(() => methodOf(form.method)),
    async addCode() {
      const [address] = await addPictures()
      if (address) form.qrcode = address
    },
  })
}

export type Cash = ReturnType<typeof useCash>
