// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { chooseImages } from '@/core/device/pictures'
import { uploadPicture } from '@/core/device/upload'
import AppUploadImage from './app-upload-image.vue'

vi.mock('@/core/device/upload', () => ({ uploadPicture: vi.fn() }))
vi.mock('@/core/device/pictures', () => ({ chooseImages: vi.fn() }))

const photo = (name: string) => new File(['x'], name)
const picker = (props: InstanceType<typeof AppUploadImage>['$props']) =>
  mount(AppUploadImage, { props, global: { mocks: { asset: String, rpx: String } } })

beforeEach(() => {
  vi.mocked(chooseImages).mockResolvedValue([photo('1'), photo('2'), photo('3')])
  vi.mocked(uploadPicture).mockImplementation(async (file) => `/${(file as File).name}.jpg`)
})

it('fills the list of its page up to the maximum, and makes room again', async () => {
  const value = ['/0.jpg']
  const view = picker({ value, maxNum: '3', sign: 'a' })
  await view.get('.upload-add').trigger('click')
  await flushPromises()
  expect(value).toEqual(['/0.jpg', '/1.jpg', '/2.jpg'])
  expect(view.emitted('imageEvent')).toHaveLength(3)
  expect(view.emitted('imageEvent')![0]).toEqual([{ imageList: value, sign: 'a' }])
  expect(view.find('.upload-add').exists()).toBe(false)

  await view.get('[aria-label=删除图片]').trigger('click')
  expect(value).toEqual(['/1.jpg', '/2.jpg'])
  expect(view.text()).toContain('(最多3张)')
})

it('counts pictures on their way, and sends a refused one again', async () => {
  vi.mocked(uploadPicture).mockRejectedValue('太大了')
  const view = picker({ maxNum: 2 })
  await view.get('.upload-add').trigger('click')
  await flushPromises()
  expect(view.find('.upload-add').exists()).toBe(false)
  const retries = view.findAll('.upload-state')
  expect(retries.map((retry) => retry.text())).toEqual(['上传失败点击重试', '上传失败点击重试'])

  vi.mocked(uploadPicture).mockResolvedValue('/1.jpg')
  await retries[0].trigger('click')
  await flushPromises()
  expect(view.emitted('imageEvent')!.at(-1)).toEqual([{ imageList: ['/1.jpg'], sign: '' }])
})
