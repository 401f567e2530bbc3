// @vitest-environment happy-dom
import { expect, onTestFinished, test, vi } from 'vitest'
import { watch } from 'vue'
import { readPurchase } from '@/components/buying/hand-off'
import { findOrder, forgetPaid, forgetSubmitted } from '@/components/buying/submitted'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { dialogs } from '@/core/base/dialogs'
import { siteInfo } from '@/core/base/site'
import { CANCELLED, payments } from '@/core/paying/payment'
import { SendBy } from '@/core/records/order'
import { layOver, openPage, pages, topPage, type OpenPage } from '@/core/screens/stack'
import { $user } from '@/core/store/sign-in'
import { people, signIn } from '@/demo/account/users'
import { cancelOrder, orders } from '@/demo/orders/orders'
import { demoMall, dropPage, inPage } from '@/tests/in-page'
import { useCheckout } from './use-checkout'

const orange = { id: 101, attrs: [], num: 1, cat_id: 0, goods_attr_id: 101000 }
const purchase = readPurchase({ mch_list: JSON.stringify([{ mch_id: 0, goods_list: [orange] }]) })

async function enter() {
  const mall = demoMall()
  const before = orders(mall.session).length
  const checkout = inPage(() => useCheckout(purchase, 'plain'))
  await expect.poll(() => checkout.preview.data?.total_price).toBe('47.90')
  return { ...mall, checkout, placed: () => orders(mall.session).length - before }
}

/** Sends an order that gets no answer, and looks for it in the order list. */
async function sendInVain(checkout: ReturnType<typeof useCheckout>) {
  await checkout.submit()
  await forgetSubmitted()
  await checkout.ordering.recall()
}

/** Orders the same in another tab, where it then waits to be paid. */
async function buyElsewhere() {
  const other = inPage(() => useCheckout(purchase, 'plain'))
  await expect.poll(() => other.preview.data).toBeDefined()
  void other.submit()
  await expect.poll(() => payments.has(topPage.value!)).toBe(true)
}

/** Lets the back end answer with less, wherever a reply has this field. */
function shorten(field: string, less: (data: Record<string, any>) => unknown) {
  const { fetch: whole } = globalThis
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => {
    const reply = await (await whole(...call)).json()
    if (reply.data?.[field]) less(reply.data)
    return Response.json(reply)
  })
}

test.each([
  ['the buyer\'s own', undefined, '13800000001'],
  ['the one that was told before', { mobile: '13911111111', remark: '晚点来' }, '13911111111'],
])('neighbours\' goods are handed over by a number that no link can name: %s', async (_, told, mobile) => {
  demoMall()
  const shop = { mch_id: 0, goods_list: [orange], activity_id: 1, middleman_id: 7, mobile: '13912345678', remark: '放门口' }
  const { form, preview } = inPage(() => {
    pages.unshift({ lent: { told } } as never)
    return useCheckout(readPurchase({ mch_list: JSON.stringify([shop]) }), 'community')
  })
  await expect.poll(() => preview.data).toBeDefined()
  expect(form).toMatchObject({ mobile, list: [{ mobile, remark: told?.remark ?? '' }] })
  form.mobile = '13922222222'
  expect(form.list[0]!.mobile).toBe('13922222222')
})

test('a chosen coupon stands where the back end does not repeat it', async () => {
  const { checkout } = await enter()
  shorten('mch_list', ({ mch_list: [shop] }) => delete shop.user_coupon_id)
  const [shop] = checkout.form.list
  shop!.user_coupon_id = 9001
  await checkout.preview.run()
  expect(shop!.user_coupon_id).toBe(9001)
})

test('an order is not placed for goods that do not go to the address, where they alone say so', async () => {
  const { checkout } = await enter()
  shorten('mch_list', ({ mch_list: [shop] }) => (shop.goods_list[0].address_disabled = true))
  await checkout.preview.run()
  void checkout.submit()
  expect(checkout.tells).toBe(true)
})

test.each([[undefined], [null], [[]]])('goods that must be picked up are, where nobody names the way, and the store is told as %j', async (store) => {
  const { checkout } = await enter()
  shorten('mch_list', (data) => {
    delete data.send_type
    data.send_list = [{ send_type: SendBy.pickup, name: '上门自提' }]
    data.mch_list[0].store = store
  })
  await checkout.preview.run()
  await expect.poll(() => checkout.preview.data!.total_price).toBe('39.90')
  const [first] = checkout.preview.data!.mch_list[0]!.store_list
  expect(checkout.form).toMatchObject({ send_type: SendBy.pickup, list: [{ store_id: first!.id }] })
})

