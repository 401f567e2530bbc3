import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import type { CheckoutMch } from '@/core/records/checkout'
import type { CommunityCart } from '@/core/records/community'
import { useAction } from '@/core/use/action'
import { whenSeen } from '@/core/use/memory'
import { useSendings } from '@/core/use/sending'

type OfCart = { activity_id: number | string; middleman_id?: number | string }

/** An activity's cart after a change, also where that was answered with success alone. */
export const cartAfter = async (changed: CommunityCart | null, of: OfCart): Promise<CommunityCart> =>
  changed ?? fetchData({ url: $api.community.cart, data: of })

let views = 0
/** An activity's cart was shown. Whoever has seen what lies in it and puts the same goods in again wants more of them. */
export const sawCart = () => void views++

let turns = 0
/** Changes when something is put into a cart, and again once that is over. */
export const cartTurns = () => turns

/**
 * Puts what a picker hands over into an activity's cart, and answers the cart as it is then. Trying again after a lost
 * answer adds nothing twice.
 */
export function useAdding(of: () => OfCart) {
  const sendingOf = useSendings({ seen: () => views })
  return useAction(async ({ goods_list: [line] }: CheckoutMch): Promise<CommunityCart | undefined> => {
    const { id, goods_attr_id, num } = line!
    turns++
    const sent = sendingOf(goods_attr_id)($api.community.cart_add, { ...of(), goods_id: id, attr: goods_attr_id, num: Number(num) })
    const { code, msg, data } = await sent.finally(() => turns++)
    if (code === 0) return cartAfter(data, of())
    void whenSeen().then(() => $tips.showToast({ title: msg, duration: 2500 }))
  })
}
