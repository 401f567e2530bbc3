import type { DiyBlock, HomeRecord, MallModule } from '@/core/records/diy'
import type { Goods } from '@/core/records/goods'
import type { Query } from '@/core/screens/address'
import { goods } from './api/goods'
import { index } from './api/index-routes'

// What a page asks for first. The host page asks for it too, before the page's code has come.

export const homeCall = ({ page_id }: Query) => ({ url: index.tplIndex, data: { page_id: Number(page_id) || 0 } })

export const goodsCall = ({ id, goods_id, exchange }: Query) => ({
  url: goods.detail,
  data: { id: id ?? goods_id ?? '', plugin: exchange ? 'exchange' : 'mall' },
})

/** The modules of the fixed mall layout as blocks. */
export const moduleBlocks = (modules: MallModule[]): DiyBlock[] => modules.filter(Boolean).map((module) => ({ id: module.key, data: module }))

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
