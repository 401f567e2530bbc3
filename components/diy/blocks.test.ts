import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import type { DiyBlock } from '@/core/records/diy'
import AppDiyBlocks from './app-diy-blocks.vue'
import { homeBlocks } from './blocks'
import { late, ready } from './kinds'

const Word = defineComponent({
  props: { word: { type: String, default: '空' } },
  render() {
    return h('b', this.word.trim())
  },
})
const kinds = {
  word: ready(Word, (data: object) => (Object.keys(data).length ? { ...data } : undefined)),
  late: late(async () => ({ default: Word }), (data) => data as Record<string, unknown>),
}
async function draws(blocks: DiyBlock[], words: string[]) {
  const page = mount(AppDiyBlocks, { props: { blocks, kinds } })
  await vi.waitFor(() => expect(page.findAll('div').map((box) => box.element.innerHTML)).toEqual(words))
}
const word = (data: unknown) => ({ id: 'word', data })

test('blocks of unknown kinds, and those with nothing to show, leave no gap', () =>
  draws([word({ word: '甲' }), { id: 'other', data: {} }, { id: 'toString', data: {} }, word({}), word(null), word({ word: '乙' })], ['<b>甲</b>', '<b>乙</b>']))

test('an empty field takes its default, and a broken block no other with it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await draws([word({ word: 5 }), word({ word: null, more: 1 }), word({ word: '乙' })], ['<!---->', '<b>空</b>', '<b>乙</b>'])
})

test('a field that a component does not know becomes no attribute, which could hold a script', () =>
  draws(['word', 'late'].map((id) => ({ id, data: { word: id, innerHTML: '<img>', onclick: 'alert()' } })), ['<b>word</b>', '<b>late</b>']))

test.each([[1, true], [0, true], ['', true], [undefined, true], ['2', true], [3, false]])('a banner with effect %j shows: %s', (effect, shows) => {
  const data = { banners: [{ picUrl: 'a' }], height: 300, effect }
  expect(Boolean(homeBlocks.banner.props(data, { id: 'banner', data }))).toBe(shows)
})
