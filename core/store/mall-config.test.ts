import { expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { useMallConfig } from './mall-config'

const answer = (data: object | null) => vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ code: 0, data })))

test('what is empty or left out is as it was before any configuration', async () => {
  const mallConfig = useMallConfig()
  const { theme, navbar } = mallConfig
  answer({ mall: { name: '小集' }, navbar: [], theme: [], vip: null })
  await mallConfig.actionResetConfig()
  expect(mallConfig).toMatchObject({ mall: { name: '小集', setting: { mall_logo_pic: '' } }, navbar, theme, vip: {} })
})

test('a configuration that comes anew touches only what has changed', async () => {
  const config = { theme: { color: '#ff4544' }, mall: { name: '小集', setting: {} } }
  const mallConfig = useMallConfig()
  answer(config)
  await mallConfig.actionResetConfig()

  const seen = vi.fn()
  watch([() => mallConfig.theme, () => mallConfig.mall], ([theme], [before]) => seen(theme !== before), { flush: 'sync' })
  answer({ ...config, mall: { name: '大集', setting: {} } })
  await mallConfig.actionResetConfig()
  expect(seen.mock.calls).toEqual([[false]])
  expect(mallConfig.mall.name).toBe('大集')
  answer(null)
  await mallConfig.actionResetConfig()
  expect(mallConfig.mall.name).toBe('大集')
})
