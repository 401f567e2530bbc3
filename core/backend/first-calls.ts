import { readId } from '@/core/base/id'
import type { DiyBlock, HomeRecord, MallModule } from '@/core/records/diy'
import type { Goods } from '@/core/records/goods'
import { type Query } from '@/core/screens/address'
import { cart } from './api/cart'
import { cat } from './api/cat'
import { coupon } from './api/coupon'
import { goods } from './api/goods'
import { index } from './api/index-routes'
import { order } from './api/order'
import { user } from './api/user'

// What a page asks for first. The host page asks for it too, before the page's code has come.

export const homeCall = ({ page_id }: Query) => ({ url: index.tplIndex, data: { page_id: readId(page_id) } })

export const goodsCall = ({ id, goods_id, exchange }: Query) => ({
  url: goods.detail,
  data: { id: id ?? goods_id ?? '', plugin: exchange ? 'exchange' : 'mall' },
})

export const goodsListCall = ({ mch_id, cat_id, coupon_id, is_member }: Query, page = 1, sorting = { sort: 1, sort_type: -1 }) => ({
  url: goods.list,
  data: { page, mch_id, cat_id, coupon_id, is_member, ...sorting },
})

/** What other pages ask for first that are often opened by themselves. */
export const pageCalls: Record<string, (query: Query) => { url: string; data?: object }> = {
  '/pages/cart/cart': () => ({ url: goods.new_recommend, data: { type: 'cart' } }),
  '/pages/cats/cats': () => ({ url: cat.list }),
  '/pages/coupon/list/list': () => ({ url: coupon.list, data: { page: 1 } }),
  '/pages/goods/list': (query) => goodsListCall(query),
  '/pages/user-center/user-center': () => ({ url: user.center }),
}

/** What they ask for besides when somebody has signed in. */
export const ownCalls: typeof pageCalls = {
  '/pages/cart/cart': () => ({ url: cart.list }),
  '/pages/order/order-detail/order-detail': ({ id }) => ({ url: order.detail, data: { id } }),
}

/** The modules of the fixed mall layout as blocks. */
export const moduleBlocks = (modules: MallModule[] = []): DiyBlock[] => modules.filter(Boolean).map((module) => ({ id: module.key, data: module }))

/** All blocks of a home page, those of every tab. */
export const blocksOf = (record: HomeRecord): DiyBlock[] =>
  record.type === 'diy'
    ? (record.home_pages.navs ?? []).flatMap((tab) => tab?.template?.data ?? []).filter(Boolean)
    : moduleBlocks(record.home_pages)

/** Asks for the picture of a banner at the page's top, mostly the largest thing on the first screen, before the page is drawn. */
export function fetchTopPicture(record: HomeRecord) {
  const [first] = blocksOf(record).slice(0, 6).find(({ id }) => id === 'banner')?.data?.banners ?? []
  const src: string | undefined = first?.picUrl || first?.pic_url
  if (src) Object.assign(new Image(), { fetchPriority: 'high', src })
}

/** Asks for the first picture of goods. It gets no priority, because the code of the goods page is on its way and goes first. */
export function fetchGoodsPicture({ goods }: { goods: Goods }) {
  const src = goods.pic_url[0]?.pic_url
  if (src) new Image().src = src
}
