import type { ReadPurchase } from '@/components/buying/hand-off'
import { unanswered } from '@/components/form/answers'
import { isPhone } from '@/components/form/phone-digits'
import type { CheckoutKind } from '@/core/backend/api/checkouts'
import type { CheckoutEntry, CheckoutForm, CheckoutMch, CheckoutPreview, ToldBefore } from '@/core/records/checkout'
import { SendBy } from '@/core/records/order'
import { emptyCheckoutForm } from '@/core/store/order-submit'
import { asksOrderForm, checkoutLinesOf } from './goods-lines'

/** The order form of a hand-off: one entry a shop, with what this way of buying carries and no more. */
export function checkoutForm({ mch_list, date }: ReadPurchase, { keys = [], isPickedUp }: CheckoutKind, told?: ToldBefore): CheckoutForm {
  const list = mch_list
    .filter(({ goods_list }) => goods_list.length)
    .map((shop): CheckoutEntry => ({
      user_coupon_id: 0,
      store_id: 0,
      remark: told?.remark ?? '',
      order_form: [],
      goods_form: {},
      ...Object.fromEntries(Object.entries({ date, ...shop }).filter(([key]) => keys.includes(key as keyof CheckoutMch))),
      mch_id: shop.mch_id,
      goods_list: shop.goods_list,
    }))
  const form = emptyCheckoutForm()
  if (isPickedUp) form.send_type = SendBy.pickup
  return { ...form, mobile: told?.mobile ?? '', list }
}

/** What the buyer has chosen and written. What is bought and what it costs is no part of it. */
export type Choices = ReturnType<typeof choicesOf>
export const choicesOf = ({ list, ...form }: CheckoutForm) => ({
  ...form,
  list: list.map(({ user_coupon_id, store_id, remark, order_form, goods_form }) => ({ user_coupon_id, store_id, remark, order_form, goods_form })),
})

/** The lines that an order has taken out of the cart can be ordered anew without their place there. */
export const untieFromCart = ({ list }: CheckoutForm) => {
  for (const line of list.flatMap(({ goods_list }) => goods_list)) delete line.cart_id
}

/** Chooses and writes the same again. */
export function chooseAgain(form: CheckoutForm, { list, ...choices }: Choices) {
  Object.assign(form, choices)
  form.list.forEach((entry, at) => Object.assign(entry, list[at]))
}

/** Gives a coupon to the shop at this place, 0 for none. It can be spent once, so a shop that had it before goes without. */
export function takeCoupon(list: Pick<CheckoutEntry, 'user_coupon_id'>[], at: number, id: number) {
  for (const entry of list) if (entry.user_coupon_id === id) entry.user_coupon_id = 0
  list[at]!.user_coupon_id = id
}

function missingAddress({ address, address_disabled }: CheckoutPreview, { send_type, name, mobile }: CheckoutForm): string | undefined {
  if (send_type === SendBy.express || send_type === SendBy.city) {
    if (!address) return '请选择收货地址'
    if (address_disabled) return '收货地址不在配送范围内'
  }
  if (send_type === SendBy.pickup) {
    if (!name.trim()) return '请填写提货人'
    if (!isPhone(mobile)) return '请填写正确的联系电话'
  }
  return undefined
}

function missingAnswer({ mch_list }: CheckoutPreview, { list }: CheckoutForm): string | undefined {
  for (const [at, shop] of mch_list.entries()) {
    const { order_form, goods_form } = list[at]!
    const goods = checkoutLinesOf(shop).flatMap(({ form }) => (form?.value ? unanswered(form.value, goods_form[form.id]) : []))
    const own = asksOrderForm(shop) ? unanswered(shop.order_form!.value, order_form) : []
    const [open] = [...goods, ...own]
    if (open) return `请填写${open.label}`
  }
  return undefined
}

/** The first thing that keeps an order from being placed, in the words of the button's message. */
export const orderObstacle = (preview: CheckoutPreview, form: CheckoutForm, { isWithoutDelivery }: CheckoutKind): string | undefined =>
  (isWithoutDelivery ? undefined : missingAddress(preview, form)) ?? missingAnswer(preview, form)
