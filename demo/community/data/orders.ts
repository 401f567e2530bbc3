/*
 * Turns a short list of purchases into full orders of the community activities, priced as those
 * activities sell. writeOut fills in the orders, then each one is matched by its position to its
 * short entry, which names the activity and the captain. The line prices are written into the
 * order's own lines, and the totals, the pickup door and the waiting time are added in a copy
 * around them.
 */
import { toCents, toYuan } from '@/core/base/money'
import { Cancelling, PayBy, SendBy } from '@/core/records/order'
import { keep } from '../../frame'
import { shelves } from '../../goods/goods'
import { writeOut, type ShortOrder } from '../../orders/data/orders'
import { captains, doorOf } from '../captains'
import { plans, priceIn, reductionOf } from './activities'

/**
 * Only captain_id travels on into the order; activity is taken off beforehand and survives as the
 * number in made_from.
 */
interface Bought extends ShortOrder {
  activity: number
  captain_id: number
}

const HOUR = 3600_000
/**
 * Each state spreads the one before, so a received order is also sent and paid. Returned goods
 * build on paid alone and were never sent.
 */
const paid = { is_pay: 1, pay_type: PayBy.online } as const
const sent = { ...paid, is_send: 1 } as const
const received = { ...sent, is_confirm: 1 } as const
const returned = { ...paid, cancel_status: Cancelling.done } as const
const he = { user_id: 6, name: '阿禾', mobile: '13800000006' }
const zhou = { user_id: 11, name: '小周', mobile: '13800000011' }
const wu = { user_id: 12, name: '小吴', mobile: '13800000012' }
const zheng = { user_id: 13, name: '小郑', mobile: '13800000013' }

/** What the neighbours have ordered, the latest first. */
const neighboursOrders: Bought[] = [
  { activity: 1, captain_id: 7, ago: 1, of: [[101], [108, 2]], ...he, ...paid, remark: '晚上七点后来取' },
  { activity: 1, captain_id: 7, ago: 3, of: [[203]], ...zhou, ...paid },
  { activity: 1, captain_id: 8, ago: 4, of: [[106, 2]], ...wu, ...paid },
  { activity: 6, captain_id: 7, ago: 26, of: [[101, 2], [108]], ...he, ...sent },
  { activity: 6, captain_id: 7, ago: 30, of: [[203]], ...zhou, ...sent, remark: '家里老人来取，报手机号' },
  { activity: 6, captain_id: 7, ago: 40, of: [[101]], ...zheng, ...received },
  { activity: 6, captain_id: 8, ago: 44, of: [[108, 2]], ...wu, ...received, is_sale: 1 },
  { activity: 6, captain_id: 7, ago: 50, of: [[101, 3]], ...wu, ...received, is_sale: 1 },
  { activity: 7, captain_id: 7, ago: 80, of: [[405]], ...he, ...returned },
  { activity: 7, captain_id: 7, ago: 90, of: [[405]], ...zhou, ...returned },
]

/** The neighbours' orders, at the activities' prices. While an activity may still fail, its orders wait for its end. */
export const communityOrders = keep((mall) => {
  // Base for both moments below. Activity 1 ends five hours after it, so its orders wait until
  // then; 6 and 7 have a negative end and get 0.
  const { openedAt } = shelves({ mall })
  // The result must keep the length and order of neighboursOrders, because the entries are looked
  // up by index afterwards.
  const orders = writeOut(neighboursOrders.map(({ activity, ...order }) => ({ ...order, made_from: `community ${activity}` as const })), 700, 200)
  return orders.map((order, at) => {
    const plan = plans.find((one) => one.id === neighboursOrders[at]!.activity)!
    let total = 0
    for (const line of order.detail) {
      // Rounded for one piece before multiplying: 19.90 at 85 per cent gives 1690 cents, so two
      // pieces cost 3380.
      const cents = priceIn(plan, toCents(line.goods_info.goods_attr?.price)) * line.num
      total += cents
      line.total_original_price = toYuan(cents)
      Object.assign(line.goods_info, { total_price: toYuan(cents), total_original_price: toYuan(cents) })
    }
    // Taken once from the whole order, not line by line: in activity 6, goods worth 62.00 lose
    // 6.00 and cost 56.00.
    const off = reductionOf(plan, total)
    return {
      ...order,
      sign: 'community' as const,
      send_type: SendBy.pickup,
      store: doorOf(captains({ mall }).get(neighboursOrders[at]!.captain_id)!),
      waits_until: plan.ends > 0 && plan.condition ? openedAt + plan.ends : 0,
      confirmed_at: order.is_confirm ? openedAt - 10 * HOUR : 0,
      total_goods_original_price: toYuan(total),
      total_goods_price: toYuan(total),
      full_reduce_price: toYuan(off),
      total_pay_price: toYuan(total - off),
    }
  })
})
