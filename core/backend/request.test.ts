// @vitest-environment happy-dom
// @vitest-environment-options { "url": "http://localhost/" }
import { beforeEach, expect, expectTypeOf, test, vi } from 'vitest'
import { dialogs } from '@/core/base/dialogs'
import { $storage, TOKEN } from '@/core/base/storage'
import { learnPages, pages, replacePage, topPage } from '@/core/screens/stack'
import { forgetStores } from '@/core/store/define'
import '@/core/store/session'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { record, route, type Method } from './api/route'
import { sendEarly } from './call'
import { formIds } from './form-ids'
import { upload } from './api/upload'
import { $request, diagnosticText, fetchData, requestHeaders, type Envelope } from './request'

const detail = route<{ id: number }, { name: string }, Method>('goods/detail')
const merchant = route<unknown, unknown, Method>('mch/setting')
const fetch = vi.fn()

const answer = (body: unknown, status = 200) =>
  fetch.mockResolvedValueOnce(new Response(typeof body === 'string' ? body : JSON.stringify(body), { status }))
const sentHeaders = () => fetch.mock.lastCall![1].headers as Record<string, string>

beforeEach(() => {
  forgetStores()
  localStorage.clear()
  dialogs.modals = []
  fetch.mockReset()
  vi.stubGlobal('fetch', fetch)
})

test('a call knows what it takes and what it answers', () => {
  const call = () => $request({ url: detail, data: { id: 1 } })
  expectTypeOf(call).returns.resolves.toEqualTypeOf<Envelope<{ name: string }>>()
  // @ts-expect-error A wrong field is a type error.
  void (() => $request({ url: detail, data: { ids: 1 } }))
})

test('headers tell who asks, and a tap\'s form id travels once', async () => {
  formIds.push('tap-1')
  formIds.push('')
  $user.loginByToken('secret')
  useUser().setTempParentId(15)
  answer({ code: 0, data: { name: 'a' } })
  await $request({ url: detail, data: { id: 5 } })
  expect(fetch.mock.lastCall![0]).toMatch(/&r=goods\/detail&id=5$/)
  expect(sentHeaders()).toMatchObject({ 'X-Form-Id-List': '["tap-1"]', 'X-Access-Token': 'secret', 'X-User-Id': '15' })
  expect(sentHeaders()).not.toHaveProperty('Mch-Access-Token')
  // No cache looks at these headers.
  expect(fetch.mock.lastCall![1].cache).toBe('no-store')

  $storage.setStorageSync('MCH2019', { token: 'shop' })
  answer({ code: 0 })
  await $request({ url: merchant })
  expect(sentHeaders()).toMatchObject({ 'X-Form-Id-List': '[]', 'Mch-Access-Token': 'shop' })
})

test('what was asked for early is taken once, and only in the name in which it was asked', async () => {
  const calls = async (token: string) => {
    for (let tap = 0; tap < 2; tap++) void sendEarly(detail, { id: 5 }, { token: 'mine', inviter: 0 }).catch(() => {})
    if (token) $user.loginByToken(token)
    await $request({ url: detail, data: { id: 5 } })
    await $request({ url: detail, data: { id: 5 } })
    return fetch.mock.calls.length
  }
  fetch.mockImplementation(async () => new Response('{"code":0,"data":{"name":"a"}}'))
  expect(await calls('mine')).toBe(2)
  fetch.mockClear()
  expect(await calls('another')).toBe(3)
  fetch.mockClear().mockRejectedValueOnce(new Error('offline'))
  expect(await calls('mine')).toBe(3)
  fetch.mockClear().mockRejectedValueOnce(new DOMException('nobody has answered in time', 'AbortError'))
  await expect(calls('mine')).rejects.toMatchObject({ msg: 'nobody has answered in time' })
  expect(fetch).toHaveBeenCalledOnce()
})

test('whoever is refused in the owner\'s back office is looked up again', async () => {
  const orders = route('app_admin/order-list')
  const person = (is_admin: number) => ({ code: 0, data: { identity: { is_admin }, options: { user_id: 2 } } })
  $user.loginByToken('owner')
  answer(person(1))
  await useUser().loadInfo()
  answer({ code: 1, msg: '只有商城管理员可以使用后台' })
  answer(person(0))
  await $request({ url: orders })
  await expect.poll(() => useUser().info?.identity?.is_admin).toBe(0)
})

