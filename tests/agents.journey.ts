import { expect, test } from 'vitest'
import { leaveTyped, topPage, visit } from './mall'

test('one step back leads from a condition to the choice as it was made, and from the goods of a task to the tasks', async () => {
  const { page, open, signIn } = await visit()
  await signIn('13800000003')
  const top = topPage(page)
  await open('/plugins/region/index/index')
  for (const row of ['请选择代理级别', '请选择省']) {
    await top.getByRole('button', { name: row }).click()
    await page.getByRole('button', { name: '确定' }).click()
    await top.getByRole('button', { name: row }).waitFor({ state: 'detached' })
  }
  await top.getByRole('button', { name: '申请代理' }).click()
  await top.getByText('代理地区：北京市').waitFor()
  await page.goBack()
  await top.getByRole('button', { name: '北京市' }).waitFor()

  await open('/pages/share/index/index')
  await top.getByRole('button', { name: '去完成' }).click()
  await top.getByText('珐琅小茶壶').waitFor()
  await page.goBack()
  await top.getByText('分销商任务').waitFor()
})

test('somebody on the way to being a distributor finds the way back from the levels, and keeps a half-filled application', async () => {
  const { page, open, signIn, faults } = await visit()
  await signIn('13800000006')
  const top = topPage(page)
  await open('/pages/share/index/index')
  await top.getByRole('button', { name: '申请成为分销商' }).click()
  await top.getByPlaceholder('请填写真实姓名').fill('阿禾')
  await leaveTyped(page)
  await page.getByRole('button', { name: '继续填写' }).click()
  expect(await top.getByPlaceholder('请填写真实姓名').inputValue()).toBe('阿禾')
  await page.goBack()
  await page.getByRole('button', { name: '离开' }).click()
  await top.getByText('您已达到成为分销商条件').waitFor()
  await open('/pages/share/level/level')
  await top.getByText('您还不是分销商').waitFor()
  await top.getByRole('button', { name: '返回', exact: true }).click()
  await top.getByText('您已达到成为分销商条件').waitFor()
  expect(faults).toEqual([])
})

test('an application goes out without a form only as the distribution centre knows it, and can be put right where it is refused', async () => {
  const { page, open, signIn, demand, told, toasts } = await visit()
  await signIn()
  const check = { pass: 1, condition: 5, all_children: 7, all_order: -1, all_money: -1, cash_money: -1, total_money: -1 }
  await demand({ route: 'stock/check', reply: { code: 0, data: check }, times: 9 })
  await demand({ route: 'stock/status', reply: { code: 0, data: { stock: null } }, times: 9 })
  const top = topPage(page)
  const apply = async () => {
    await top.getByRole('checkbox').click()
    await top.getByRole('button', { name: '申请成为股东' }).click()
    return top.getByPlaceholder('请填写手机号').inputValue()
  }
  // Anybody can write a link, so what it says of the applicant is shown first.
  await open('/plugins/stock/index/index?name=阿禾&mobile=13912345678')
  expect([await apply(), toasts]).toEqual(['13912345678', []])

  await open('/pages/share/index/index')
  await top.getByRole('button', { name: '股东分红' }).click()
  const known = apply()
  await told('您已经是股东')
  expect(await known).toBe('13800000001')
})
