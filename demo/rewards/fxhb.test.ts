import { afterEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { timeOf } from '@/core/base/time'
import { phoneOf } from '../phone-of'
import { splitInto } from './fxhb'

afterEach(() => void vi.useRealTimers())

test.each([[[0, 0, 0]], [[0.999, 0.999, 0.999]], [[0.3, 0.9, 0.1]]])('shares come to the whole packet, whatever the chance: %j', (chances) => {
  const shares = splitInto(4, 2000, () => chances.pop()!)
  expect(shares.reduce((a, b) => a + b)).toBe(2000)
  expect(Math.min(...shares)).toBeGreaterThanOrEqual(10)
})

test('a packet is over at the very second that its countdown reaches', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 10, 0, 0, 700) })
  const { ask } = phoneOf({ mall: { id: 'fxhb' } }, 1)
  const { id, end_time } = ask($api.fxhb.open)!.packet!
  vi.setSystemTime(timeOf(end_time))
  expect(ask($api.fxhb.join, { id }).packet!.status).toBe(2)
})

test('friends have one packet a day each, and no coupons without an end', () => {
  const mall = { id: 'fxhb' }
  const [host, ...friends] = [1, 2, 3, 4].map((id) => phoneOf({ mall }, id))
  const { id } = host!.ask($api.fxhb.open)!.packet!
  for (const { ask } of friends) ask($api.fxhb.join, { id })
  expect(() => host!.ask($api.fxhb.open)).toThrow('明天再来')
  vi.useFakeTimers({ now: Date.now() + 86400_000, toFake: ['Date'] })
  expect(host!.ask($api.fxhb.open)!.packet!.status).toBe(0)
})
