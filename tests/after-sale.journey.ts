import decode from 'qr/decode.js'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { alongside, ask, loseAnswer, swipe, topPage, visit } from './mall'
import { speck } from './speck'

test('one of two goods goes back, and its share of the price comes home to the cent', async () => {
  const { page, open, signIn, told, faults } = await visit()
  await signIn()
  await open('/pages/order/order-detail/order-detail?id=1020')
  const top = topPage(page)
  const shop = async (form: Record<string, string>) => {
    const desk = await page.request.post(new URL('/demo-desk', page.url()).href, { form })
    return desk.text()
  }
  const balance = async () => (await page.evaluate(async () => {
    const token = JSON.parse(localStorage.getItem('_USER_ACCESS_TOKEN_1_mobile')!)
    const reply = await fetch('/api?_mall_id=1&r=user/user_info', { headers: { 'x-access-token': token } })
    return (await reply.json()).data.balance
  })) as string
  await top.getByText('￥318.00').first().waitFor()
  const before = Number(await balance())

  await shop({ section: '订单', ship: '1020' })
  await page.reload()
  await top.getByText('申请售后').first().click()
  await top.getByText('退货退款').click()
  // 269.00 of 348.00, after 30.00 were taken off the whole order.
  await top.getByText('最多 ￥245.81，不含运费').waitFor()
  await top.getByLabel('退款金额').fill('269')
  await top.getByRole('button', { name: '退款原因' }).click()
  await page.getByRole('dialog', { name: '退款原因' }).getByText('确定').click()
  // A flicked wheel still runs when somebody confirms what lies under its mark.
  const condition = top.getByRole('button', { name: '货物状态' })
  await condition.click()
  const wheel = page.getByRole('dialog', { name: '货物状态' })
  await wheel.getByText('未收到货').click({ trial: true })
  const { x: left, y: mark } = (await wheel.getByText('未收到货').boundingBox())!
  await swipe(page, { x: left + 9, y: mark + 9 }, { y: -45 })
  await wheel.getByText('确定').click()
  await condition.getByText('已收到货').waitFor()
  await page.goBack()
  await page.getByRole('button', { name: '继续填写' }).click()
  await top.getByRole('button', { name: '提交申请' }).click()
  await told('最多可以退 ￥245.81')
  await top.getByLabel('退款金额').fill('245.81')
  const asked: string[] = []
  page.on('request', (request) => request.method() === 'POST' && asked.push(/r=([^&]*)/.exec(request.url())![1]!))
  // A busy phone takes a while to go back, and a second tap comes in between.
  await page.evaluate(() => {
    const go = history.go.bind(history)
    history.go = (steps) => void setTimeout(go, 500, steps)
  })
  const { x, y } = (await top.getByRole('button', { name: '提交申请' }).boundingBox())!
  await page.mouse.click(x + 20, y + 20)
  await told('申请已提交')
  await page.mouse.click(x + 20, y + 20)
  await top.getByRole('heading', { name: '待商家处理' }).waitFor()

  const id = new URLSearchParams(page.url().split('refund-detail?')[1]).get('id')!
  expect(await shop({ section: '售后', accept: id })).toContain('待寄回商品')
  await page.reload()
  await top.getByRole('button', { name: '快递公司' }).click()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await top.getByPlaceholder('请填写快递单号').fill('SG2600499001')
  await top.getByRole('button', { name: '确认发货' }).dblclick()
  await top.getByText('快递单号: SG2600499001').click()
  await top.getByText('寄往商家').waitFor()
  expect(asked).toEqual(['refund/apply', 'refund/send'])

  await shop({ section: '售后', receive: id })
  await shop({ section: '售后', payBack: id })
  expect(await shop({ section: '售后', payBack: id })).toContain('售后状态已变化')
  await page.goBack()
  await top.getByRole('heading', { name: '已退款' }).waitFor()
  expect(Number(await balance()) - before).toBeCloseTo(245.81, 5)
  await page.goBack()
  await top.getByText('已申请售后(已退款)').waitFor()
  await top.getByText('申请售后', { exact: true }).waitFor()

  // What went back is no good review by itself, and needs none.
  await ask({ page }, 'order', 'confirm', { id: 1020 })
  await open('/pages/order/appraise/appraise?id=1020')
  await top.getByLabel('评价内容').first().fill('没有用上')
  expect(await top.getByRole('radio', { name: '好评', checked: true }).count()).toBe(1)
  await top.getByRole('button', { name: '提交评价' }).click()
  await told('请选择评价等级')
  await top.getByLabel('评价内容').first().fill('')
  await top.getByRole('button', { name: '提交评价' }).click()
  await top.getByText('评价成功').waitFor()
  expect(faults).toEqual([])
})

