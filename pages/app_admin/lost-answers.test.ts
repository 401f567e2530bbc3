// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { dialogs } from '@/core/base/dialogs'
import { asset } from '@/core/base/site'
import { $storage, TOKEN } from '@/core/base/storage'
import { issuesOf } from '@/core/forms/order-state'
import { ParcelBy, SendBy } from '@/core/records/order'
import { heldCards, usedOf } from '@/demo/account/cards'
import { people, signIn } from '@/demo/account/users'
import type { Session } from '@/demo/frame'
import { treeOf } from '@/demo/goods/categories'
import { sendIssue } from '@/demo/orders/issues'
import { orders, type BookedOrder } from '@/demo/orders/orders'
import { sendParcel } from '@/demo/orders/shipping'
import CardClerk from '@/pages/card/clerk/clerk.vue'
import CatEdit from '@/pages/goods-edit/cat-edit/cat-edit.vue'
import { demoMall, inPage } from '@/tests/in-page'
import HandOver from './clerk/clerk.vue'
import Send from './send/send.vue'
import User from './user/user.vue'

// What a test opens was asked for by nobody, so it adds nothing to the history.
Object.assign(navigator, { userActivation: { isActive: false } })

/** A screen in the hands of somebody who works for the mall. `drop` is what the phone does that loads it anew. */
async function workOn(screen: Component, who: string, addressIn: (session: Session) => string) {
  const mall = demoMall()
  const { session } = mall
  const account = people(session).accounts.find(({ nickname }) => nickname === who)!
  $storage.setStorageSync(TOKEN, signIn(session, account))
  $storage.setStorageSync('PERSON', account.id)
  const address = addressIn(session)
  const open = (isReopened: boolean) => {
    dialogs.toast = null
    inPage(() => undefined, address, isReopened)
    const stubs = { 'app-layout': { template: '<div><slot /></div>' }, 'app-image': true, transition: false }
    return mount(screen, { attachTo: document.body, global: { stubs, mocks: { asset } } })
  }
  let view = open(false)
  /** A second tap in the same place would belong to the first. */
  let place = 0
  const has = (text: string) => expect.poll(() => view.text() + dialogs.toast?.title + dialogs.modals.at(-1)?.content).toContain(text)
  return {
    ...mall,
    has,
    async drop() {
      dispatchEvent(new Event('pagehide'))
      view = open(true)
      await flushPromises()
    },
    async tap(text: string) {
      await has(text)
      await view.findAll('button').find((button) => button.text() === text)!.trigger('click', { clientX: (place += 100) })
      await flushPromises()
    },
    fill: (hint: string, text: string) => view.get(`[placeholder="${hint}"], [aria-label="${hint}"]`).setValue(text),
  }
}

test('the owner gives money once although the answer was lost and the page dropped, and again where that is meant', async () => {
  const { session, lose, drop, has, tap, fill } = await workOn(User, '掌柜', () => '/pages/app_admin/user/user')
  const balance = () => people(session).accounts[0]!.balance
  const before = balance()
  async function give() {
    await tap('充值')
    await fill('请填写充值金额', '100')
    await tap('确认')
  }
  lose('app_admin/user-recharge')
  await give()
  await drop()
  await give()
  await has('上次的操作可能已经成功')
  expect(balance()).toBe(before + 10000)
  await give()
  expect(balance()).toBe(before + 20000)
})

test('the owner gives money by the next tap after a refusal, but not after an answer that only looks like one', async () => {
  const { session, has, tap, fill } = await workOn(User, '掌柜', () => '/pages/app_admin/user/user')
  const [customer] = people(session).accounts
  const before = customer!.balance
  await tap('充值')
  await fill('请填写充值金额', '100')
  customer!.balance -= 5000
  await tap('确认')
  await has('余额刚刚变为')
  await tap('确认')
  await expect.poll(() => customer!.balance).toBe(before + 5000)

  await tap('充值')
  await fill('请填写充值金额', '100')
  const { fetch: whole } = globalThis
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => {
    vi.stubGlobal('fetch', whole)
    await whole(...call)
    return Response.json({ code: 500, msg: '系统繁忙' })
  })
  await tap('确认')
  await has('网络不通')
  await tap('确认')
  await has('上次的操作可能已经成功')
  expect(customer!.balance).toBe(before + 15000)
})

