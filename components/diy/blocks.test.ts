import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import AppDiyBlocks from './app-diy-blocks.vue'
import { homeBlocks } from './blocks'
import { ready, type BlockKinds } from './kinds'
import { mallModules } from './modules'

test('blocks of unknown kinds, and those with nothing to show, leave no gap', () => {
  const word = ready((props: { word: string }) => h('b', props.word), ({ word }: { word?: string }) => (word ? { word } : undefined))
  const blocks = [{ id: 'word', data: { word: '甲' } }, { id: 'other', data: {} }, { id: 'word', data: {} }, { id: 'word', data: { word: '乙' } }]
  const page = mount(AppDiyBlocks, { props: { blocks, kinds: { word } } })
  expect(page.findAll('div').map((box) => box.text())).toEqual(['甲', '乙'])
})

test('a block that cannot be drawn takes no other with it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const list = ready(({ words = [] }: { words?: string[] }) => h('b', words.map((word) => word.trim())), (data: { words?: string[] }) => data)
  const blocks = [{ words: ['甲'] }, { words: [null] }, null, { words: null }, { words: ['乙'] }].map((data) => ({ id: 'list', data }))
  const page = mount(AppDiyBlocks, { props: { blocks, kinds: { list } } })
  await vi.waitFor(() => expect(page.text()).toBe('甲乙'))
})

test('no configured field becomes an attribute, which could hold a script', async () => {
  const kinds = [homeBlocks, mallModules].flatMap((list: BlockKinds) => Object.entries(list))
  await Promise.all(kinds.map(([, kind]) => kind.prepare?.()))
  const data = { innerHTML: '<img onerror>', banners: [{}], coupons: [{}], block: {}, fxhb: [{}] }
  const open = kinds.filter(
    ([id, { props, component }]) => 'innerHTML' in (props(data, { id, data }) ?? {}) && (component as { inheritAttrs?: boolean }).inheritAttrs !== false,
  )
  expect(open.map(([id]) => id)).toEqual([])
})

test.each([[1, true], [0, true], ['', true], [undefined, true], ['2', true], [3, false]])('a banner with effect %j shows: %s', (effect, shows) => {
  const data = { banners: [{ picUrl: 'a' }], height: 300, effect }
  expect(Boolean(homeBlocks.banner.props(data, { id: 'banner', data }))).toBe(shows)
})
