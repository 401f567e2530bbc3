// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { siteInfo } from './site'
import { $storage, clearStorageBut, willLast } from './storage'

test('keys belong to one mall, and values keep their kind', () => {
  $storage.setStorageSync('place', { x: 1 })
  expect(localStorage.getItem('place_1_mobile')).toBe('{"x":1}')
  expect($storage.getStorageSync('place')).toEqual({ x: 1 })
  siteInfo.id = '2'
  expect($storage.getStorageSync('place')).toBe('')
  siteInfo.id = '1'
})

test.each([
  ['the tab keeps what the phone has no room for', true],
  ['what no storage keeps is remembered until the next reload', false],
])('%s', async (_, hasTabRoom) => {
  $storage.setStorageSync('token', 'old')
  const refuse = () => {
    throw new Error('QuotaExceededError')
  }
  vi.spyOn(localStorage, 'setItem').mockImplementation(refuse)
  if (!hasTabRoom) vi.spyOn(sessionStorage, 'setItem').mockImplementation(refuse)
  const write = () => $storage.setStorageSync('token', 'new')
  write()
  expect([$storage.getStorageSync('token'), willLast('token')]).toEqual(['new', hasTabRoom])
  vi.resetModules()
  const { $storage: anew } = await import('./storage')
  expect(anew.getStorageSync('token')).toBe(hasTabRoom ? 'new' : 'old')
  clearStorageBut(['tok'])
  expect($storage.getStorageSync('token')).toBe('new')
  for (const forget of [() => $storage.removeStorageSync('token'), $storage.clearStorage]) {
    write()
    forget()
    expect($storage.getStorageSync('token')).toBe('')
  }
})
