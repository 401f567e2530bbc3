// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { buildAddress, toBase64 } from '@/core/screens/address'
import { learnPages, replacePage } from '@/core/screens/stack'
import Poster from './goods.vue'

const setup = `${$api.pt.poster_config}&goods_id=101&pintuan_id=3`
const draw = `${$api.pt.poster_generate}&goods_id=101&pintuan_id=3`
const recharge = 'app_admin/user-recharge&id=1&num=9999'

test.each([
  ['the pair of a goods page', setup, draw, [setup]],
  ['another route', `${$api.app_admin.user_recharge}&id=1&num=9999`, draw, []],
  ['a second route behind the first', `${setup}&%72=${recharge}`, draw, []],
  ['another route to draw it', setup, $api.share.cash, []],
])('a link with %s calls no other', async (_, config, generate, called) => {
  await learnPages()
  const fetch = vi.fn(async (_address: string) => Response.json({ code: 1, msg: '商品不存在' }))
  vi.stubGlobal('fetch', fetch)
  replacePage(buildAddress('/pages/poster/goods', { poster_config: toBase64(config), poster_generate: toBase64(generate) }))
  mount(Poster, { global: { stubs: { 'app-layout': { template: '<slot />' } } } })
  expect(fetch.mock.calls.map(([address]) => address)).toEqual(called)
})
