import { unanswered } from '@/components/form/answers'
import type { CheckoutKind } from '@/core/backend/api/checkouts'
import type { CheckoutEntry, CheckoutForm, CheckoutMch, CheckoutPreview } from '@/core/records/checkout'
import { emptyForm } from '@/core/store/order-submit'
import type { ReadPurchase } from './hand-off'

/** The order form of a hand-off: one entry a shop, with what this way of buying carries and no more. */
export function formOf({ mch_list, date }: ReadPurchase, { keys }: CheckoutKind): CheckoutForm {
  const list = mch_list
    .filter(({ goods_list }) => goods_list.length)
    .map((shop): CheckoutEntry => ({
      mch_id: shop.mch_id,
      goods_list: shop.goods_list,
      ...Object.fromEntries(Object.entries({ date, ...shop }).filter(([key]) => keys.includes(key as keyof CheckoutMch))),
      user_coupon_id: 0,
      coupon_turn: 0,
      store_id: 0,
      remark: '',
      order_form: [],
      goods_form: {},
    }))
  return { ...emptyForm(), list }
}

/** The first thing that keeps an order from being placed, in the words of the button's message. */
export function missing(preview: CheckoutPreview, form: CheckoutForm): string | undefined {
  const { send_type, address, address_disabled, mch_list } = preview
  if (send_type === 0 || send_type === 2) {
    if (!address) return '请选择收货地址'
    if (address_disabled) return '收货地址不在配送范围内'
  }
  if (send_type === 1) {
    if (!form.name.trim()) return '请填写提货人'
    if (!/^\d{7,12}$/.test(form.mobile)) return '请填写正确的联系电话'
  }
  for (const [at, shop] of mch_list.entries()) {
    const { order_form, goods_form } = form.list[at]!
    const goods = shop.goods_list.flatMap((line) => (line.form ? unanswered(line.form.value, goods_form[line.form.id]) : []))
    const own = shop.order_form?.status === '1' ? unanswered(shop.order_form.value, order_form) : []
    const [open] = [...goods, ...own]
    if (open) return `请填写${open.label}`
  }
  return undefined
}
