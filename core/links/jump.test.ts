// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { dialogs } from '@/core/base/dialogs'
import { $storage } from '@/core/base/storage'
import { callPhone } from '@/core/device/call'
import type { JumpLink } from '@/core/records/link'
import { readAddress } from '@/core/screens/address'
import { goBack, openPage, pages, relaunchPage, replacePage, type OpenPage } from '@/core/screens/stack'
import { forgetStores } from '@/core/store/define'
import { openedWith } from '@/core/store/open-with'
import { useUser } from '@/core/store/user'
import { $jump, jumpFromButton } from './jump'
import { linkTo } from './link-to'
import { jumpLink } from './records'
import { answerForForm } from './outside'

vi.mock('@/core/device/call')
vi.mock(import('@/core/screens/stack'), async (original) => ({
  ...(await original()),
  openPage: vi.fn(),
  replacePage: vi.fn(),
  relaunchPage: vi.fn(),
  goBack: vi.fn(),
}))

beforeEach(() => {
  vi.clearAllMocks()
  forgetStores()
})

/** What a link set off, such as "open /pages/cats/cats". */
function done(): string {
  const moves = { open: openPage, replace: replacePage, relaunch: relaunchPage, back: goBack, call: callPhone }
  return Object.entries(moves)
    .flatMap(([name, move]) => vi.mocked<(...args: any[]) => unknown>(move).mock.calls.map(([to]) => (to ? `${name} ${to}` : name)))
    .join()
}

const goods = '/pages/goods/goods'
const params = [{ key: 'id', value: 2 }, { key: 'from', value: 'a&b' }]
const outside = 'https://example.com/?a=1&b=2'

describe('one table, two columns', () => {
  it.each<[link: JumpLink, jump: string, button: string]>([
    [{ open_type: 'navigate', url: `${goods}?id=1`, params }, `open ${goods}?id=1`, `open ${goods}?id=2&from=a%26b`],
    [{ open_type: 'navigate', url: `${goods}?id=1`, params: '""' }, `open ${goods}?id=1`, `open ${goods}?id=1`],
    [{ open_type: 'redirect', url: goods }, `replace ${goods}`, `replace ${goods}`],
    [{ open_type: 'reLaunch', url: goods }, '', `relaunch ${goods}`],
    [{ open_type: 'back' }, '', 'back'],
    [{ open_type: 'app_admin', url: goods }, '', ''],
    [{ open_type: 'tel', params: [{ key: 'tel', value: '110' }], number: '120' }, 'call 110', 'call 110'],
    [{ open_type: 'tel', url: '/x?tel=119', params }, 'call 2', 'call 119'],
    [{ open_type: 'web', url: '/pages/web/web', params: [{ key: 'url', value: outside }] }, 'open /pages/web/web', `open /pages/web/web?url=${encodeURIComponent(outside)}`],
    [{ open_type: 'web', url: '/pages/web/web?url=example.com' }, 'open /pages/web/web?url=example.com', 'open /pages/web/web?url=example.com'],
    [{ open_type: 'map', latitude: null as never, longitude: '' }, '', ''],
    [{ open_type: 'map', latitude: '39.9', longitude: 116.4, address: '店' }, 'open /open-location?latitude=39.9&longitude=116.4&name=%E5%BA%97', 'open /open-location?latitude=39.9&longitude=116.4&name=%E5%BA%97&address=%E5%BA%97'],
    [{ open_type: 'navigate', url: '' }, '', ''],
    [{ open_type: 'redirect' }, '', ''],
    [{ open_type: 'share', url: goods }, '', ''],
    [{ open_type: 'toString', url: goods }, '', ''],
    [{ url: goods }, '', `open ${goods}`],
    [{ open_type: '', url: goods }, '', `open ${goods}`],
  ])('%j', (link, jump, button) => {
    $jump(link)
    expect(done()).toBe(jump)
    vi.clearAllMocks()
    jumpFromButton(link)
    expect(done()).toBe(button)
  })
})

it.each([
  ['/pages/index/index', 'mall'],
  ['/plugins/mch/shop/shop', undefined],
  ['/plugins/mch/cat/cat', undefined],
  ['/pages/goods/list', 'mall'],
  ['/pages/goods/list?mch_id=1', undefined],
  ['/pages/goods/goods-form?goods_id=1', 'mall'],
  ['/pages/goods/goods-form?goods_id=2&mch_list=[{"mch_id":0}]', undefined],
])('outside pages that %s leads to are opened by: %s', (address, by) => {
  answerForForm(1)
  const url = `/pages/web/web?url=${encodeURIComponent(outside)}`
  for (const open_type of ['web', 'redirect']) {
    pages.push(readAddress(address) as OpenPage)
    $jump({ open_type, url })
    pages.pop()
    const opened = { ...readAddress(url) } as OpenPage
    expect([openedWith(opened), openedWith(opened)]).toEqual([by && { by }, undefined])
  }
})

it('opens the back office for its owner only', () => {
  useUser().info = { identity: { is_admin: 1 } } as never
  $jump({ open_type: 'app_admin', url: '/pages/app_admin/index/index' })
  expect(done()).toBe('open /pages/app_admin/index/index')
})

it('clears the storage but keeps the visitor signed in, and what was ordered known; the link button asks first', async () => {
  useUser().accessToken = 'token'
  $storage.setStorageSync('words', ['tea'])
  $storage.setStorageSync('submittedOrders', [{ purchase: 'tea' }])
  jumpFromButton({ open_type: 'clear_cache' })
  dialogs.modals.pop()!.answer({ confirm: false, cancel: true, content: '' })
  await new Promise((resolve) => setTimeout(resolve))
  expect($storage.getStorageSync('words')).toEqual(['tea'])
  $jump({ open_type: 'clear_cache' })
  expect(['words', 'isSign', 'showIndex', '_USER_ACCESS_TOKEN'].map($storage.getStorageSync)).toEqual(['', true, true, 'token'])
  expect($storage.getStorageSync('submittedOrders')).toEqual([{ purchase: 'tea' }])
})

it.each([
  [jumpLink({ openType: 'web', value: '/a', page_url: '/b' }), { open_type: 'web', url: '/a', params: [] }],
  [jumpLink({ open_type: 'navigate', url: '/a', new_link_url: '/b', params }, 'new_link_url'), { open_type: 'navigate', url: '/b', params }],
  [jumpLink({ url: '', link_url: '/c' }, 'new_link_url'), { open_type: undefined, url: '/c', params: [] }],
  [jumpLink(undefined), { url: '', params: [] }],
])('reads every spelling of a link record: %j', (link, expected) => {
  expect(link).toEqual(expected)
})

it('gives pictures beside each other names of their own, also when they lead to the same page', () => {
  const names = [true, 1, 2].map((picture) => linkTo({ url: goods }, picture)['aria-label'])
  expect(new Set(names.filter(Boolean)).size).toBe(3)
})