test('an order whose answer was lost is looked for, on a page that is loaded anew as well, and not placed again', async () => {
  const { lose, checkout, placed } = await enter()
  lose('order/submit')
  await checkout.submit()
  expect(checkout.ordering.progress).toBe('lost')
  const again = inPage(() => useCheckout(purchase, 'plain'))
  await expect.poll(() => again.ordering.progress).toBe('lost')
  await again.submit()
  expect([placed(), topPage.value!.route]).toEqual([1, '/pages/order/index/index'])
})

test('an order whose answer is still on its way is known to another page', async () => {
  const { checkout, placed } = await enter()
  const { fetch: whole } = globalThis
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => {
    const reply = await whole(...call)
    return String(call[0]).includes('order/submit') ? new Promise(() => {}) : reply
  })
  void checkout.submit()
  await expect.poll(placed).toBe(1)
  const other = inPage(() => useCheckout(purchase, 'plain'))
  await expect.poll(() => other.ordering.progress).toBe('lost')
})

test('what was chosen is there again where the phone has dropped the checkout; one that is opened by a tap begins afresh', async () => {
  const { checkout } = await enter()
  const { form } = checkout
  Object.assign(form, { address_id: 3, name: '小满', use_integral: 1 })
  Object.assign(form.list[0]!, { remark: '放门口', user_coupon_id: 9001 })
  dispatchEvent(new Event('pagehide'))
  const open = async (isReopened: boolean, answer?: OpenPage['answer']) => {
    const { form, preview } = inPage(() => {
      topPage.value!.answer = answer
      return useCheckout(purchase, 'plain')
    }, undefined, isReopened)
    await expect.poll(() => preview.data).toBeDefined()
    return [form.address_id, form.name, form.use_integral, form.list[0]!.remark]
  }
  expect(await open(true)).toEqual([3, '小满', 1, '放门口'])
  // An address was tapped on the page above, which the phone had dropped as well.
  expect(await open(true, { from: '/pages/order-submit/address-pick', result: { id: 2 } })).toEqual([2, '小满', 1, '放门口'])
  expect(await open(false)).toEqual([1, '林小满', 0, ''])
})

test('who has gone on when the order is placed is told where it waits, and not asked to pay on another page', async () => {
  const { checkout, placed } = await enter()
  const submitting = checkout.submit()
  openPage('/pages/cart/cart')
  await submitting
  expect([placed(), payments.size, checkout.ordering.progress]).toEqual([1, 0, 'placed'])
  expect(dialogs.toast?.title).toContain('订单已保留')
})

test('nothing was ordered by somebody whose sign-in had run out; once signed in again, they order once', async () => {
  const { session, buyer, checkout, placed } = await enter()
  people(session).tokens.clear()
  await checkout.submit()
  expect([placed(), checkout.ordering.progress]).toEqual([0, 'open'])
  $user.loginByToken(signIn(session, buyer))
  // Taps do nothing while the sums are being worked out anew.
  const tap = () => {
    if (checkout.ordering.progress === 'open') void checkout.submit()
    return checkout.ordering.progress
  }
  await expect.poll(tap).toBe('placed')
  expect(placed()).toBe(1)
})

test.each([
  ['the mall is closed', 'mobile', { code: -2, data: { text: '系统维护中' } }, ''],
  ['the account is to be followed first', 'wechat', { code: 2 }, ''],
  ['that is asked outside WeChat, which has no screen for it', 'mobile', { code: 2, msg: '请先关注公众号' }, '请先关注公众号'],
])('nothing was ordered where %s', async (_, platform, reply, refusal) => {
  siteInfo.platform = platform
  const { checkout } = await enter()
  // Where something has lain over the page, the browser takes its time to leave it for the notice.
  if (reply.code === -2) layOver(topPage.value!, () => {})()
  vi.stubGlobal('fetch', async () => Response.json(reply))
  await checkout.submit()
  expect([checkout.ordering.progress, checkout.refusal]).toEqual(['open', refusal])
  expect(await findOrder(JSON.stringify(purchase))).toBeUndefined()
})

