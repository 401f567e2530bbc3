import { expect, inject, test } from 'vitest'
import { loseAnswer, topPage, visit } from './mall'

test('a withdrawal whose answer was lost is made once, and its money returns when it is refused', async () => {
  const { page, context, open, signIn } = await visit()
  await signIn()
  await open('/plugins/stock/cash/cash')
  const top = topPage(page)
  await top.getByText('295.60').waitFor()
  await top.getByRole('button', { name: '全部提现' }).click()
  // The Enter key only ends the typing. Were it to send the application, a dialog would lie over the button.
  await top.getByRole('textbox', { name: '提现金额' }).press('Enter')
  await top.getByRole('button', { name: '提交申请' }).click()
  const dialog = page.getByRole('alertdialog')
  await dialog.getByText('请选择提现方式').waitFor()
  await dialog.getByRole('button', { name: '确认' }).click()
  await top.getByRole('button', { name: '提现方式' }).click()
  await page.getByRole('button', { name: '商城余额' }).click()

  // The back end takes the application, and its answer gets lost.
  await loseAnswer(page, '**/*r=stock/cash')
  await top.getByRole('button', { name: '提交申请' }).click()
  await dialog.getByText('不会重复提交').waitFor()
  await dialog.getByRole('button', { name: '确认' }).click()
  await top.getByRole('button', { name: '提交申请' }).click()
  await dialog.getByText('提现申请提交成功').waitFor()
  await dialog.getByRole('button', { name: '确认' }).click()
  await top.getByText('待审核').nth(1).waitFor()
  expect(await top.getByText('提现至余额').count()).toBe(1)

  await context.request.post(`${inject('address')}demo-desk`, { form: { section: '提现申请', refuse: '6', reason: '请改用银行卡' } })
  await top.getByRole('tab', { name: '已驳回' }).click()
  await top.getByText('驳回理由：请改用银行卡').waitFor()
  await open('/plugins/stock/cash/cash')
  await topPage(page).getByText('295.60').waitFor()
})

test('behind an application that nobody has answered no other one slips in, also after a reload', async () => {
  const { page, open, signIn, told } = await visit()
  await signIn()
  await open('/pages/share/cash/cash?type=share&money=90.00')
  const top = topPage(page)
  async function apply(method: string) {
    await top.getByRole('textbox', { name: '提现金额' }).fill('20')
    await top.getByRole('button', { name: '提现方式' }).click()
    await page.getByRole('button', { name: method }).click()
    await top.getByRole('button', { name: '提交申请' }).click()
  }
  await loseAnswer(page, '**/*r=share/cash')
  await apply('商城余额')
  await page.getByRole('alertdialog').getByText('不会重复提交').waitFor()
  await page.reload()
  // The page's address still carries the old amount, 90.00.
  await page.getByRole('alertdialog').getByRole('button', { name: '留在这里' }).click()
  await top.getByText('47.07').waitFor()
  await apply('自动')
  await told('上一笔提现申请已经提交')
  await top.getByRole('button', { name: '提交申请' }).click()
  await top.getByText('自动打款').waitFor()
  expect(await top.getByText('提现至余额').count()).toBe(1)
})
