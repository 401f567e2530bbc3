// @vitest-environment happy-dom
import { nextTick } from 'vue'
import { expect, test } from 'vitest'
import { topPage } from '@/core/screens/stack'
import { useMallConfig } from '@/core/store/mall-config'
import { inPage } from '@/tests/in-page'
import { useOwnTitle } from './title'

test('what the mall calls a page comes before the name that the page has for itself', async () => {
  inPage(() => useOwnTitle('领券中心'), '/pages/coupon/list/list')
  expect(topPage.value!.title.value).toBe('领券中心')
  useMallConfig().bar_title = [{ value: '/pages/coupon/list/list', new_name: '天天领券' }]
  await nextTick()
  expect(topPage.value!.title.value).toBe('天天领券')
})
