// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { batchSave } from './album'
import { previewImage } from './preview'

vi.mock('./preview')

it('shows pictures whose host forbids reading them, to be kept by hand', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  await expect(batchSave('poster.png')).rejects.toBe('by hand')
  expect(previewImage).toHaveBeenCalledWith({ urls: ['poster.png'], hint: '请长按图片保存' })
  await expect(batchSave('film.mp4', 'films')).rejects.toBe('by hand')
  expect(previewImage).toHaveBeenCalledOnce()
})