test('a clerk writes off a use once, and the next one where that is meant', async () => {
  const { session, lose, drop, has, tap } = await workOn(CardClerk, '店员小陈', (session) => `/pages/card/clerk/clerk?code=${heldCards(session)[0]!.code}`)
  const used = () => usedOf(heldCards(session)[0]!.uses)
  const before = used()
  async function writeOff() {
    await tap('核销卡券')
    await tap('确定')
  }
  lose('card/clerk')
  await writeOff()
  await drop()
  await writeOff()
  await has('上次的操作可能已经成功')
  expect(used()).toBe(before + 1)
  await tap('确认')
  await writeOff()
  expect(used()).toBe(before + 2)
})

test('of a periodic purchase that is picked up, one issue is handed over, and not the next one as well', async () => {
  const weekly = (session: Session) => orders(session).find(({ sign }) => sign === 'weekly_buy')!
  const { session, lose, drop, has, tap } = await workOn(HandOver, '掌柜', (session) => {
    weekly(session).send_type = SendBy.pickup
    return `/pages/app_admin/clerk/clerk?id=${weekly(session).id}`
  })
  const left = () => issuesOf(weekly(session)).filter(({ is_send }) => !is_send).length
  const before = left()
  async function handOver() {
    await tap('核销员请选择')
    await tap('店员小陈')
    await tap('确定核销订单')
  }
  lose('app_admin/clerk-order')
  await handOver()
  await drop()
  await handOver()
  await has('订单已经核销')
  expect(left()).toBe(before - 1)
})

test.each([
  ['a parcel', () => 'id=1020&status=1'],
  ['an issue of a periodic purchase', (session: Session) => `id=${orders(session).find(({ sign }) => sign === 'weekly_buy')!.id}&status=1`],
  ['the replacement of an exchange', () => 'id=4&status=2'],
])('whoever comes back to the form of %s whose answer was lost reads that it has left', async (_, query) => {
  const { lose, drop, has, tap, fill } = await workOn(Send, '掌柜', (session) => `/pages/app_admin/send/send?${query(session)}`)
  await tap('无需物流')
  await fill('请输入物流内容', '店里的小车送')
  lose('app_admin/send')
  await tap('确认发货')
  await drop()
  await has('商品已经发出')
})

test('a new category is made once, also where its name was put right after the page had dropped', async () => {
  const { session, lose, drop, has, tap, fill } = await workOn(CatEdit, '掌柜', () => '/pages/goods-edit/cat-edit/cat-edit')
  const made = () => treeOf(0, session).map(({ name }) => name).slice(before)
  const before = treeOf(0, session).length
  await has('分类名称')
  await fill('请输入分类名称', '园艺绿直')
  lose('app_admin/cat-edit')
  await tap('保存')
  await drop()
  await has('分类名称')
  await fill('请输入分类名称', '园艺绿植')
  await tap('保存')
  await expect.poll(made).toEqual(['园艺绿植'])
})

test.each([
  ['a parcel', 1020, (order: BookedOrder) => sendParcel(order, order.detail, { send_type: ParcelBy.other })],
  ['an issue', 1011, (order: BookedOrder) => sendIssue(order, { send_type: ParcelBy.other }, 2)],
])('whoever opens the form of %s that a colleague has just sent reads so', async (_, id, ship) => {
  const { has } = await workOn(Send, '掌柜', (session) => {
    ship(orders(session).find((order) => order.id === id)!)
    return `/pages/app_admin/send/send?id=${id}&status=1&week_number=2`
  })
  await has('商品已经发出')
})

test('all goods go into the parcel where the phone had dropped the form before they came', async () => {
  const { drop, has, tap } = await workOn(Send, '掌柜', () => '/pages/app_admin/send/send?id=1020')
  await drop()
  await tap('确认发货')
  await has('请选择快递公司')
})