/** Too many order at once. The mall may say so in words of its own. */
function turnAway(arrives: boolean, words?: string) {
  const { fetch: whole } = globalThis
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => {
    const isOrder = String(call[0]).includes('order/submit')
    const reply = isOrder && !arrives ? undefined : await whole(...call)
    if (!isOrder) return reply!
    return words ? Response.json({ code: 1, msg: words }) : new Response('<h1>busy</h1>', { status: 429 })
  })
  return () => vi.stubGlobal('fetch', whole)
}

test.each([
  ['by the next tap; an order that exists after all is found', false],
  ['so, too, where an answer was lost before and the order list was looked into', true],
  ['so then also where the mall has said it in words of its own', true, '活动太火爆了，请稍后再试'],
])('who was turned away because too many ordered at once orders %s', async (_, hasLost, words?: string) => {
  const { checkout, placed, lose } = await enter()
  if (hasLost) {
    lose('order/submit')
    await sendInVain(checkout)
  }
  const calm = turnAway(!hasLost, words)
  await checkout.submit()
  expect(checkout.ordering.progress).toBe('open')
  calm()
  void checkout.submit()
  await expect.poll(() => checkout.ordering.progress).toBe('placed')
  expect(placed()).toBe(1)
})

test('an order whose answer was lost is not made again unasked, however often a busy mall refuses', async () => {
  const { checkout, placed, lose } = await enter()
  lose('order/submit')
  await sendInVain(checkout)
  const calm = turnAway(false, '活动太火爆了，请稍后再试')
  await checkout.submit()
  await checkout.submit()
  calm()
  for (const confirm of [false, true]) {
    void checkout.submit()
    await expect.poll(() => dialogs.modals.length).toBe(1)
    expect(placed()).toBe(1)
    dialogs.modals.shift()!.answer({ confirm, cancel: false, content: '' })
    await expect.poll(placed).toBe(confirm ? 2 : 1)
  }
})

test('who was turned away and has ordered the same on another page meanwhile is told so by the next tap', async () => {
  const { checkout, placed } = await enter()
  const calm = turnAway(false)
  await checkout.submit()
  calm()
  await buyElsewhere()
  await checkout.submit()
  expect([placed(), checkout.ordering.progress]).toEqual([1, 'placed'])
})

/** Buys what lies in the mall's cart, or in a neighbour's. */
async function enterFromCart(sign: 'plain' | 'community') {
  const mall = demoMall()
  const of = { activity_id: 1, middleman_id: 7 }
  const added = { goods_id: 101, attr: 101000, num: 1 }
  await fetchData({ url: $api.cart.add, method: 'post', data: added })
  await fetchData({ url: $api.community.cart_add, method: 'post', data: { ...of, ...added } })
  // Each cart counts its lines by itself.
  const shop = { mch_id: 0, goods_list: [{ ...orange, cart_id: 1 }], ...(sign === 'community' && of) }
  const checkout = inPage(() => useCheckout(readPurchase({ mch_list: JSON.stringify([shop]) }), sign))
  await expect.poll(() => checkout.preview.data).toBeDefined()
  return { ...mall, checkout }
}

test('an order that was cancelled after another page had placed it is never said to wait', async () => {
  const { session } = await enter()
  await buyElsewhere()
  cancelOrder(orders(session)[0]!, session)
  const said: string[] = []
  const { preview } = inPage(() => {
    const checkout = useCheckout(purchase, 'plain')
    watch(() => checkout.ordering.progress, (progress) => said.push(progress))
    return checkout
  })
  await expect.poll(() => preview.data).toBeDefined()
  expect([dialogs.toast?.title, said]).toEqual([CANCELLED, []])
})

test.each([['plain'], ['community']] as const)('what an order that was cancelled has taken out of the cart can be bought again: %s', async (sign) => {
  const { lose, session, checkout } = await enterFromCart(sign)
  lose(sign === 'plain' ? 'order/submit' : 'community/order-submit')
  await sendInVain(checkout)
  cancelOrder(orders(session)[0]!, session)
  // The line may be cut just when the cart is asked.
  lose('cart/list')
  const tap = () => (void checkout.submit(), payments.has(topPage.value!))
  await expect.poll(tap).toBe(true)
})

