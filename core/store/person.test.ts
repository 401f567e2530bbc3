import { beforeEach, expect, test, vi } from 'vitest'
import { $storage, TOKEN } from '@/core/base/storage'
import { learnPages, replacePage, topPage } from '@/core/screens/stack'
import { useUser } from './user'
import { useUserCenter } from './user-center'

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

test.each([
  ['followed by somebody else', 2, () => useUser().loadInfo()],
  ['signed out', '', () => document.dispatchEvent(new Event('visibilitychange'))],
])('a page whose owner was %s in another tab starts anew', async (_, next, comeBack) => {
  await signIn(1)
  replacePage('/pages/order/index/index')
  const page = topPage.value
  await useUser().refresh()
  document.dispatchEvent(new Event('visibilitychange'))
  expect(topPage.value).toBe(page)

  $storage.setStorageSync(TOKEN, next && `token-${next}`)
  $storage.setStorageSync('PERSON', next)
  at('user/user_info', () => ({ options: { user_id: next }, cart_nums: 0 }))
  await comeBack()
  expect(topPage.value).toMatchObject({ route: '/pages/order/index/index' })
  expect(topPage.value).not.toBe(page)
})
