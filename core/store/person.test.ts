// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { $tips, dialogs } from '@/core/base/dialogs'
import { $storage, MERCHANT, TOKEN } from '@/core/base/storage'
import { pageKey } from '@/core/screens/page'
import { learnPages, openPage, pages, replacePage, topPage, type OpenPage } from '@/core/screens/stack'
import { useDraft } from '@/core/use/draft'
import { forgetInviter, inviterIn } from './inviter'
import { DRAFTS, GIFT_PACK, GUESTS, meetMerchant, OPENED_WITH } from './person'
import { useUser } from './user'
import { useUserCenter } from './user-center'
import './session'

const answers: Record<string, () => unknown> = {}
const at = (route: string, answer: () => unknown) => void (answers[route] = answer)

beforeEach(async () => {
  await learnPages()
  vi.stubGlobal('fetch', async (address: string) => {
    const data = await answers[/r=([^&]+)/.exec(address)![1]!]!()
    return new Response(JSON.stringify({ code: 0, data }))
  })
})

const signIn = async (id: number) => {
  at('user/user_info', () => ({ options: { user_id: id }, cart_nums: 0 }))
  await useUser().enter(`token-${id}`)
}

test('an answer that comes after its asker has left shows to nobody', async () => {
  let come = (_: unknown) => {}
  at('user/center', () => new Promise((resolve) => (come = resolve)))
  await signIn(1)
  const late = useUserCenter().loadData()
  useUser().leave()
  come({ title: '我的', data: [{ id: 'menu', data: {} }] })
  await late
  expect(useUserCenter().userCenter).toEqual({})
})

test('a form that a guest has filled in goes with them when they sign in, and not to the next person', async () => {
  const form = '/pages/share/add/add'
  const keptBy = (id: number) => sessionStorage.getItem(`${DRAFTS}${id}_${form}`)
  sessionStorage.setItem(`${GUESTS}_${form}`, '{}')
  await signIn(1)
  expect([keptBy(1), sessionStorage.getItem(`${GUESTS}_${form}`)]).toEqual(['{}', null])
  useUser().leave()
  await signIn(2)
  expect(keptBy(2)).toBeNull()
  useUser().leave()
})

test('a number that was typed to register goes with its owner, and so does whoever had invited them', async () => {
  sessionStorage.setItem(`${GUESTS}_sms`, '{}')
  await signIn(1)
  const user = useUser()
  user.sign.mobile = '13900000000'
  user.setTempParentId(7)
  $storage.setStorageSync(GIFT_PACK, { wish: { bless_word: '生日快乐' } })
  sessionStorage.setItem(`${OPENED_WITH}1`, '{}')
  user.leave()
  expect([user.sign.mobile, user.tempParentId, $storage.getStorageSync(GIFT_PACK), sessionStorage.length]).toEqual(['', 0, '', 0])
  // The page with that friend's link may still lie below, or be loaded anew. A new link of theirs counts.
  expect([true, false].map((isOld) => inviterIn({ user_id: 7 }, isOld))).toEqual([0, '7'])
})

test.each([
  ['7', '7'],
  ['7\u2003', '7'],
  ['12345678901234567890', '12345678901234567890'],
  ['7\u200b', 0],
  ['1e1', 0],
  ['000', 0],
  [null, 0],
])('a link with the inviter %j lets calls through, and invites in the name of %j', (written, inviter) => {
  $storage.setStorageSync('tempParentId', written)
  const ids = [inviterIn({ user_id: written! }, false), inviterIn({ user_id: 1 }, true)]
  expect(ids).toEqual([inviter, inviter])
})

test('a tab that was put away, or where nobody had signed in, forgets whoever has left in another one', async () => {
  useUser().setTempParentId(7)
  sessionStorage.setItem(`${DRAFTS}mine_/plugins/mch/mch/add-goods/add-goods`, '{}')
  forgetInviter()
  openPage('/pages/cats/cats')
  await nextTick()
  expect([useUser().tempParentId, sessionStorage.length]).toEqual([0, 0])
})

const comeBack = () => void document.dispatchEvent(new Event('visibilitychange'))

/** Draws a page as a form that is half filled in, as long as it is open. */
function fillIn(page: OpenPage) {
  const Form = { setup: () => (useDraft(() => ({ name: '新茶' })), () => h('i')) }
  createApp(() => (pages.includes(page) ? h(Form) : h('b'))).provide(pageKey, page).mount(document.createElement('div'))
  dispatchEvent(new Event('pagehide'))
}

