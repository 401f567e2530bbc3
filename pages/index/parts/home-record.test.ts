import { expect, test } from 'vitest'
import { blocksOf } from '@/core/backend/first-calls'
import type { DiyBlock, HomeRecord } from '@/core/records/diy'
import { asKept, barOf, codeTarget, hasGround, isFresh, linkOf, readStored } from './home-record'

const home = (more: { time?: string; blocks?: DiyBlock[][]; link?: string } = {}): HomeRecord => ({
  type: 'diy',
  time: more.time ?? '2026-03-01 12:00:00',
  home_pages: {
    id: 5,
    title: '',
    link: more.link ? { new_link_url: more.link } : '',
    navs: (more.blocks ?? []).map((data) => ({ template: { data } })),
  },
})

test.each([
  ['12:09:59', true],
  ['12:10:00', false],
  ['11:55:00', true],
  ['11:49:00', false],
])('at %s a page made at noon is fresh: %s', (clock, fresh) => {
  expect(isFresh(home(), new Date(`2026/03/01 ${clock}`).getTime())).toBe(fresh)
})

test('an unreadable time is old', () => {
  expect(isFresh(home({ time: 'yesterday' }))).toBe(false)
  expect(isFresh(undefined)).toBe(false)
})

test('in a stored home page sales have as much less time left as it is old', () => {
  const left = (seconds: (number | string)[]) => seconds.map((end_prepayment_time) => ({ end_prepayment_time }))
  const stored = { ...home({ blocks: [[{ id: 'goods', data: { list: left([3600, '600', 60, 20, 0, -5]) } }]] }), cameAt: 1_000_000 }
  const { data } = blocksOf(readStored(stored, 1_060_000)!)[0]!
  expect(data.list).toEqual(left([3540, 540, 0, 0, 0, -5]))
})

test('a stored home page is fresh until the first of its sales ends', () => {
  const noon = new Date('2026/03/01 12:00:00').getTime()
  const isFreshAfter = (seconds: number, end_prepayment_time: number) => {
    const record = home({ blocks: [[{ id: 'goods', data: { list: [{ end_prepayment_time }, { end_prepayment_time: 0 }] } }]] })
    return isFresh(readStored(JSON.parse(JSON.stringify(asKept(record, noon)))), noon + seconds * 1000)
  }
  expect([isFreshAfter(59, 60), isFreshAfter(60, 60), isFreshAfter(60, 0)]).toEqual([true, false, true])
})

test('the last bar of all tabs counts, and any background', () => {
  const bar = (color: string) => ({ id: 'app-nav-bar', data: { color } })
  const record = home({ blocks: [[bar('red')], [{ id: 'background', data: {} }, bar('blue')]] })
  expect(barOf(record)).toEqual({ color: 'blue' })
  expect(hasGround(record)).toBe(true)
  expect(barOf(home())).toBeUndefined()
  expect(hasGround({ type: 'mall', time: '' })).toBe(false)
})

test.each([
  ['/pages/cats/cats', 0, '/pages/cats/cats'],
  ['/pages/index/index', 0, undefined],
  ['/', 0, undefined],
  ['/pages/index/index?page_id=5', 5, undefined],
  ['/pages/index/index?page_id=5', 0, '/pages/index/index?page_id=5'],
])('a link to %s on page %d leads to %s', (link, pageId, target) => expect(linkOf(home({ link }), pageId)).toBe(target))

test.each([
  [{ path: 'pages/goods/goods', data: { id: 3, user_id: 9 } }, { route: '/pages/goods/goods', query: { id: 3, user_id: 9 } }],
  [{ path: 'pages/index/index' }, undefined],
  [{ path: 'pages/index/index', data: { page_id: 5 } }, undefined],
  [{ path: 'pages/index/index', data: { page_id: 6 } }, { route: '/pages/index/index', query: { page_id: 6 } }],
])('a code for %j opens %j', (detail, target) => expect(codeTarget(detail, 5)).toEqual(target))