test.each([['plain'], ['community']] as const)('what a busy mall refuses is bought from the cart all the same: %s', async (sign) => {
  const { checkout } = await enterFromCart(sign)
  const { fetch: whole } = globalThis
  const answer = (routes: RegExp, reply: () => Promise<Response>) =>
    vi.stubGlobal('fetch', (...call: Parameters<typeof fetch>) => (routes.test(String(call[0])) ? reply() : whole(...call)))
  answer(/order[/-]submit/, async () => Promise.reject(new TypeError('lost')))
  await sendInVain(checkout)
  answer(/order[/-](submit|preview)/, async () => Response.json({ code: 1, msg: '活动太火爆了，请稍后再试' }))
  await checkout.submit()
  expect(checkout.form.list[0]!.goods_list[0]!.cart_id).toBe(1)
})

test('whoever deletes the chosen address is told to whom the order goes now', async () => {
  const { checkout } = await enter()
  checkout.form.address_id = 3
  await checkout.preview.run()
  expect([checkout.preview.data!.address!.name, dialogs.modals.length]).toEqual(['林建国', 0])
  await fetchData({ url: $api.address.destroy, method: 'post', data: { id: 3 } })
  await checkout.preview.run()
  expect(dialogs.modals[0]?.content).toContain('现在寄给林小满')
  // Nobody has read it yet when the phone drops the page.
  dropPage()
  inPage(() => useCheckout(purchase, 'plain'), undefined, true)
  await expect.poll(() => dialogs.modals[0]?.content).toContain('现在寄给林小满')
})

test('an order whose payment has one name in place of two is to be paid all the same', async () => {
  const { checkout, placed } = await enter()
  shorten('pay_id', (data) => delete data.pay_id)
  void checkout.submit()
  await expect.poll(() => payments.has(topPage.value!)).toBe(true)
  expect([placed(), checkout.ordering.progress]).toEqual([1, 'placed'])
})

/** The first order is paid on another phone. */
async function payFirst() {
  const { trade_no } = await fetchData({ url: $api.payment.open, method: 'post', data: { id: 1 } })
  await fetchData({ url: $api.payment.pay, method: 'post', data: { id: 1, trade_no, pay_type: 'huodao' } })
}

/** The order is placed and paid, and nobody hears of it here. */
async function payElsewhere({ submit }: ReturnType<typeof useCheckout>) {
  void submit()
  await expect.poll(() => payments.has(topPage.value!)).toBe(true)
  await payFirst()
}

test.each([
  ['comes back to the page', true, undefined, 1],
  ['opens it anew and means another', false, true, 2],
  ['opens it anew by mistake', false, false, 1],
])('an order that was paid while the page was gone is told to whoever %s', async (_, isReopened, wantsMore, most) => {
  const { checkout, placed } = await enter()
  await payElsewhere(checkout)
  const open = (isReopened: boolean) => inPage(() => useCheckout(purchase, 'plain'), undefined, isReopened)
  // The phone may also drop a page on which nothing was bought yet.
  if (!isReopened) open(false)
  const again = open(true)
  if (wantsMore !== undefined) {
    await expect.poll(() => again.preview.data).toBeDefined()
    void again.submit()
    await expect.poll(() => dialogs.modals.at(-1)?.content).toContain('已经付款')
    dialogs.modals.pop()!.answer({ confirm: wantsMore, cancel: !wantsMore, content: '' })
  }
  if (!wantsMore) await expect.poll(() => topPage.value!.route).toContain('pay-result')
  await expect.poll(placed).toBe(most)
})

test('what was priced yesterday is priced anew before it is ordered, also where the phone woke without a line', async () => {
  const { checkout, placed } = await enter()
  const { data } = checkout.preview
  const { fetch: line } = globalThis
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 })
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError()))
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.poll(() => checkout.preview.isLoading).toBe(false)
  vi.stubGlobal('fetch', line)
  await checkout.submit()
  vi.useRealTimers()
  expect([placed(), checkout.preview.data !== data, dialogs.toast?.title]).toEqual([0, true, expect.stringContaining('请核对')])
})

