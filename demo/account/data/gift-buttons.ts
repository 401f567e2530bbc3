import { CouponStatus, type GiftButtons } from '@/core/records/coupon'
import { svgAddress } from '../../drawing'

const button = (text: string, fill: string, ink: string, line = fill) =>
  svgAddress(`viewBox="0 0 284 76" width="284" height="76"><rect x="1.5" y="1.5" width="281" height="73" rx="36.5" fill="${fill}" stroke="${line}" stroke-width="3"/>
<text x="142" y="39" font-size="30" font-weight="600" fill="${ink}" text-anchor="middle" dominant-baseline="central" font-family="PingFang SC, HarmonyOS Sans SC, MiSans, Noto Sans CJK SC, Microsoft YaHei, sans-serif">${text}</text>`)

const toTake: Record<number, string> = {
  [CouponStatus.used]: '已经用掉了', [CouponStatus.expired]: '已经过期', [CouponStatus.given]: '已被领走',
}

/** The buttons under a gift; the one to take it says when that is over. */
export const giftButtons = (status: number): GiftButtons => ({
  img_share: button('转赠好友', '#ffffff00', '#ffffff', '#ffffff'),
  img_use: button('立即使用', '#ffe9b8', '#a8431c'),
  img_receive: toTake[status] ? button(toTake[status], '#ffffff40', '#ffffff', '#ffffff00') : button('立即领取', '#ffe9b8', '#a8431c'),
})
