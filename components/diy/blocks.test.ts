// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, h, ref, type Component } from 'vue'
import type { DiyBlock } from '@/core/records/diy'
import AppDiyBlocks from './app-diy-blocks.vue'
import { sharedBlocks } from './blocks'
import { lateBlock, readyBlock } from './kinds'

const Word = defineComponent({
  props: { word: { type: String, default: '空' } },
  render() {
    return h('b', this.word.trim())
  },
})
const kinds = {
  word: readyBlock(Word, (data: object) => (Object.keys(data).length ? { ...data } : undefined)),
  late: lateBlock(async () => ({ default: Word }), (data) => data as Record<string, unknown>),
}
async function draws(blocks: DiyBlock[], words: string[]) {
  const page = mount(AppDiyBlocks, { props: { blocks, kinds } })
  await expect.poll(() => page.findAll('div').map((box) => box.element.innerHTML)).toEqual(words)
}
const word = (data: unknown) => ({ id: 'word', data })

test('blocks of unknown kinds, and those with nothing to show, leave no gap', () =>
  draws([word({ word: '甲' }), { id: 'other', data: {} }, { id: 'toString', data: {} }, word({}), word(null), word({ word: '乙' })], ['<b>甲</b>', '<b>乙</b>']))

test('a missing field takes its default, and a broken block no other with it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await draws([word({ word: 5 }), word({ more: 1 }), word({ word: '乙' })], ['<!---->', '<b>空</b>', '<b>乙</b>'])
})

test('a field that a component does not know becomes no attribute, which could hold a script', () =>
  draws(['word', 'late'].map((id) => ({ id, data: { word: id, innerHTML: '<img>', onclick: 'alert()' } })), ['<b>word</b>', '<b>late</b>']))

test.each([[1, true], [0, true], ['', true], [undefined, true], ['2', true], [3, false]])('a banner with effect %j shows: %s', (effect, shows) => {
  const data = { banners: [{ picUrl: 'a' }], height: 300, effect }
  expect(Boolean(sharedBlocks.banner.props(data, { id: 'banner', data, index: 0 }))).toBe(shows)
})

test('blocks keep what was done in them while others change, a newer page comes, or their code arrives', async () => {
  let drawn = 0
  const Field = {
    props: ['label', 'index'],
    emits: ['answer'],
    setup(props: any, { emit }: any) {
      const taps = ref(0)
      return () => {
        drawn++
        return h('button', { onClick: () => emit('answer', ++taps.value) }, `${props.index} ${props.label} ${taps.value}`)
      }
    },
  } as Component
  const answers: unknown[] = []
  const onAnswer = (taps: number) => answers.push(taps)
  const field = lateBlock(async () => ({ default: Field }), ({ label }, { index }) => ({ label, index, onAnswer }))
  const blocks = ['甲', '乙'].map((label) => ({ id: 'field', data: { label, more: null } }))
  const page = mount(AppDiyBlocks, { props: { blocks: [{ id: 'none', data: {} }, ...blocks], kinds: { field } } })
  await expect.poll(() => page.findAll('button')).toHaveLength(2)
  await page.findAll('button')[1]!.trigger('click')
  expect(answers).toEqual([1])

  drawn = 0
  await field.prepare!()
  await page.setProps({ blocks: [{ id: 'none', data: {} }, { ...blocks[0]!, data: { label: '丙', more: null } }, { ...blocks[1]!, ...{ value: 1 } }] })
  expect(page.findAll('button').map((button) => button.text())).toEqual(['1 丙 0', '2 乙 1'])
  expect(drawn).toBe(1)
})

test('a hole in a list takes neither page nor block down', () =>
  draws([null as unknown as DiyBlock, word({ word: '甲' })], ['<b>甲</b>']))