test.each([
  'https://evil.example/?r=goods/detail',
  detail.replace('&r=', '2&r='),
])('%s is outside the mall\'s back end, and gets no request, so no token', async (url) => {
  await expect($request({ url: url as typeof detail })).rejects.toThrow()
  expect(fetch).not.toHaveBeenCalled()
})

test.each([
  ['success', { code: 0, data: { name: 'a' } }, 200],
  ['a refusal is the caller\'s business', { code: 1, msg: '库存不足' }, 200],
  ['also with an HTTP error', { code: 1, msg: '库存不足' }, 500],
  ['JSON without a code', { list: [] }, 200],
  ['the wish to be followed, for which only WeChat has a screen', { code: 2, msg: '请先关注公众号' }, 200],
])('resolves with the envelope: %s', async (_, body, status) => {
  answer(body, status)
  await expect($request({ url: detail })).resolves.toEqual(body)
})

test.each([
  ['a server error', { code: 500, msg: 'oops', error: 'stack' }, 200, 'oops', true],
  ['a server error without a word', '', 500, expect.objectContaining({ code: 400, msg: 'HTTP 500' }), true],
  ['an HTTP error that calls itself a success', { code: 0, data: {} }, 500, expect.objectContaining({ code: 400, msg: 'HTTP 500' }), true],
  ['a crowd that is turned away, whatever the code', { code: 429, msg: 'busy' }, 429, expect.objectContaining({ isTooBusy: true }), true],
  ['an HTTP error without a code', { message: 'no' }, 502, expect.objectContaining({ code: 400 }), true],
  ['no JSON', '<html>', 200, expect.objectContaining({ code: 400 }), true],
  ['an empty body', '', 200, expect.objectContaining({ isEmpty: true, msg: '数据不存在' }), false],
])('rejects: %s', async (_, body, status, reason, dialog) => {
  answer(body, status)
  await expect($request({ url: detail })).rejects.toEqual(reason)
  expect(dialogs.modals).toHaveLength(dialog ? 1 : 0)
})

test('what was sent may well be answered by nothing', async () => {
  answer({ code: 0, data: [] })
  await expect(fetchData({ url: detail, method: 'post' })).resolves.toBeNull()
})

test.each([[{}], [[]], [null], [undefined], [{ detail: null }], [{ detail: null, goods_list: null }]])('an answer that is an empty list may come as %j; no record may', async (data) => {
  answer({ code: 0, data })
  await expect(fetchData({ url: route<unknown, { list: unknown[] }>('cart/list') })).resolves.toMatchObject({ list: [] })
  answer({ code: 0, data })
  await expect($request({ url: record('order/detail') })).rejects.toMatchObject({ code: 200, isGone: true })
})

test.each([
  ['a lost line', () => fetch.mockRejectedValueOnce(new Error('offline'))],
  ['a server error', () => answer({ code: 500, msg: 'oops' })],
])('what is sent and meets %s is toasted: a fresh page would lose what was typed', async (_, fail) => {
  fail()
  await expect($request({ url: detail, method: 'post' })).rejects.toBeDefined()
  expect(dialogs.modals).toEqual([])
  expect(dialogs.toast?.title).toBe('网络不通，请重试')
})

test.each(['post', 'get'] as const)('what a tap asks for by %s and is refused without a word is told of all the same', async (method) => {
  answer({ code: 1, data: null })
  await expect(fetchData({ url: detail, method, inPassing: true } as never)).rejects.toBe('没有成功，请重试')
  expect(dialogs.toast?.title).toBe('没有成功，请重试')
})

test('a code may be written as text; an empty one is no success', async () => {
  answer({ code: '0', data: { name: 'a' } })
  await expect(fetchData({ url: detail })).resolves.toEqual({ name: 'a' })
  answer({ code: '', msg: '没有成功', data: {} })
  await expect(fetchData({ url: detail })).rejects.toBe('没有成功')
})

