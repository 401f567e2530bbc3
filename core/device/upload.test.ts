// @vitest-environment happy-dom
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { dialogs } from '@/core/base/dialogs'
import { addPictures, uploadPicture } from './upload'
import { chooseImages } from './pictures'

vi.mock('./pictures', () => ({
  chooseImages: vi.fn(),
  encodePicture: ({ name }: File) => (name === 'endless' ? new Promise(() => {}) : Promise.resolve(name === 'broken' ? undefined : name)),
}))

let underWay = 0
let most = 0
const sent: string[] = []
/** What becomes of a picture, by its name; the others arrive. */
let fate: Record<string, 'cut' | 'stuck'>

class Line {
  upload = {}
  status = 0
  responseText = ''
  onload = () => {}
  onerror = () => {}
  onabort = () => {}
  onloadend = () => {}
  open() {}
  setRequestHeader() {}
  end(outcome: 'onload' | 'onerror' | 'onabort') {
    underWay--
    this[outcome]()
    this.onloadend()
  }

  send(body: string) {
    const url = new URLSearchParams(body).get('database')!
    sent.push(url)
    most = Math.max(most, ++underWay)
    if (fate[url] === 'stuck') return
    Object.assign(this, { status: 200, responseText: JSON.stringify({ code: 0, data: { url } }) })
    setTimeout(() => this.end(fate[url] ? 'onerror' : 'onload'), 5)
  }

  abort() { this.end('onabort') }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('XMLHttpRequest', Line)
  sent.length = 0
  most = underWay = 0
  return () => vi.useRealTimers()
})
const choose = (...names: string[]) => vi.mocked(chooseImages).mockResolvedValue(names.map((name) => new File([], name)))
const answer = (confirm: boolean) => dialogs.modals.shift()!.answer({ confirm, cancel: !confirm, content: '' })

test('pictures leave one by one, all keep their order, and one dialog tells which are missing and sends those again', async () => {
  choose('a', 'broken', 'lost', 'b', 'c')
  fate = { lost: 'cut' }
  const added = addPictures({ count: 9 })
  await vi.advanceTimersByTimeAsync(100)
  expect(most).toBe(1)
  expect(dialogs.loading).toBeNull()
  expect(dialogs.modals.map(({ content }) => content)).toEqual(['第2张：这张图片无法读取，请换一张\n第3张：没有传完'])

  fate = {}
  answer(true)
  await vi.advanceTimersByTimeAsync(100)
  expect(await added).toEqual(['a', 'lost', 'b', 'c'])
  await flushPromises()
  expect(dialogs.modals).toEqual([])
})

test('a picture that gets stuck takes no other along; where nothing moves any more, nobody waits a minute for each', async () => {
  choose('a', 'b', 'c', 'd', 'e', 'f')
  fate = { b: 'stuck', d: 'stuck', e: 'stuck' }
  const take = vi.fn()
  const added = addPictures({ count: 9, take })
  await vi.advanceTimersByTimeAsync(61_000)
  expect(take).toHaveBeenLastCalledWith(['a', 'c'])
  expect(dialogs.loading?.title).toBe('上传中 2/6...')
  await vi.advanceTimersByTimeAsync(120_000)
  expect(sent).toEqual(['a', 'b', 'c', 'd', 'e'])
  expect(dialogs.modals[0].content).toBe('第2张：没有传完\n第4张：没有传完\n第5张：没有传完\n第6张：没有传完')
  answer(false)
  expect(await added).toEqual(['a', 'c'])
})

test('a picture that the browser never finishes reading holds up no other', async () => {
  fate = {}
  void uploadPicture(new File([], 'endless'))
  const next = uploadPicture(new File([], 'a'))
  await vi.advanceTimersByTimeAsync(61_000)
  expect(await next).toBe('a')
})
