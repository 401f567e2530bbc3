import { expect, test } from 'vitest'
import { topPage, visit, type Visit } from './mall'

/** Pays at the checkout and opens the order. */
async function pay({ page }: Visit, price: string) {
  const top = topPage(page)
  await top.getByRole('button', { name: `去支付 ￥${price}` }).click()
  await page.getByText('支付方式').waitFor()
  await page.getByRole('button', { name: '提交订单' }).last().click()
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
  await top.getByRole('button', { name: '查看订单' }).click()
  await top.getByText(`实付￥${price}`).click()
}

test('eight variants are bought wholesale, and the same ones lie in the cart', async () => {
  const shopper = await visit()
  await shopper.signIn()
  await shopper.open('/plugins/wholesale/index/index')
  const top = topPage(shopper.page)
  await top.getByText('重磅纯棉圆领短袖').click()
  await top.getByRole('button', { name: '立即购买' }).click()
  const picker = shopper.page.getByRole('dialog')
  const type = async (size: string, number: string) => {
    const field = picker.getByRole('group', { name: size, exact: true }).getByRole('textbox')
    await field.fill(number)
    await field.press('Tab')
  }
  async function enter() {
    await picker.getByRole('button', { name: /^薄荷绿/ }).click()
    for (const size of ['S', 'M', 'L', 'XL']) await type(size, '1')
    await picker.getByRole('button', { name: /^海盐蓝/ }).click()
    for (const size of ['S', 'M', 'L', 'XL']) await type(size, '1')
  }
  await enter()
  await picker.getByRole('button', { name: '立即购买' }).click()
  await shopper.told('至少采购10件')
  await type('XL', '3')
  await picker.getByRole('button', { name: '加入购物车' }).click()
  await shopper.told('添加成功')
  await picker.waitFor({ state: 'hidden' })

  await top.getByRole('button', { name: '立即购买' }).click()
  await enter()
  await type('XL', '3')
  await picker.getByText('￥474.00').waitFor()
  await picker.getByRole('button', { name: '立即购买' }).click()
  await top.getByText('共10件').first().waitFor()
  expect(await top.getByText(/尺码：/).count()).toBe(8)
  await pay(shopper, '474.00')
  await top.getByText('合计:￥474.00').waitFor()
  await shopper.open('/pages/cart/cart')
  await top.getByText('￥474.00').waitFor()
  expect(shopper.faults).toEqual([])
})

test('a teapot is bought in a bundle, which its order shows as one', async () => {
  const shopper = await visit()
  await shopper.signIn()
  await shopper.open('/pages/goods/goods?id=302')
  const top = topPage(shopper.page)
  await top.getByRole('button', { name: /茶壶配一份点心/ }).click()
  const sheet = shopper.page.getByRole('dialog', { name: '选择规格' })
  async function choose(place: number, value: string) {
    await top.getByRole('button', { name: '请选择规格' }).nth(place).click()
    await sheet.getByRole('button', { name: value, exact: true }).click()
    await sheet.getByRole('button', { name: '确定' }).click()
    await sheet.waitFor({ state: 'hidden' })
  }
  await choose(0, '湖水蓝')
  // Another bundle that is refused leaves this one as it was.
  await shopper.demand({ route: 'composition/detail', reply: { code: 1, msg: '套餐暂停销售' } })
  await top.getByRole('button', { name: /午后喝茶三件套/ }).click()
  await shopper.told('套餐暂停销售')
  await top.getByRole('button', { name: '立即购买' }).click()
  await shopper.told('请选择搭配商品')
  await top.getByRole('checkbox', { name: /巧克力/ }).click()
  await top.getByRole('button', { name: '立即购买' }).click()
  await shopper.page.getByRole('dialog', { name: '以下商品未选择规格' }).getByRole('button', { name: '我知道了' }).click()
  await choose(1, '85%')
  await top.getByText('已省￥7.00').waitFor()
  await top.getByRole('button', { name: '立即购买' }).click()
  await top.getByText('搭配套餐 ￥131.00').waitFor()
  await top.getByText('已省 ￥7.00').waitFor()
  await pay(shopper, '131.00')
  await top.getByText('套餐总价 ￥131.00').waitFor()
  expect(shopper.faults).toEqual([])
})

test('three things are gathered for one price', async () => {
  const shopper = await visit()
  await shopper.signIn('13800000003')
  await shopper.open('/plugins/pick/index/index')
  const top = topPage(shopper.page)
  await top.getByText('一千片风景拼图').click()
  await top.getByRole('button', { name: '加入凑单池' }).click()
  await shopper.page.getByRole('dialog').getByRole('button', { name: '加入凑单池' }).click()
  await shopper.told('已加入凑单池')
  await top.getByRole('button', { name: '查看凑单池' }).click()
  await top.getByText('还需添加2件商品').waitFor()
  expect(await top.getByRole('button', { name: '去结算' }).isDisabled()).toBe(true)
  await shopper.demand({ route: 'pick/edit', delay: 2000 })
  for (let more = 0; more < 2; more++) await top.getByRole('button', { name: '增加' }).click()
  await top.getByRole('button', { name: '去结算' }).click()
  await top.getByRole('tab', { name: '上门自提' }).click()
  await top.getByPlaceholder('请填写姓名').fill('果园商家')
  await pay(shopper, '79.00')
  await top.getByText('合计:￥79.00').waitFor()
  await shopper.open('/plugins/pick/pond/pond')
  await top.getByText('凑单池还是空的哦').waitFor()
  expect(shopper.faults).toEqual([])
})

test('a pool row above the stock is brought down once, also when that is refused', async () => {
  const { page, open, signIn, demand, told } = await visit()
  await signIn()
  await page.route(/r=pick\/pond/, async (call) => {
    const body = await (await call.fetch()).json()
    body.data.pond[0].num = body.data.pond[0].attrs.stock + 1
    await call.fulfill({ json: body })
  })
  await demand({ route: 'pick/edit', reply: { code: 1, msg: '系统繁忙' }, times: 99 })
  let tries = 0
  page.on('request', (request) => (tries += Number(request.url().includes('r=pick/edit'))))
  await open('/plugins/pick/pond/pond')
  await told('系统繁忙')
  await page.waitForTimeout(500)
  expect(tries).toBe(1)
})
