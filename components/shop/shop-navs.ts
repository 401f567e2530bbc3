import { kindOf, paramsOf } from '@/core/links/records'
import type { NavItem } from '@/core/records/mall'

const toPages = ['navigate', 'redirect', 'reLaunch']

/** An entry of a shop's bar that takes the shop along. Phone numbers, maps and outside pages stay as they are. */
export function withShop(item: NavItem, mchId: number | string): NavItem {
  const { url } = item
  if (!toPages.includes(kindOf(item)) || !url?.startsWith('/')) return item
  // A link with parameters is put together from them, without what its address says.
  const params = paramsOf(item)
  return {
    ...item,
    url: `${url}${url.includes('?') ? '&' : '?'}mch_id=${mchId}`,
    params: params.length ? [...params, { key: 'mch_id', value: String(mchId) }] : params,
  }
}