test.each<[string, number | '', () => unknown]>([
  ['followed by somebody else', 2, () => useUser().loadInfo()],
  ['signed out', '', comeBack],
  ['signed out while a merchant worked above it', '', async () => {
    openPage('/plugins/mch/mch/order/order')
    openPage('/preview-image')
    await nextTick()
    comeBack()
    expect(pages.slice(-2).map(({ route }) => route)).toEqual(['/plugins/mch/mch/order/order', '/preview-image'])
    pages.splice(-2)
    await nextTick()
  }],
])('a page whose owner was %s in another tab starts anew', async (_, next, inTab) => {
  // Some back ends have ids that are too long for a number.
  await signIn('1767153600000000001' as never)
  replacePage('/pages/order/index/index')
  const page = topPage.value
  await useUser().refresh()
  comeBack()
  expect(topPage.value).toBe(page)

  $storage.setStorageSync(TOKEN, next && `token-${next}`)
  $storage.setStorageSync('PERSON', next)
  at('user/user_info', () => ({ options: { user_id: next }, cart_nums: 0 }))
  await inTab()
  // A friend's link in its address invites nobody anew.
  expect(topPage.value).toMatchObject({ route: '/pages/order/index/index', isReopened: true })
  expect(topPage.value).not.toBe(page)
})

test('what somebody has filled in where a guest had opened the page closes, too, once they were followed by another', async () => {
  const comeAs = (id: number | '') => {
    $storage.setStorageSync(TOKEN, id && `token-${id}`)
    $storage.setStorageSync('PERSON', id)
    // The mall has been called, and hasn't said yet whose the token is.
    useUser().loadAccessTokenFormCache()
    comeBack()
  }
  comeAs('')
  replacePage('/pages/order/index/index')
  const page = topPage.value
  comeAs(1)
  expect(topPage.value).toBe(page)
  comeAs(2)
  expect(topPage.value).not.toBe(page)
  expect(dialogs.toast?.title).toContain('登录账号已在其他页面变更')

  // Inside WeChat its own account may follow another one, though nobody has changed anything.
  $tips.hideToast()
  await signIn(3)
  expect(dialogs.toast).toBeNull()

  // Whose the next token is, no call has told yet.
  const theirs = topPage.value
  $storage.removeStorageSync('PERSON')
  $storage.setStorageSync(TOKEN, 'token-4')
  comeBack()
  expect(topPage.value).not.toBe(theirs)
})

test.each<[string, () => unknown]>([
  ['another has signed in', () => $storage.setStorageSync('MERCHANT_NAME', 'theirs')],
  ['the shopper has handed the phone over', () => $storage.removeStorageSync(TOKEN)],
])("a merchant's form closes where %s in another tab", async (_, change) => {
  meetMerchant('mine')
  replacePage('/plugins/mch/mch/config/config')
  const form = topPage.value
  fillIn(form!)
  $storage.setStorageSync('MCH2019', { token: 'signed in again' })
  comeBack()
  expect(topPage.value).toBe(form)

  // What is being typed lies over the page's way back.
  form!.layers.push(() => {})
  $storage.setStorageSync(TOKEN, 'token-1')
  $storage.removeStorageSync('MERCHANT_NAME')
  comeBack()
  expect(topPage.value).toBe(form)

  change()
  comeBack()
  expect(topPage.value!.route).toBe('/plugins/mch/mch/myshop/myshop')
  await nextTick()
  expect(sessionStorage.length).toBe(0)
  expect(meetMerchant('mine')).toBe(false)
})

test.each<[string, boolean, () => unknown]>([
  ['signed out', false, () => useUser().leave()],
  ['was signed in for too long', true, () => useUser().logout()],
  ['made way for somebody else', true, () => signIn(2)],
])('what a merchant has on the phone when its shopper %s', async (_, stays, act) => {
  await signIn(1)
  $storage.setStorageSync(MERCHANT, { token: 'shop' })
  meetMerchant('mine')
  replacePage('/plugins/mch/mch/goods/goods')
  fillIn(topPage.value!)
  openPage('/pages/registered/setting')

  await act()
  await nextTick()
  const left = [$storage.getStorageSync(MERCHANT), $storage.getStorageSync('MERCHANT_NAME'), sessionStorage.length]
  expect(left).toEqual(stays ? [{ token: 'shop' }, 'mine', 1] : ['', '', 0])
  expect(meetMerchant('mine')).toBe(stays)
})