test('a request that is half written is there again with its picture when the phone has dropped the page, and is made once', async () => {
  const shopper = await visit()
  const { page, signIn, open, told } = shopper
  const top = topPage(page)
  await signIn()
  await open('/pages/order/refund/select-refund-type?id=160')
  await top.getByText('退货退款').click()
  const chooser = page.waitForEvent('filechooser')
  await top.getByRole('button', { name: '上传凭证' }).click()
  await (await chooser).setFiles({ name: 'broken.gif', mimeType: 'image/gif', buffer: Buffer.from(speck.split(',')[1]!, 'base64') })
  await top.getByAltText('第1张图片').waitFor()
  await top.getByLabel('备注信息').fill('少了一块')
  for (const choice of ['货物状态', '退款原因']) {
    await top.getByRole('button', { name: choice }).click()
    await page.getByRole('dialog', { name: choice }).getByText('确定').click()
  }
  await page.reload()
  await top.getByAltText('第1张图片').waitFor()
  expect(await top.getByLabel('备注信息').inputValue()).toBe('少了一块')

  const send = top.getByRole('button', { name: '提交申请' })
  await loseAnswer(page, /refund(%2F|\/)apply/)
  await send.click()
  await told('没有提交成功')
  await page.reload()
  await send.click()
  await top.getByRole('heading', { name: '待商家处理' }).waitFor()
  await top.getByText('少了一块').waitFor()
  expect((await ask(shopper, 'refund', 'list', { page: 1 }, 'get')).list.filter((one: any) => one.remark === '少了一块')).toHaveLength(1)
})

test('a clerk hands an order over for its code, once', async () => {
  const shopper = await visit()
  await shopper.signIn()
  await shopper.open('/pages/order/index/index?status=2')
  await topPage(shopper.page).getByRole('button', { name: '核销码' }).first().click()
  const picture = await shopper.page.getByAltText('核销二维码').getAttribute('src')
  const code = await shopper.page.request.get(new URL(picture!, shopper.page.url()).href)
  const { data, info } = await sharp(await code.body()).resize(400).ensureAlpha().raw().toBuffer({ resolveWithObject: true })
  const link = decode({ width: info.width, height: info.height, data })

  const clerk = await alongside(shopper, '13800000004')
  await clerk.page.goto(link)
  const top = topPage(clerk.page)
  await top.getByText('珐琅小茶壶').waitFor()
  await top.getByRole('button', { name: '备注' }).click()
  await clerk.page.getByPlaceholder('请输入核销备注').fill('本人来取')
  await clerk.page.getByRole('dialog').getByRole('button', { name: '核销订单' }).dblclick()
  await top.getByText('订单已核销').waitFor()
  await clerk.page.reload()
  await top.getByText('订单已核销').waitFor()
  expect(await top.getByRole('button', { name: '核销订单' }).count()).toBe(0)

  await shopper.page.getByRole('button', { name: '关闭' }).click()
  await topPage(shopper.page).getByText('已取货，感谢光临').waitFor()
  const refusal = shopper.page.getByRole('alertdialog').getByText('无核销权限')
  await shopper.page.goto(link)
  await refusal.waitFor()
  await shopper.page.reload()
  await refusal.waitFor()
  await shopper.page.getByRole('button', { name: '确认' }).click()
  await expect.poll(() => shopper.page.url()).toContain('/pages/index/index')
  expect([...shopper.faults, ...clerk.faults]).toEqual([])
})
