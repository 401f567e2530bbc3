// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, reactive, ref } from 'vue'
import { BUY } from '@/components/picker/purchase'
import { dialogs } from '@/core/base/dialogs'
import type { Goods, SkuRow } from '@/core/records/goods'
import { pageKey } from '@/core/screens/page'
import { useGoodsPage, type GoodsPageOptions } from './use-goods-page'

interface PreSale extends Goods {
  attr: (SkuRow & { deposit: string })[]
}
const goods = { id: 5, name: '樱桃', type: 'goods', goods_num: 9, goods_stock: 3, buy_goods_auth: true, sell_time: 0, pic_url: [] } as unknown as PreSale

/** The page of an activity's item, as its address opens it. */
async function open(options: Partial<GoodsPageOptions<PreSale>>) {
  let sale!: ReturnType<typeof useGoodsPage<PreSale>>
  const hooks = { show: new Set(), hide: new Set(), bottom: new Set(), pull: new Set(), scroll: new Set(), leave: new Set() }
  const page = { hooks, settings: {}, route: '/plugins/advance/detail/detail', query: { goods_id: '5', code: 'secret', activity_id: '2' }, title: ref('') }
  const load = vi.fn(async (_id: string) => reactive({ ...goods }))
  createApp({
    setup() {
      sale = useGoodsPage({ sign: 'advance', load, ...options })
      return () => h('i')
    },
  })
    .provide(pageKey, page as never)
    .mount(document.createElement('div'))
  await expect.poll(() => sale.goods).toBeDefined()
  return { sale, load }
}

test('an activity that ends shuts the picker, and the bar says why', async () => {
  const hasEnded = ref(false)
  const { sale } = await open({ closed: () => (hasEnded.value ? '活动已结束' : undefined) })
  sale.buy()
  expect(sale.isPickerOpen).toBe(true)
  hasEnded.value = true
  await nextTick()
  expect([sale.isPickerOpen, sale.area]).toEqual([false, { kind: 'over', text: '活动已结束' }])
  sale.turnPicker(true)
  expect(sale.isPickerOpen).toBe(false)
})

test('before a flash sale the cart stays open', async () => {
  const { sale } = await open({ closed: (_, mode) => (mode === BUY ? '活动未开始' : undefined) })
  sale.buy()
  expect(sale.isPickerOpen).toBe(false)
  sale.addToCart()
  expect([sale.isPickerOpen, sale.area]).toEqual([true, { kind: 'buttons', hasCart: true, hasBuy: false }])
})

test('an item is known by goods_id, too, and a shared link keeps only what it needs', async () => {
  const { sale, load } = await open({ sharedKeys: ['activity_id'] })
  expect(load).toHaveBeenCalledWith('5', expect.anything())
  expect(JSON.parse(JSON.stringify(sale.share.params))).toEqual({ goods_id: '5', activity_id: '2' })
  sale.noteVariant({ item: { id: 1, deposit: '10.00' } as PreSale['attr'][number] })
  expect(sale.chosenVariant?.deposit).toBe('10.00')
})

test('a favourite that meets a lost line goes back with a word in passing: the page has no need to load anew', async () => {
  const { sale } = await open({})
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  sale.toggleFavorite()
  expect(sale.goods!.favorite).toBe(true)
  await expect.poll(() => dialogs.toast?.title).toBe('网络不通，请重试')
  expect([sale.goods!.favorite, dialogs.modals]).toEqual([undefined, []])
})
