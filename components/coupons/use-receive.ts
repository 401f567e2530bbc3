import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { CouponStatus, type Coupon } from '@/core/records/coupon'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'

/** A coupon of the mall as it stands by now; nothing when that cannot be told. */
export async function offerAgain(id: number): Promise<Coupon | undefined> {
  const reply = await $request({ url: $api.coupon.detail, data: { id }, quiet: true }).catch(() => undefined)
  if (reply?.code !== 0) return undefined
  // A coupon's own record tells how far it has got, and not always whether it was taken.
  return { ...reply.data, is_receive: reply.data.is_receive ?? (Number(reply.data.status) ? 1 : 0) }
}

/** Takes one of the mall's coupons. `changed` gets it as it stands then, also where it was refused: it may have been taken before. */
export function useReceive(changed: (coupon: Coupon) => void) {
  return useAction(async (offered: Coupon) => {
    const { code, msg, data } = await $request({ url: $api.coupon.receive, method: 'post', data: { coupon_id: offered.id } })
    $tips.showToast(code === 0 ? { title: '领取成功', icon: 'success' } : msg)
    const coupon = code === 0 ? { ...offered, is_receive: 1, status: CouponStatus.usable, ...data?.coupon } : await offerAgain(offered.id)
    if (coupon) changed(coupon)
    if (code === 0) void useUser().refresh()
  })
}
