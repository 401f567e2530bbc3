import { expect, inject, test } from 'vitest'
import { proveByCode, topPage, visit } from './mall'

test('a distributor brings somebody, whose first order earns a commission that can be withdrawn once it is done', async () => {
  const friend = await visit()
  const top = topPage(friend.page)
  const press = (name: string | RegExp) => top.getByRole('button', { name, exact: true }).first().click()
  await friend.open('/pages/index/index?user_id=1')
  await top.getByText('我的', { exact: true }).last().click()
  await press('立即登录')
  await press('登录')
  await press('手机号快速注册')
  await top.getByPlaceholder('请输入手机号').fill('13912345678')
  await proveByCode(friend, (code) => `【1号小店】验证码${code}，10分钟内有效`)
  await top.getByRole('checkbox').click()
  await press('完成')
  const welcome = friend.page.getByRole('dialog', { name: '获得奖励' })
  await welcome.waitFor()
  await friend.page.goBack()
  await welcome.waitFor({ state: 'hidden' })
  await top.getByText('200.00').waitFor()

  await friend.open('/pages/goods/goods?id=706')
  await press('立即购买')
  await friend.page.getByRole('dialog', { name: '选择规格' }).getByRole('button', { name: '立即购买' }).click()
  await press(/^去支付/)
  await press('提交订单')
  await press('确认')
  for (const digit of '246810246810') await press(digit)
  await top.getByText('订单提交成功').waitFor()

  // Whoever shared the link looks into the same mall on their own phone.
  const own = await visit()
  const [mall] = await friend.context.cookies()
  await own.demand({ copy: mall!.value })
  await own.signIn()
  await own.open('/pages/share/order/order')
  const mine = topPage(own.page)
  const sale = mine.locator('article', { hasText: '佣金待结算' }).first()
  const commission = await sale.locator('.buyer em').textContent()
  const figure = async () => {
    await own.open('/pages/share/index/index')
    return Number(/可提现佣金\s*([\d.]+)/.exec((await mine.locator('header').textContent())!)![1])
  }
  await sale.waitFor()
  const before = await figure()
  const desk = await own.context.request.get(`${inject('address')}demo-desk`)
  const [, id] = /name="finish" value="(\d+)"/.exec(await desk.text())!
  await own.context.request.post(`${inject('address')}demo-desk`, { form: { section: '分销申请与佣金', finish: id! } })
  await own.page.reload()
  expect(await figure()).toBeCloseTo(before + Number(commission))
})