test.each([
  [{ data: {} }, 'goods/detail answers with code undefined, which is a refusal; 0 means success'],
  [{ code: 200, data: {} }, 'goods/detail answers with code 200, which is a refusal; 0 means success'],
  [{ code: 1, msg: '没有这条路' }, 'goods/detail refuses with code 1: 没有这条路'],
  [{ code: 0, data: null }, 'goods/detail answers without data'],
])('whoever runs the back end reads in the console what was wrong with %j', async (reply, line) => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  answer(reply)
  await fetchData({ url: detail, quiet: true }).catch(() => {})
  expect(warn.mock.calls).toEqual([[line]])
  warn.mockRestore()
})

test('the picture code comes as its address alone, which is no refusal', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  answer({ url: 'code.png' })
  expect(await $request({ url: route('registered/captcha') })).toEqual({ url: 'code.png' })
  expect(warn).not.toHaveBeenCalled()
  warn.mockRestore()
})

test('a list comes without the records that are gone; answers keep their places', async () => {
  answer({ code: 0, data: { list: [null, { id: 1, child: [{ id: 2 }, null] }], sides: [null, 'back.jpg'], tag: null } })
  expect((await $request({ url: detail })).data).toEqual({ list: [{ id: 1, child: [{ id: 2 }] }], sides: [null, 'back.jpg'] })
})

test('the digits of a bank card arrive whole, and no text is torn', async () => {
  const form = JSON.stringify('[{"value":6222021234567890123}]')
  answer(`{"code":0,"data":{"id":1767153600123456,"mobile":6222021234567890123,"form":${form},"value":9988011234567891}}`)
  const digits = { id: 1767153600123456, mobile: '6222021234567890123', value: '9988011234567891' }
  expect((await $request({ url: detail })).data).toEqual({ ...digits, form: JSON.parse(form) })
})

test('a refused token signs out, but a late refusal of an old one does not', async () => {
  $user.loginByToken('old')
  answer({ code: -1, msg: '请先登录' })
  const late = $request({ url: detail })
  $user.loginByToken('new')
  await expect(late).rejects.toBe('请先登录')
  expect($storage.getStorageSync(TOKEN)).toBe('new')

  answer({ code: -1, msg: '请先登录' })
  await expect($request({ url: detail })).rejects.toBe('请先登录')
  expect($user.isLogin()).toBe(false)
  expect(useUser().showLoginModal).toBe(true)
})

test.each<[string, () => void, boolean]>([
  ['a refused merchant has to sign in', () => {}, true],
  ['not when somebody else has signed in meanwhile', () => $storage.setStorageSync('MCH2019', { token: 'new' }), false],
  ['nor on another page', () => replacePage('/pages/cats/cats'), false],
])('%s', async (_, meanwhile, leaves) => {
  await learnPages()
  replacePage('/plugins/mch/mch/order/order')
  $storage.setStorageSync('MCH2019', { token: 'old' })
  answer({ code: -3, msg: '请先登录' })
  const late = $request({ url: merchant })
  meanwhile()
  await expect(late).rejects.toBe('请先登录')
  expect(topPage.value!.route === '/plugins/mch/mch/login/login').toBe(leaves)
})

test('what a refused merchant has typed waits under the sign-in', async () => {
  await learnPages()
  replacePage('/plugins/mch/mch/send/send')
  const form = topPage.value!
  answer({ code: -3, msg: '请先登录' })
  await expect($request({ url: merchant, method: 'post' })).rejects.toBe('请先登录')
  expect(pages.slice(-2)).toEqual([form, expect.objectContaining({ route: '/plugins/mch/mch/login/login' })])
})

test('what is uploaded in a shop\'s back office carries its merchant\'s token', async () => {
  await learnPages()
  $storage.setStorageSync('MCH2019', { token: 'shop' })
  replacePage('/plugins/mch/mch/add-goods/add-goods')
  expect(requestHeaders(upload.file)).toMatchObject({ 'Mch-Access-Token': 'shop' })
  replacePage('/pages/order/appraise/appraise')
  expect(requestHeaders(upload.file)).not.toHaveProperty('Mch-Access-Token')
})

test('the copied diagnosis names no secrets', async () => {
  $user.loginByToken('secret')
  fetch.mockRejectedValueOnce(new Error('offline'))
  const report = await $request({ url: detail, data: { id: 7 } }).catch((reason) => reason)
  expect(diagnosticText(report)).toBe('code: 400, \r\nmsg: offline, \r\ndetail: {"route":"goods/detail"}')
})
