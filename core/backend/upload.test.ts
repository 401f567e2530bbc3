// @vitest-environment happy-dom
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { dialogs } from '@/core/device/dialogs'
import { chooseImages } from '@/core/device/pictures'
import { addPictures } from './upload'

vi.mock('@/core/device/pictures', () => ({
  chooseImages: vi.fn(),
  encodePicture: async ({ name }: File) => (name === 'broken' ? undefined : name),
}))

test('of many pictures two leave at a time, all keep their order, and one dialog tells which are missing', async () => {
  vi.mocked(chooseImages).mockResolvedValue(['a', 'broken', 'lost', 'b', 'c'].map((name) => new File([], name)))
  let underWay = 0
  let most = 0
  let isLineCut = true
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    const name = new URLSearchParams(body).get('database')!
    most = Math.max(most, ++underWay)
    // The first one is the slowest.
    await new Promise((resolve) => setTimeout(resolve, name === 'a' ? 50 : 5))
    underWay--
    if (name === 'lost' && isLineCut) throw new Error('cut')
    return new Response(JSON.stringify({ code: 0, data: { url: name } }))
  })
  const added = addPictures({ count: 9 })
  await vi.waitFor(() => expect(dialogs.modals).toHaveLength(1))
  expect(most).toBe(2)
  expect(dialogs.loading).toBeNull()
  expect(dialogs.modals[0].content).toBe('第2张：这张图片无法读取，请换一张\n第3张：没有传完')

  isLineCut = false
  dialogs.modals.shift()!.answer({ confirm: true, cancel: false, content: '' })
  expect(await added).toEqual(['a', 'lost', 'b', 'c'])
  await flushPromises()
  expect(dialogs.modals).toEqual([])
})
