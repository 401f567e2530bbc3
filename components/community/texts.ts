import { timeOf } from '@/core/base/time'
import type { CommunityActivity, CommunityOrder, PickUpPlace } from '@/core/records/community'
import { Cancelling } from '@/core/records/order'

type Region = Partial<Pick<PickUpPlace, 'province' | 'city' | 'district'>>

/** Cities that are provinces have one name for both. */
export const regionText = ({ province, city, district }: Region) => [province, city !== province && city, district].filter(Boolean).join('')

export const pickUpText = (place: Region & Pick<PickUpPlace, 'detail'>) => `提货地址:${regionText(place)}${place.detail ?? ''}`

type Goal = Pick<CommunityActivity, 'condition' | 'num' | 'condition_count'>

/** How many are still missing, buyers or pieces; 0 where nothing has to be reached. */
export const missingOf = ({ condition, num, condition_count }: Goal) => (condition > 0 ? Math.max(0, num - (condition_count || 0)) : 0)

export const goalUnit = ({ condition }: Pick<Goal, 'condition'>) => (condition === 1 ? '人' : '件')

/** "还差3人", or "" once enough have bought. */
export function missingText(goal: Goal): string {
  const missing = missingOf(goal)
  return missing ? `还差${missing}${goal.condition === 1 ? '人' : '件商品'}` : ''
}

export const tiersText = (tiers: NonNullable<CommunityActivity['full_price']>) =>
  tiers.map(({ full_price, reduce_price }) => `满${full_price}减${reduce_price}`).join(',')

/** When an activity ends; "" for one that goes on, which back ends write as a day that never was. */
export const endText = ({ end_at }: Pick<CommunityActivity, 'end_at'>) => (timeOf(end_at) > 0 ? end_at : '')

/** An order's state; the first that holds counts. */
export function orderState({ cancel_status, is_sale, is_confirm, is_send, is_pay }: Pick<
  CommunityOrder, 'cancel_status' | 'is_sale' | 'is_confirm' | 'is_send' | 'is_pay'
>): string {
  if (cancel_status === Cancelling.done) return '已关闭'
  if (is_sale === 1) return '已完成'
  if (is_confirm === 1) return '已提货'
  if (is_send === 1) return '待提货'
  return { 1: '待发货', 0: '未付款' }[is_pay] ?? ''
}

export const reasonText = (reason: string | undefined) => reason || '无'
