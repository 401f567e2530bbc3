import { test } from 'vitest'
import { findProgram } from './chromium'
import { visitWithFirefox, visitWithWebKit } from './engines'

test.for([
  ['an iPhone', visitWithWebKit, ['WebKitWebDriver', 'Xvfb'], 'webkit2gtk-driver xvfb', '13800000012'],
  ['Firefox', visitWithFirefox, ['firefox-esr'], 'firefox-esr', '13800000011'],
] as const)('somebody without an address buys on %s', { timeout: 240_000 }, async ([phone, visit, programs, packages, mobile], { skip }) => {
  if (!programs.every((program) => findProgram(program))) {
    console.warn(`Nothing is tried on ${phone}: its engine comes with apt-get install ${packages}.`)
    skip()
  }
  const { open, see, tap, fill } = await visit()
  await open('/pages/user-center/user-center')
  await tap('立即登录')
  await tap('登录')
  await tap('密码登入')
  await fill('请输入手机号', mobile)
  await fill('请输入密码', 'demo1234')
  await tap('登入')
  await see('500.00')

  await open('/pages/goods/goods?id=101')
  await tap('立即购买')
  await see('数量')
  await tap('立即购买')
  await tap('添加收货地址')
  await tap('手动添加')
  await fill('复制收货信息', '林小满 13912345678 浙江省杭州市西湖区学院路77号')
  await tap('自动识别')
  await tap('保存地址')
  await tap('去支付 ￥47.90')
  await tap('提交订单')
  for (const digit of '123456') await tap(digit)
  await see('订单提交成功')
})
