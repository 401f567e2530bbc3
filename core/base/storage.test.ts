// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { siteInfo } from './site'
import { $storage } from './storage'

test('keys belong to one mall, and values keep their kind', () => {
  $storage.setStorageSync('place', { x: 1 })
  expect(localStorage.getItem('place_1_mobile')).toBe('{"x":1}')
  expect($storage.getStorageSync('place')).toEqual({ x: 1 })
  siteInfo.id = '2'
  expect($storage.getStorageSync('place')).toBe('')
  siteInfo.id = '1'
})

test('what the browser refuses to keep is remembered until the next reload', () => {
  $storage.setStorageSync('token', 'old')
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('QuotaExceededError')
  })
  $storage.setStorageSync('token', 'new')
  expect($storage.getStorageSync('token')).toBe('new')
  $storage.removeStorageSync('token')
  expect($storage.getStorageSync('token')).toBe('')
})
