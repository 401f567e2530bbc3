import { expect, test, vi } from 'vitest'
import { post } from '@/core/backend/api/route'
import type { Load } from '@/core/use/load'
import { useLevelUp } from './level-up'

test('a level that was raised without an answer is found, and nobody asks for the next one instead', async () => {
  let raises = true
  const mall = { level: '铜牌', asked: 0, isCut: true }
  vi.stubGlobal('fetch', async () => {
    mall.asked++
    if (raises) mall.level = '银牌'
    if (mall.isCut) throw new TypeError('cut')
    return new Response(JSON.stringify({ code: 0, data: { name: mall.level } }))
  })
  const levels = {
    data: { name: mall.level },
    hasFailed: false,
    refusal: '网络不通',
    async run() {
      levels.hasFailed = mall.isCut
      if (!mall.isCut) levels.data = { name: mall.level }
    },
  }
  const levelUp = useLevelUp(post<unknown, { name: string }>('level-up'), levels as Load<{ name: string }>, (before, now) =>
    before.name === now.name ? undefined : now)

  await expect(levelUp()).rejects.toBe('网络不通')
  mall.isCut = false
  expect([await levelUp(), mall.asked]).toEqual([{ name: '银牌' }, 1])

  raises = false
  mall.isCut = true
  await expect(levelUp()).rejects.toBe('网络不通')
  mall.isCut = false
  await expect(levelUp()).rejects.toBe('还没有升级')
  raises = true
  expect([await levelUp(), mall.asked]).toEqual([{ name: '银牌' }, 3])
})
