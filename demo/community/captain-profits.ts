/*
 * Works out what captains earn with the orders they collect and shows it by activity and by order.
 * Profits are computed anew from the orders at each request; only the settled ones are reported to
 * the withdrawals, whose purse in turn tells how much is left. An order counts as settled once its
 * is_sale is 1 and no after-sale request is open, and the desk at the end sets that flag by hand.
 */
import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { member } from '../account/users'
import { cashSettingOf, earns, purse } from '../agents/withdrawals'
import { desk, safe } from '../desk'
import { pageOf, refuse, serve, type Session } from '../frame'
import { isUnsettled, stillPaid, worthOf } from '../orders/after-sale'
import { changeOrder, ordersIn, type BookedOrder } from '../orders/orders'
import { activities, soldIn, type Activity } from './activities'
import { ownCaptain } from './captains'

/**
 * One order's share for the captain. The activity's profit is a percentage of what the order is
 * worth, rounded to whole cents order by order: 10 per cent of 60.20 gives 602. Totals add these
 * rounded amounts.
 */
interface Profit {
  order: BookedOrder
  cents: number
  /** It is the captain's for good: nothing can be sent back any more. */
  isSettled: boolean
}

/** What a captain earns with the orders of an activity, the latest first. */
const profitsOf = (activity: Activity, captain_id: number, session: Session): Profit[] =>
  soldIn(activity, session, captain_id).map((order) => ({
    order,
    cents: Math.round((worthOf(order) * activity.profit) / 100),
    isSettled: order.is_sale === 1 && !order.after_sales.some(isUnsettled),
  }))

const allProfits = (captain_id: number, session: Session) => activities(session).flatMap((activity) => profitsOf(activity, captain_id, session))
const sumOf = (profits: Profit[]) => profits.reduce((sum, { cents }) => sum + cents, 0)
const settled = (profits: Profit[]) => profits.filter(({ isSettled }) => isSettled)

// Only settled profit counts as earned; the rest can't be withdrawn yet.
earns('community', ({ id }, session) => sumOf(settled(allProfits(id, session))))

serve($api.community.setting, (_, session) => {
  // Called only for its refusal of people who aren't captains.
  ownCaptain(session)
  return cashSettingOf('community', session)
})

serve($api.community.profit, ({ page }, session) => {
  const { user_id } = ownCaptain(session)
  // What was withdrawn comes off the oldest activities.
  let withdrawn = sumOf(settled(allProfits(user_id, session))) - purse('community', member(session), session)
  // Walks from the oldest activity to the latest, using up withdrawn on the way. With 30 earned in
  // the older one, 50 in the later one and 31 withdrawn, the first keeps 0 and passes on 1, the
  // second keeps 49. The order matters, and so does going through all activities before a page is
  // cut out.
  const sold = activities(session).toSorted((a, b) => a.from - b.from).flatMap((activity) => {
    const profits = profitsOf(activity, user_id, session)
    if (!profits.length) return []
    const earned = sumOf(settled(profits))
    const rest = Math.max(0, earned - withdrawn)
    // Takes off just what this activity covered, so withdrawn stops at 0 and later activities keep
    // their full amount.
    withdrawn -= earned - rest
    return {
      activity: { id: activity.id, title: activity.title, start_at: timeText(activity.from) },
      order_num: profits.length,
      total_pay_price: toYuan(profits.reduce((sum, { order }) => sum + stillPaid(order), 0)),
      profit_price: toYuan(sumOf(profits)),
      stay_price: toYuan(rest),
    }
  })
  // Turned round only now, as the page shows the latest first.
  return pageOf(sold.toReversed(), page)
})

serve($api.community.profit_orders, ({ type, page }, session) => {
  const profits = allProfits(ownCaptain(session).user_id, session).toSorted((a, b) => b.order.created_at.localeCompare(a.order.created_at))
  // The beginning that an order's time must share with the present: 10 characters for the day, 7
  // for the month. Otherwise it is empty, and every order matches.
  const since = timeText().slice(0, type === 'day' ? 10 : type === 'month' ? 7 : 0)
  const rows = profits.filter(({ order }) => order.created_at.startsWith(since)).map(({ order, cents, isSettled }) => ({
    order_no: order.order_no, profit_price: toYuan(cents), created_at: order.created_at, status: isSettled ? '已结算' : '待结算',
  }))
  // The totals cover all orders, whatever period the rows are limited to. Here stay_price is the
  // profit not settled yet, while in the list by activity it is settled profit not withdrawn yet.
  const all = sumOf(profits)
  return { ...pageOf(rows, page), statics: { all_price: toYuan(all), stay_price: toYuan(all - sumOf(settled(profits))) } }
})

/** What was picked up, and could still be sent back. */
const picked = (session: Session) =>
  ordersIn(0, session).filter((order) => order.captain_id && order.is_confirm && !order.is_sale && !order.cancel_status)
desk(
  '团长利润',
  (session) => {
    const rows = picked(session).map(({ id, order_no, name }) =>
      `<tr><td>${order_no}<td>${safe(name)}<td><button name="finish" value="${id}">售后期已过</button>`)
    return rows.length ? `<table>${rows.join('')}</table>` : '<p>没有已提货、待结算的订单'
  },
  ({ finish }, session) => {
    // Looked up again among the picked-up orders, so a second press on an old page is refused.
    const order = picked(session).find(({ id }) => id === Number(finish)) ?? refuse('这笔订单已经结算')
    // This is the flag profitsOf reads. Having it, the order also drops out of picked and so off
    // the desk.
    changeOrder(order, { is_sale: 1 })
    return '利润已结算给团长'
  },
)
