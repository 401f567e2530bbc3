import { expect, test } from 'vitest'
import { alongside, nextCalls, topPage, visit } from './mall'

const ACTIVITY = '/plugins/community/activity/activity'

test('one tap too many on "−" takes nothing else out of the cart', async () => {
  const { page, open, signIn, faults } = await visit()
  await signIn()
  const top = topPage(page)
  await open(`${ACTIVITY}?id=1`)
  for (const at of [0, 1]) {
    await top.getByRole('button', { name: '加入购物车' }).nth(at).tap()
    await top.getByRole('dialog').getByText('加入购物车').tap()
    await top.getByRole('dialog').waitFor({ state: 'detached' })
  }
  await top.getByRole('button', { name: '购物车', exact: true }).tap()
  const lines = top.locator('.community-cart li')
  await expect.poll(() => lines.count()).toBe(2)
  const minus = (await lines.first().getByRole('button', { name: '减少' }).boundingBox())!
  for (let taps = 0; taps < 4; taps++) await page.touchscreen.tap(minus.x + minus.width / 2, minus.y + minus.height / 2)
  await expect.poll(() => lines.count()).toBe(1)
  await top.getByRole('button', { name: '清空购物车' }).tap()
  await page.getByText('确定要清空购物车吗？').waitFor()
  expect(await lines.count()).toBe(1)

  // The cart is emptied, and something else put in before the answer comes.
  let answer = () => {}
  const isAdded = new Promise<void>((resolve) => (answer = resolve))
  await nextCalls(page, /cart-clear/, async (call) => {
    const response = await call.fetch()
    await isAdded
    await call.fulfill({ response })
  })
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).tap()
  await page.waitForTimeout(400)
  await page.touchscreen.tap(195, 60)
  await lines.first().waitFor({ state: 'detached' })
  await top.getByRole('button', { name: '加入购物车' }).nth(2).tap()
  await top.getByRole('dialog').getByText('加入购物车').tap()
  await top.getByRole('dialog').waitFor({ state: 'detached' })
  const answered = page.waitForResponse(/cart-clear/)
  answer()
  await answered
  await page.waitForTimeout(500)
  expect(await top.getByRole('button', { name: '购物车', exact: true }).locator('i').innerText()).toBe('1')
  expect(faults).toEqual([])
})

test('a neighbour follows a captain\'s link, fills the activity\'s cart and orders; too few follow, and the money comes back', async () => {
  const buyer = await visit()
  await buyer.signIn('13800000003')
  const { page } = buyer
  const top = topPage(page)
  await buyer.open(`${ACTIVITY}?id=1&middleman_id=8`)
  await top.getByText('许大伟 团长 13800000017').waitFor()

  const row = (name: string) => top.getByRole('link').filter({ hasText: name })
  await row('山谷脐橙').getByRole('button', { name: '加入购物车' }).click()
  await top.getByRole('dialog').getByRole('button', { name: '增加' }).click()
  await top.getByRole('dialog').getByText('总计￥67.80').waitFor()
  await top.getByRole('dialog').getByText('加入购物车').dblclick()
  await top.getByText('总计￥62.80').waitFor()
  await row('林下散养土鸡蛋').click()
  await top.getByRole('button', { name: '加入购物车' }).click()
  await top.getByRole('dialog').getByText('加入购物车').click()
  await top.getByRole('button', { name: '活动' }).click()
  // 67.80 and 31.30, less 12.00 from 99.00 on.
  await top.getByText('总计￥87.10').waitFor()

  // A number that is just being typed counts, though nobody has left its field.
  await top.getByRole('button', { name: '购物车', exact: true }).click()
  await top.getByRole('textbox', { name: '数量' }).first().fill('1')
  await top.getByPlaceholder('请输入手机号').fill('13912345678')
  await top.getByPlaceholder('请输入备注').fill('七点后来取')
  await top.getByRole('textbox', { name: '数量' }).first().fill('3')
  await top.getByRole('button', { name: '确认下单' }).click()
  await top.getByText('许大伟 · 大关西苑').waitFor()
  // The checkout fills in the phone number that was typed before, also when the phone loads it anew; the captain finds the order by it.
  await page.reload()
  await top.getByText('许大伟 · 大关西苑').waitFor()
  expect(await top.getByPlaceholder('提货时核对').inputValue()).toBe('13912345678')
  await top.getByPlaceholder('请填写姓名').fill('果园商家')
  await top.getByRole('button', { name: '去支付 ￥121.00' }).click()
  await page.getByText('支付方式').waitFor()
  await page.getByRole('button', { name: '提交订单' }).last().click()
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
  await top.getByRole('button', { name: '查看详情' }).click()
  const mine = top.getByRole('article').filter({ hasText: '周末鲜果蛋菜团' })
  await mine.getByText('待发货').waitFor()

  const captain = await alongside(buyer, '13800000017')
  const theirs = topPage(captain.page)
  await captain.open('/plugins/community/order/order')
  await theirs.getByText('13912345678').waitFor()
  await theirs.getByText('买家备注：七点后来取').waitFor()

  await page.request.post(new URL('/demo-desk', page.url()).href, { form: { section: '社区团购', end: '1' } })
  await page.reload()
  await mine.getByText('已关闭').waitFor()
  await buyer.open(`${ACTIVITY}?id=1`)
  await top.getByText('团购已结束，下次记得早点来哦').waitFor()
  await top.getByRole('button', { name: '去看看' }).click()
  await top.getByText('21件').waitFor()
  expect([...buyer.faults, ...captain.faults]).toEqual([])
})
