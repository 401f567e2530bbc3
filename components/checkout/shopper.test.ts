// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { readPurchase } from '@/components/buying/hand-off'
import { forgetSubmitted } from '@/components/buying/submitted'
import { $api } from '@/core/backend/api'
import { fetchData, $request } from '@/core/backend/request'
import { dialogs } from '@/core/base/dialogs'
import { payments } from '@/core/paying/payment'
import { pages, runHooks, topPage } from '@/core/screens/stack'
import { demoMall, dropPage, inPage, leavePage } from '@/tests/in-page'
import { useCheckout } from './use-checkout'
import { useOrdering } from './use-ordering'

const orange = { id: 101, attrs: [], num: 1, cat_id: 0, goods_attr_id: 101000 }
const mch_list = JSON.stringify([{ mch_id: 0, goods_list: [orange] }])

const ways = {
  goods: {
    submit: 'order/submit',
    use() {
      const { ordering, submit } = useCheckout(readPurchase({ mch_list }), 'plain')
      return { ordering, tap: submit }
    },
  },
  'member cards': {
    submit: 'vip-card/order-submit',
    use(done: () => void) {
      const order_form = [{ key: 'text', label: '怎么称呼您', value: '满满' }]
      const data = (token: string) => ({ id: 1, order_form, token })
      const ordering = useOrdering({ purchase: 'vip_card 1', url: $api.vip_card.submit, data, isRepeatable: true, done })
      void ordering.recall()
      return { ordering, tap: ordering.run }
    },
  },
}

const pause = (time = 0) => new Promise((go) => setTimeout(go, time))

/**
 * Somebody buys the same again and again, whatever the line and the phone do meanwhile. They answer truly, and mean the next
 * one only once they have seen that the last was paid.
 */
async function buyOnAndOn({ use, submit }: (typeof ways)[keyof typeof ways], seed: number) {
  const { buyer, lose, delay } = demoMall()
  sessionStorage.clear()
  buyer.balance = 10_000_00
  const oneOf = <One>(choices: One[]) => choices[(seed = (seed * 48271) % 2147483647) % choices.length]!
  const done: string[] = []
  const must = (holds: boolean, words: string) => expect(holds, `${words}: ${done.join(', ')}`).toBe(true)

  let page: ReturnType<typeof use>
  let isTold = false
  const open = (isReopened: boolean) => void (page = inPage(() => use(() => (isTold = true)), undefined, isReopened))
  function drop() {
    dropPage()
    open(true)
  }
  function leave() {
    leavePage()
    open(false)
  }

  let meant = 1
  /** For which of the purchases each payment was made. */
  const paid = new Map<number, number>()
  const isPaid = () => [...paid.values()].includes(meant)
  function next() {
    meant++
    isTold = false
    leave()
  }

  const sheet = () => payments.get(topPage.value!)
  /** Waits until there is something to tap, and reads the mall's books. */
  async function settle() {
    for (let calm = 0; calm < 5; calm++) {
      await pause()
      const asks = dialogs.modals.length || (sheet()?.state.payData && !sheet()!.state.isBusy)
      if (!asks && (page.ordering.isBusy || sheet())) calm = 0
    }
    const unpaid: number[] = []
    for (let id = 1; ; id++) {
      const { code, data } = await $request({ url: $api.payment.status, data: { id } })
      if (code) return unpaid
      if (!data.is_pay) unpaid.push(id)
      else if (!paid.has(id)) {
        must(!isPaid(), 'paid twice')
        paid.set(id, meant)
      }
    }
  }
  async function pay(id: number) {
    const { trade_no } = await fetchData({ url: $api.payment.open, method: 'post', data: { id } })
    if (trade_no) await fetchData({ url: $api.payment.pay, method: 'post', data: { id, trade_no, pay_type: 'balance', pay_password: '123456' } })
  }
  async function lookIntoOrders() {
    await fetchData({ url: $api.order.list, data: { status: 0, page: 1 } })
    await forgetSubmitted()
    const [id] = await settle()
    if (!isPaid() && id) await pay(id)
    await settle()
    if (isPaid()) next()
  }

  const payOutside = async () => pay((await settle()).at(-1)!)

  const late: (() => Promise<unknown>)[] = []
  const tap = () => void page.tap()
  const taps: Record<string, () => unknown> = {
    tap,
    'tap and lose the answer': () => (lose(submit), tap()),
    'tap in vain': () => (late.push(delay(submit)), tap()),
    'tap and be dropped': async () => {
      void page.tap()
      await pause(oneOf([0, 1, 2, 5]))
      drop()
    },
    'arrive late': () => Promise.all(late.splice(0).map((arrive) => arrive())),
    'be dropped': drop,
    leave,
    'look into the orders': lookIntoOrders,
  }
  const type = () => {
    sheet()!.choosePayType(sheet()!.state.payData!.list.findIndex(({ key }) => key === 'balance'))
    sheet()!.confirm()
    sheet()!.typePassword('123456')
  }
  const payings: Record<string, () => unknown> = {
    pay: type,
    'pay and lose the answer': () => (lose('payment/pay'), type()),
    'pay, look away before the answer, and be dropped': async () => {
      const away = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
      type()
      await pause(30)
      away.mockRestore()
      drop()
    },
    'pay elsewhere and be dropped': async () => {
      await payOutside()
      drop()
    },
    'pay elsewhere and come another way': async () => {
      await payOutside()
      leave()
    },
    'pay elsewhere and come for another': async () => {
      await payOutside()
      await settle()
      next()
    },
    'be dropped before paying': drop,
    'give up paying': () => void sheet()!.cancel(),
  }

  async function step(isCalm = false) {
    await settle()
    if (isTold || topPage.value!.route.includes('pay-result')) {
      must(isPaid(), 'told of a purchase that was not made')
      return next()
    }
    const question = dialogs.modals.shift()
    if (question) return question.answer({ confirm: !isPaid(), cancel: isPaid(), content: '' })
    if (topPage.value!.route.includes('order')) {
      await lookIntoOrders()
      pages.splice(1)
      return runHooks(topPage.value, 'show')
    }
    const choices = sheet() ? payings : taps
    const name = isCalm ? Object.keys(choices)[0]! : oneOf(Object.keys(choices))
    done.push(name)
    await choices[name]!()
  }

  open(false)
  for (let steps = 0; steps < 12; steps++) await step()
  const last = meant
  for (let steps = 0; meant === last; steps++) {
    must(steps < 12, 'no way on')
    await step(true)
  }
  leavePage()
}

test.each(Object.entries(ways))('whatever line and phone do, %s are paid once for each that was meant, and nobody is told otherwise', async (_, way) => {
  for (let seed = 1; seed <= 20; seed++) await buyOnAndOn(way, seed)
})
