// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { buildAddress } from '@/core/screens/address'
import { learnPages, replacePage } from '@/core/screens/stack'
import Rules from './index.vue'

const recharge = { r: 'app_admin/user-recharge', id: 1, num: 9999 }

test.each([
  [$api.balance.rules, recharge, [$api.balance.rules]],
  [$api.fission.activity, { activity_id: 2, is_open: 1, invite_user_id: 5, ...recharge }, [`${$api.fission.activity}&activity_id=2&invite_user_id=5`]],
  [$api.app_admin.user_recharge, {}, []],
])('a link to %s with %j calls what holds the rules, and nothing else', async (url, data, called) => {
  await learnPages()
  const fetch = vi.fn(async (_address: string) => Response.json({ code: 0, data: { balance: '余额' } }))
  vi.stubGlobal('fetch', fetch)
  replacePage(buildAddress('/pages/rules/index', { url, key: 'balance', data: JSON.stringify(data) }))
  const rules = mount(Rules, { global: { stubs: { 'app-layout': { template: '<slot />' }, 'app-rich-text': true } } })
  expect(fetch.mock.calls.map(([address]) => address)).toEqual(called)
  expect(rules.text().includes('规则打不开了')).toBe(!called.length)
})
