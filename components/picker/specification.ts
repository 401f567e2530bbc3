import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import type { GoodsListItem, GoodsSpecification } from '@/core/records/goods'
import { wasTold } from '@/core/use/action'

/** A list's item that also knows its variants. */
export type SpecifiedItem = GoodsListItem & GoodsSpecification

/**
 * Adds its variants to an item of a list, in place, so that a picker can open for it. The page waits, unless that
 * happens `inBackground`. Resolves with nothing when it fails; the shopper has been told why.
 */
export async function loadSpecification(item: GoodsListItem, { inBackground = false } = {}): Promise<SpecifiedItem | undefined> {
  if (!inBackground) $tips.showLoading({ title: '', mask: true })
  try {
    return Object.assign(item, await fetchData({ url: $api.goods.attr, data: { id: item.id, mch_id: item.mch_id } }))
  } catch (reason) {
    if (!wasTold(reason)) throw reason
    return undefined
  } finally {
    if (!inBackground) $tips.hideLoading()
  }
}
