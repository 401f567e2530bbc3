import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import type { GoodsListItem, GoodsSpecification } from '@/core/records/goods'
import { tellUntold, wasTold } from '@/core/use/action'
import { stockOf } from './choice'
import { purchaseStep } from './purchase'

/** A list's item that also knows its variants. */
export type SpecifiedItem = GoodsListItem & GoodsSpecification

/** Whether a picker may open for an item. Where it may not, the shopper is told why. */
export function canChoose(item: SpecifiedItem): boolean {
  const step = purchaseStep(item)
  if (typeof step === 'object') $tips.showToast(step.refusal)
  return step === 'open'
}

/**
 * Adds its variants to an item of a list, in place, so that a picker can open for it. The page waits, unless that
 * happens `inBackground`; then `canChoose` is to be asked before a picker opens. Resolves with nothing when it fails
 * or there is nothing to choose; the shopper has been told why.
 */
export async function loadSpecification(item: GoodsListItem, { inBackground = false } = {}): Promise<SpecifiedItem | undefined> {
  if (!inBackground) $tips.showLoading({ title: '', mask: true })
  try {
    const found = await fetchData({ url: $api.goods.attr, data: { id: item.id ?? item.goods_id, mch_id: item.mch_id }, inPassing: true })
    const specified = Object.assign(item, found, { goods_stock: stockOf(found) })
    // Lists are for everybody unless the record says no.
    specified.buy_goods_auth ??= true
    return inBackground || canChoose(specified) ? specified : undefined
  } catch (reason) {
    if (!wasTold(reason)) throw reason
    tellUntold(reason)
    return undefined
  } finally {
    if (!inBackground) $tips.hideLoading()
  }
}
