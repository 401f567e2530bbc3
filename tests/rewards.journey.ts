import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { loseAnswer, topPage, visit } from './mall'

const tap = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true }).last().click()
const LEDGER = '/pages/user-center/integral-detail/integral-detail'
const ledger = (page: Page) => topPage(page).locator('li b').allInnerTexts()

test('today is checked in once, though the answer was lost, and a reward for days in a row is claimed', async () => {
  const { page, open, signIn, demand, told } = await visit()
  await signIn()
  await open('/plugins/check_in/index/index')
  await topPage(page).getByText('已连续签到2天').waitFor()
  await loseAnswer(page, /r=check-in\/sign-in/)
  await tap(page, '签到')
  await told('网络不通')
  await tap(page, '签到')
  await page.getByRole('dialog').getByText('+5').waitFor()
  await tap(page, '知道咯')
  await topPage(page).getByText('今日已签到').waitFor()
  await topPage(page).getByLabel(`${new Date().getDate()}日，已签到`, { exact: true }).waitFor()

  await demand({ route: 'check-in/award', delay: 200 })
  await topPage(page).getByRole('button', { name: '领取连续签到3天奖励' }).dblclick()
  await page.getByRole('dialog').getByText('已连续签到3天').waitFor()
  await open(LEDGER)
  await topPage(page).getByText('连续签到 3 天奖励').waitFor()
  expect((await ledger(page)).slice(0, 3)).toEqual(['+10积分', '+5积分', '+5积分'])
})

test('goods of the points mall take points and money, and the ledger tells of both', async () => {
  const { page, open, signIn, faults } = await visit()
  await signIn()
  await open('/plugins/integral_mall/index/index')
  await topPage(page).getByText('珐琅小茶壶').click()
  await tap(page, '立即兑换')
  await tap(page, '湖水蓝')
  await page.getByRole('dialog').getByText('+29.90').waitFor()
  await tap(page, '立即兑换')
  await tap(page, /去支付.*500积分\+￥29\.90/)
  await tap(page, '提交订单')
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
  await topPage(page).getByText('订单提交成功').waitFor()

  await open('/plugins/integral_mall/exchange/exchange')
  await topPage(page).getByText('商品').click()
  await topPage(page).getByText('500积分+29.90元').waitFor()
  await open(LEDGER)
  await topPage(page).getByText('积分兑换：珐琅小茶壶').waitFor()
  expect((await ledger(page)).slice(0, 2)).toEqual(['+29积分', '-500积分'])
  expect(faults).toEqual([])
})

test('a draw whose answer was lost comes out again, after a reload too, and costs one chance', async () => {
  const { page, open, signIn, told } = await visit()
  await signIn()
  await open('/plugins/pond/index/index')
  let drawn = ''
  await loseAnswer(page, /r=pond\/draw/, ({ data }) => (drawn = data.prize.name))
  await tap(page, /抽奖\s*免费2次/)
  await told('网络不通')
  await page.reload()
  await tap(page, /抽奖\s*免费1次/)
  await page.getByRole('dialog').getByText(drawn, { exact: true }).waitFor()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await topPage(page).getByRole('button', { name: /抽奖\s*免费1次/ }).waitFor()
})

test('a coupon can be had for points twice on one page, and a payment that was put off can be taken up again', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open('/plugins/integral_mall/coupon/coupon?id=1')
  for (let time = 0; time < 2; time++) {
    await tap(page, '立即兑换')
    await page.getByRole('dialog').getByText('恭喜您，兑换成功！').waitFor()
    await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  }
  await open(LEDGER)
  await topPage(page).getByText('积分兑换：').first().waitFor()
  expect((await ledger(page)).slice(0, 2)).toEqual(['-100积分', '-100积分'])

  await open('/plugins/integral_mall/coupon/coupon?id=3')
  for (let time = 0; time < 2; time++) {
    await tap(page, '立即兑换')
    await page.getByText('支付方式').waitFor()
    await page.getByRole('button', { name: '关闭' }).last().click()
  }
})
