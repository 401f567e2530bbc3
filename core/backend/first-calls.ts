import type { Query } from '@/core/screens/address'
import { goods } from './api/goods'
import { index } from './api/index-routes'

// What a page asks for first. The host page asks for it too, before the page's code has come.

export const homeCall = ({ page_id }: Query) => ({ url: index.tplIndex, data: { page_id: Number(page_id) || 0 } })

export const goodsCall = ({ id, goods_id, exchange }: Query) => ({
  url: goods.detail,
  data: { id: id ?? goods_id ?? '', plugin: exchange ? 'exchange' : 'mall' },
})
