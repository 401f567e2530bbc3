import { computed } from 'vue'
import { addToCart } from '@/components/buying/cart'
import { CHECKOUT, checkoutQuery, GOODS_FORM, goodsFormQuery, purchaseOf } from '@/components/buying/hand-off'
import { $api } from '@/core/backend/api'
import { $tips } from '@/core/base/dialogs'
import { answerForForm } from '@/core/links/outside'
import type { CheckoutMch } from '@/core/records/checkout'
import type { SkuRow } from '@/core/records/goods'
import { usePage } from '@/core/screens/page'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { bookingForm, bookingParam, isBooked, isComplete } from './booking'
import type { ChoiceProps, useChoice } from './use-choice'

interface PurchaseProps extends ChoiceProps {
  leftFunc?: boolean
  rightFunc?: boolean
  autoClose?: boolean
}

interface Reports {
  close: () => void
  leftFunc: (number: number) => void
  rightFunc: (shop: CheckoutMch) => void
  cart: (added: { checked: SkuRow; number: number }) => void
  refused: () => void
}

/** What the picker's buttons do with the choice: into the cart, to the checkout, to the form, or to the parent. */
export function usePurchase(props: PurchaseProps, choice: ReturnType<typeof useChoice>, report: Reports) {
  const page = usePage()
  const user = useUser()
  const { chosenVariant, booking, number } = choice
  const goods = computed(() => props.goods ?? {})

  /** What is bought, or nothing when something is missing; the shopper is told what. */
  function purchase(): { shop: CheckoutMch; date?: string } | undefined {
    if (!chosenVariant.value) return void $tips.showToast(choice.missingText.value)
    if (!$user.isLogin()) return void $user.getInfo().catch(() => {})
    const broken = choice.broken()
    if (broken) return void $tips.showToast(broken)
    const shop = purchaseOf(goods.value, chosenVariant.value, number.value)
    const config = bookingForm(goods.value)
    // A parent that takes over asks for the days itself.
    if (!isBooked(config) || (props.rightFunc && !booking.value)) return { shop }
    if (!isComplete(booking.value, config)) return void $tips.showToast('请选择日历信息')
    const date = JSON.stringify(bookingParam(booking.value, config, choice.dayPrice.value!))
    return { shop: { ...shop, date, stock: number.value }, date }
  }

  function buy() {
    const bought = purchase()
    if (!bought) return
    const { shop, date } = bought
    if (props.rightFunc) {
      report.rightFunc(shop)
      if (props.autoClose) report.close()
      return
    }
    const routes = date && { preview_url: $api.order.form_order_preview, submit_url: $api.order.form_order_submit }
    page.open(CHECKOUT, checkoutQuery({ mch_list: [shop], date, ...routes }))
    report.close()
  }

  /** Some goods are described in a form before they are bought. */
  function toForm() {
    const bought = purchase()
    if (!bought) return
    const chosenNow = { number: number.value, price: choice.price.value ?? 0, date: bought.date ?? '{"data":[]}' }
    if (!bought.shop.mch_id) answerForForm(goods.value.id ?? 0)
    page.open(GOODS_FORM, goodsFormQuery(bought.shop, { id: goods.value.id ?? 0, attr_groups: choice.groups.value }, chosenNow))
    report.close()
  }

  const cart = useAction(async (row: SkuRow, number: number) => {
    if (await addToCart(row, number)) report.cart({ checked: row, number })
    else report.refused()
  })
  let adding: Promise<unknown> = Promise.resolve()
  /** What was put into the cart last. */
  let last: readonly [SkuRow, number] | undefined
  async function putIntoCart() {
    // For guests the panel stays open, and so does the button.
    if (cart.isBusy && !$user.isLogin()) return
    if (props.leftFunc) report.leftFunc(number.value)
    // The panel stays open, since the variant is chosen there.
    else if (!chosenVariant.value) return $tips.showToast(choice.missingText.value)
    else if (goods.value.type !== 'ecard') {
      const added = [chosenVariant.value, number.value] as const
      if (cart.isBusy) $tips.showToast('正在加入购物车')
      // Whoever only taps again may find the panel at its lowest number. What else is chosen meanwhile follows the one before.
      const isAgain = cart.isBusy && last?.[0].id === added[0].id && (last[1] === added[1] || choice.isLowest.value)
      if (!isAgain) {
        last = added
        adding = adding.catch(() => {}).then(() => cart.run(...added))
      }
      // The panel stays open for a guest as well, who comes back to it from signing in.
      if (!$user.isLogin()) await adding
      if (user.showLoginModal) return
    }
    report.close()
  }

  return { buy, toForm, putIntoCart }
}
