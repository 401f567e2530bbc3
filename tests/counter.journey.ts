import { expect, inject, test } from 'vitest'
import { addressIn, alongside, ask, holdBack, loseAnswer, nextCalls, payFromBalance, signInMerchant, topPage, visit } from './mall'

test('a customer pays what the shop\'s code asks for, with a coupon, and then by a code of their own', async () => {
  const shopper = await visit()
  await shopper.signIn()
  const clerk = await alongside(shopper, '13800000004')
  await clerk.open('/pages/app_admin/payment-code/payment-code')
  const till = topPage(clerk.page)
  await till.getByText('设置金额').click()
  await clerk.demand({ route: 'scan-code-pay/code', reply: { code: 1, msg: '金额太大' }, times: 1 })
  await till.getByLabel('收款金额').fill('880000')
  await till.getByRole('button', { name: '确认' }).click()
  await clerk.told('金额太大')
  await till.getByLabel('收款金额').clear()
  await till.getByLabel('收款金额').pressSequentially('88.005')
  await till.getByRole('button', { name: '确认' }).click()
  await till.getByText('￥88.00').waitFor()

  await shopper.open('/plugins/scan_code/index/index')
  const top = topPage(shopper.page)
  await top.getByLabel('付款金额').waitFor()
  await ask(shopper, 'coupon', 'receive', { coupon_id: 9 })
  await shopper.open(await addressIn(till.getByAltText('收款码')))
  await top.getByText('1张可用').click()
  await top.getByText('到店付款立减').click()
  await top.getByText('￥74.20').waitFor()

  // The answer to the payment gets lost; the payment must be made only once.
  await loseAnswer(shopper.page, '**/*r=payment/pay')
  await top.getByRole('button', { name: '确认付款' }).dblclick()
  await payFromBalance(shopper)
  await top.getByText('交易成功').waitFor()
  for (const shown of ['-74.20', '￥88.00', '-￥8.80', '-￥5.00', '余额支付']) await top.getByText(shown, { exact: true }).waitFor()

  await shopper.open('/plugins/teller/index/index')
  await top.getByText('余额 ￥425.80').waitFor()
  const desk = `${inject('address')}demo-desk`
  const [, code] = /<option value="(\d+)">林小满/.exec(await (await shopper.context.request.get(desk)).text())!
  expect(shopper.page.url() + (await top.getByAltText('付款码').getAttribute('src'))).not.toContain(code)
  // The counter takes the money while the customer looks at something else.
  await top.getByText('余额 ￥425.80').click()
  await top.getByText('账户余额(元)').waitFor()
  for (const price of ['9999', '20', '20']) await shopper.context.request.post(desk, { form: { section: '收银台', code: code!, price, charge: '1' } })
  await shopper.page.goBack()
  await top.getByText('交易成功').waitFor()
  await top.getByText('-18.00').waitFor()
  await shopper.open('/pages/balance/balance')
  await top.getByText('407.80').first().waitFor()
})

test('a customer whose pay code was asked for twice at once hears that the counter took the money', async () => {
  const { page, context, open, signIn } = await visit()
  await signIn()
  const letGo = await holdBack({ page }, 'teller/pay-code', 2)
  await nextCalls(page, '**/*r=teller/pay-code', (call) => call.abort())
  let times = 0
  page.on('request', (request) => void (times += Number(request.url().endsWith('r=teller/pay-code'))))
  await open('/plugins/teller/index/index')
  const top = topPage(page)
  // After the first call, the page asks by itself, and the customer taps meanwhile.
  await expect.poll(() => times).toBe(2)
  await top.getByRole('button', { name: '重新加载' }).click()
  await letGo()
  await top.getByAltText('付款码').waitFor()
  // The first answer shows, and the counter scans it.
  const desk = `${inject('address')}demo-desk`
  const [, code] = /<option value="(\d+)">林小满/.exec(await (await context.request.get(desk)).text())!
  await context.request.post(desk, { form: { section: '收银台', code: code!, price: '20', charge: '1' } })
  await top.getByText('交易成功').waitFor()
})

test('a shop\'s money is asked for once although the answer was lost, and returns when that is refused', async () => {
  const merchant = await visit()
  await signInMerchant(merchant)
  await merchant.open('/plugins/mch/mch/account/account')
  const top = topPage(merchant.page)
  await top.getByText('44.73').waitFor()
  await top.getByText('提现', { exact: true }).click()
  await top.getByRole('button', { name: '全部提现' }).click()
  await top.getByRole('button', { name: '提现方式' }).click()
  await merchant.page.getByRole('button', { name: '微信线下打款' }).click()
  await top.getByLabel('姓名').fill('果园商家')
  await top.getByLabel('帐号').fill('nanpo-guoyuan')
  await loseAnswer(merchant.page, '**/*r=mch/cash-submit')
  await top.getByRole('button', { name: '提交申请' }).click()
  await merchant.page.getByRole('alertdialog', { name: '提示' }).getByRole('button', { name: '确认' }).click()
  await top.getByRole('button', { name: '提交申请' }).dblclick()
  await top.getByText('待审核').waitFor()
  expect(await top.getByText('44.73').count()).toBe(1)

  const desk = `${inject('address')}demo-desk`
  const [, id] = /商家货款.*?name="refuse" value="(\d+)"/.exec(await (await merchant.context.request.get(desk)).text())!
  await merchant.context.request.post(desk, { form: { section: '提现申请', refuse: id! } })
  await merchant.page.goBack()
  await top.getByText('账户可用余额(元)').waitFor()
  await top.getByText('44.73').waitFor()
})

test('a clerk scans only the mall\'s own codes, and hands over what stands in the own list', async () => {
  const clerk = await visit()
  await clerk.signIn('13800000004')
  await clerk.open('/plugins/clerk/index/index')
  const top = topPage(clerk.page)
  const scan = async (text: string) => {
    await top.getByText('扫码核销').click()
    await top.getByRole('button', { name: '输入编号' }).click()
    const dialog = clerk.page.getByRole('alertdialog')
    await dialog.getByRole('textbox').fill(text)
    await dialog.getByRole('button', { name: '确定' }).click()
  }
  await scan('https://example.com/#/pages/order/clerk/clerk?id=1021')
  await clerk.told('这不是本商城的核销码')
  const shopper = await alongside(clerk, '13800000001')
  await shopper.open('/pages/user-center/user-center')
  for (const [group, id, way] of [['order', 1021, '核销订单'], ['card', 1, '核销卡券']] as const) {
    const { code } = await ask(shopper, group, 'clerk-qr-code', { id }, 'get')
    await scan(` ${code.slice(0, 4)} ${code.slice(4)}`)
    await top.getByRole('button', { name: way }).waitFor()
    await clerk.page.goBack()
  }
  await scan(`${inject('address')}?#/pages/order/clerk/clerk?id=1021`)
  // A code with nothing but the order's number proves nothing: anybody can draw one for a neighbour's order.
  await top.getByRole('button', { name: '核销订单' }).click()
  await clerk.told('请扫描顾客出示的核销码')
  await clerk.open('/plugins/clerk/order/order?status=1')
  await top.locator('article', { hasText: '珐琅小茶壶' }).getByRole('button', { name: '核销' }).click()
  await top.getByRole('button', { name: '核销订单' }).click()
  await top.getByText('订单已核销').waitFor()
  await clerk.page.goBack()
  await top.getByRole('tab', { name: '已核销' }).click()
  await top.getByText('珐琅小茶壶').click()
  await top.getByText('核销金额：￥99.00').waitFor()
  expect(await top.getByText('去核销').count()).toBe(0)
})
