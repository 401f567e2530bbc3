import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h } from 'vue'
import AppDiyBlocks from './app-diy-blocks.vue'
import { homeBlocks } from './blocks'
import { ready } from './kinds'

test('blocks of unknown kinds, and those with nothing to show, leave no gap', () => {
  const word = ready((props: { word: string }) => h('b', props.word), ({ word }: { word?: string }) => (word ? { word } : undefined))
  const blocks = [{ id: 'word', data: { word: '甲' } }, { id: 'other', data: {} }, { id: 'word', data: {} }, { id: 'word', data: { word: '乙' } }]
  const page = mount(AppDiyBlocks, { props: { blocks, kinds: { word } } })
  expect(page.findAll('div').map((box) => box.text())).toEqual(['甲', '乙'])
})

test.each([[1, true], [0, true], ['', true], [undefined, true], ['2', true], [3, false]])('a banner with effect %j shows: %s', (effect, shows) => {
  const data = { banners: [{ picUrl: 'a' }], height: 300, effect }
  expect(Boolean(homeBlocks.banner.props(data, { id: 'banner', data }))).toBe(shows)
})
