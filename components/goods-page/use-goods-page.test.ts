// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, reactive, ref } from 'vue'
import { BUY } from '@/components/picker/purchase'
import { dialogs } from '@/core/device/dialogs'
import type { Goods, SkuRow } from '@/core/records/goods'
import { pageKey } from '@/core/screens/page'
import { useGoodsPage, type GoodsPageOptions } from './use-goods-page'

interface PreSale extends Goods {
  attr: (SkuRow & { deposit: string })[]
}
const goods = { id: 5, name: '樱桃', type: 'goods', goods_num: 9, goods_stock: 3, buy_goods_auth: true, sell_time: 0, pic_url: [] } as unknown as PreSale

/** The page of an activity's item, as its address opens it. */
async function open(options: Partial<GoodsPageOptions<PreSale>>) {
  let shop!: ReturnType<typeof useGoodsPage<PreSale>>
  const hooks = { show: new Set(), hide: new Set(), bottom: new Set(), pull: new Set(), scroll: new Set(), leave: new Set() }
  const page = { hooks, settings: {}, route: '/plugins/advance/detail/detail', query: { goods_id: '5', code: 'secret', activity_id: '2' }, title: ref('') }
  const load = vi.fn(async (_id: string) => reactive({ ...goods }))
  createApp({
    setup() {
      shop = useGoodsPage({ sign: 'advance', load, ...options })
      return () => h('i')
    },
  })
    .provide(pageKey, page as never)
    .mount(document.createElement('div'))
  await expect.poll(() => shop.goods).toBeDefined()
  return { shop, load }
}

test('an activity that ends shuts the picker, and the bar says why', async () => {
  const hasEnded = ref(false)
  const { shop } = await open({ closed: () => (hasEnded.value ? '活动已结束' : undefined) })
  shop.buy()
  expect(shop.attrShow).toBe(true)
  hasEnded.value = true
  await nextTick()
  expect([shop.attrShow, shop.area]).toEqual([false, { kind: 'over', text: '活动已结束' }])
  shop.showAttr(true)
  expect(shop.attrShow).toBe(false)
})

test('before a flash sale the cart stays open', async () => {
  const { shop } = await open({ closed: (_, mode) => (mode === BUY ? '活动未开始' : undefined) })
  shop.buy()
  expect(shop.attrShow).toBe(false)
  shop.addToCart()
  expect([shop.attrShow, shop.area]).toEqual([true, { kind: 'buttons', hasCart: true, hasBuy: false }])
})

test('an item is known by goods_id, too, and a shared link keeps only what it needs', async () => {
  const { shop, load } = await open({ sharedKeys: ['activity_id'] })
  expect(load).toHaveBeenCalledWith('5', expect.anything())
  expect(JSON.parse(JSON.stringify(shop.share.params))).toEqual({ goods_id: '5', activity_id: '2' })
  shop.check({ item: { id: 1, deposit: '10.00' } as PreSale['attr'][number] })
  expect(shop.checked?.deposit).toBe('10.00')
})

test('a favourite that meets a lost line goes back with a word in passing: the page has no need to load anew', async () => {
  const { shop } = await open({})
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  shop.setFavorite()
  expect(shop.goods!.favorite).toBe(true)
  await expect.poll(() => dialogs.toast?.title).toBe('网络不通，请重试')
  expect([shop.goods!.favorite, dialogs.modals]).toEqual([undefined, []])
})
