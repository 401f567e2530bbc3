// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { topPage } from '@/core/screens/stack'
import { createPayment } from '@/demo/account/payment'
import { demoMall, inPage } from '@/tests/in-page'
import { $payment, payments } from './payment'

/** A shopper with 500.00 yuan is about to pay 19.90. */
async function start(payPassword = '123456') {
  const mall = demoMall()
  Object.assign(mall.buyer, { payPassword })
  inPage(() => {})
  const heard: string[] = []
  const id = createPayment(mall.session, { amount: 1990, title: '试付', paid: () => {} })
  $payment.pay(id).then(() => heard.push('paid'), () => heard.push('not paid'))
  await expect.poll(() => payments.size).toBe(1)
  const sheet = payments.get(topPage.value!)!
  const idle = () => expect.poll(() => sheet.state.isBusy).toBe(false)
  await idle()
  return {
    ...mall,
    sheet,
    idle,
    async type() {
      if (!sheet.state.passwordStep) sheet.confirm()
      sheet.typePassword('123456')
      await idle()
    },
    /** What the caller has heard by now, and the balance. */
    async outcome() {
      await new Promise((resolve) => setTimeout(resolve))
      return [...heard, mall.buyer.balance]
    },
  }
}

test('a payment whose answer was lost is found, and not made again', async () => {
  const { lose, type, outcome } = await start()
  lose('payment/pay')
  await type()
  expect(await outcome()).toEqual(['paid', 480_10])
})

test('while the mall cannot be asked, nobody hears that it was not paid', async () => {
  const { lose, type, sheet, idle, outcome } = await start()
  lose('payment/pay')
  lose('payment/open')
  await type()
  await sheet.cancel()
  expect(await outcome()).toEqual([480_10])
  sheet.wake()
  await idle()
  expect(await outcome()).toEqual(['paid', 480_10])
})

test('a payment that got stuck takes no money any more once it was made again, or given up', async () => {
  const again = await start()
  const first = again.delay('payment/pay')
  await again.type()
  await again.type()
  await first()
  expect(await again.outcome()).toEqual(['paid', 480_10])

  const never = await start()
  const only = never.delay('payment/pay')
  await never.type()
  await never.sheet.cancel()
  await only()
  expect(await never.outcome()).toEqual(['not paid', 500_00])
})

test('a password that was set although the answer was lost is not set again, and pays', async () => {
  const { lose, type, sheet, outcome } = await start('')
  sheet.confirm()
  sheet.setPassword()
  lose('payment/password')
  await type()
  await type()
  expect(await outcome()).toEqual([500_00])
  await type()
  expect(await outcome()).toEqual(['paid', 480_10])
})
