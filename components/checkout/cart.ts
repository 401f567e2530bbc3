import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import type { SkuRow } from '@/core/records/goods'
import { useUser } from '@/core/store/user'

const REFUSAL = 2500

/** Brings the number on the cart's icons up to date; a failure leaves it as it is. */
export async function refreshCartCount() {
  const { code, data } = await $request({ url: $api.cart.nums, quiet: true })
  if (code === 0) useUser().cart_nums = data.nums
}

/** Puts a variant into the cart; the back end tells in its own words what became of it. */
export async function addToCart(row: SkuRow, number: number): Promise<boolean> {
  const { code, msg } = await $request({
    url: $api.cart.add,
    method: 'post',
    data: { goods_id: row.goods_id, attr: row.id, num: Math.max(1, number) },
  })
  $tips.showToast({ title: msg, ...(code !== 0 && { duration: REFUSAL }) })
  if (code === 0) void refreshCartCount().catch(() => {})
  return code === 0
}