test('whoever means another one, which would go to another address by now, reads that before it is placed', async () => {
  const { checkout, placed } = await enter()
  await payElsewhere(checkout)
  const again = inPage(() => useCheckout(purchase, 'plain'))
  await expect.poll(() => again.preview.data).toBeDefined()
  again.form.address_id = 3
  await again.preview.run()
  await fetchData({ url: $api.address.destroy, method: 'post', data: { id: 3 } })
  const buying = again.submit()
  await expect.poll(() => dialogs.modals.at(-1)?.content).toContain('已经付款')
  dialogs.modals.pop()!.answer({ confirm: true, cancel: false, content: '' })
  await buying
  expect([placed(), dialogs.modals.pop()!.content]).toEqual([1, expect.stringContaining('现在寄给林小满')])
  void again.submit()
  await expect.poll(placed).toBe(2)
})

test('what was not ordered yet is not told as ordered where an earlier order of the same waits', async () => {
  const { checkout } = await enter()
  void checkout.submit()
  await expect.poll(() => payments.has(topPage.value!)).toBe(true)
  expect(checkout.ordering.words?.note).toBe('订单已提交，等待付款')
  let ordering!: typeof checkout.ordering
  for (const isReopened of [false, true]) {
    ordering = inPage(() => useCheckout(purchase, 'plain'), undefined, isReopened).ordering
    await expect.poll(() => ordering.words?.note).toBe('同样的商品还有一笔订单等待付款')
  }
  // Once it is paid, the same can be bought here, and who buys is asked whether they mean another one.
  await payFirst()
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.poll(() => ordering.progress).toBe('open')
  forgetPaid(1)
  // The phone's "back" may close the question, and the next tap asks again.
  for (let tap = 0; tap < 2; tap++) {
    const buying = ordering.run()
    await expect.poll(() => dialogs.modals.at(-1)?.content).toContain('已经付款')
    dialogs.modals.pop()!.answer({ confirm: false, cancel: false, content: '' })
    await buying
  }
})

test('what waits to be paid since it was bought in another tab is told of also where the phone has dropped a page that a busy mall had refused', async () => {
  const { checkout, placed, delay } = await enter()
  delay('order/submit')
  await sendInVain(checkout)
  const calm = turnAway(false, '活动太火爆了，请稍后再试')
  await checkout.submit()
  calm()
  const kept = Object.entries({ ...sessionStorage })
  sessionStorage.clear()
  await buyElsewhere()
  for (const [name, value] of kept) sessionStorage.setItem(name, value as string)
  const again = inPage(() => useCheckout(purchase, 'plain'), undefined, true)
  await expect.poll(() => again.ordering.words?.note).toBe('同样的商品还有一笔订单等待付款')
  expect(placed()).toBe(1)
})

/** What happens minutes later belongs to the same day. */
function startAtNoon() {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date().setHours(12) })
  onTestFinished(() => void vi.useRealTimers())
}

test('who has looked for a lost order in the list, and bought the same in another tab since, is told so by the next tap', async () => {
  startAtNoon()
  const { checkout, placed, delay } = await enter()
  delay('order/submit')
  await sendInVain(checkout)
  vi.setSystemTime(Date.now() + 120_000)
  await buyElsewhere()
  void checkout.submit()
  await expect.poll(() => checkout.ordering.words?.note).toBe('同样的商品还有一笔订单等待付款')
  expect(placed()).toBe(1)
})

test.each([
  ['it was their own lost order that the other tab has bought', 0, false],
  ['a busy mall refuses once', 120_000, true],
])('who has said that they mean another one is asked no more, also where %s', async (_, later, isBusy) => {
  startAtNoon()
  const { checkout, placed, delay } = await enter()
  delay('order/submit')
  await sendInVain(checkout)
  const tab = [...pages]
  vi.setSystemTime(Date.now() + later)
  await buyElsewhere()
  await forgetSubmitted({ isWhole: false })
  await payFirst()
  pages.splice(0, pages.length, ...tab)
  const calm = isBusy ? turnAway(false, '活动太火爆了，请稍后再试') : () => {}
  dialogs.modals.splice(0)
  const buying = checkout.submit()
  await expect.poll(() => dialogs.modals.at(-1)?.content).toContain('已经付款')
  dialogs.modals.pop()!.answer({ confirm: true, cancel: false, content: '' })
  if (isBusy) await buying
  calm()
  if (isBusy) void checkout.submit()
  await expect.poll(placed).toBe(2)
})
