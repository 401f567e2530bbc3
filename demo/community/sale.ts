/*
 * Plugs community activities into the checkout and keeps their orders moving until they are sent.
 * The hooks given to sellBy price the goods, check the activity and the captain, and mark the new
 * order with both. An order placed before its activity has reached its condition carries
 * waits_until, which whenPaid clears for the whole activity as soon as a payment fulfils it. The
 * desk at the end lets the mall start, end and send by hand, using the same activity and order
 * records.
 */
import { toCents } from '@/core/base/money'
import type { CheckoutEntry } from '@/core/records/checkout'
import { CommunityStatus } from '@/core/records/community'
import { SendBy } from '@/core/records/order'
import { member, type Account } from '../account/users'
import { desk, safe } from '../desk'
import { refuse, type Session } from '../frame'
import { sellBy } from '../orders/checkout'
import { changeOrder, isReady, whenPaid } from '../orders/orders'
import { activities, activityRecord, activityStatus, findActivity, goodsOf, isMet, ordersFor, pricedItem, type Activity } from './activities'
import { bindCaptain, captainFor, captainRules, doorOf, type Captain } from './captains'
import { cartLinesOf, leaveCart } from './cart'
import { reductionOf } from './data/activities'

/** The captain whose door the buyer was shown: the goods must not go to another one unseen. */
function agreedCaptain({ middleman_id }: Partial<CheckoutEntry>, buyer: Account, session: Session): Captain {
  // Two ways to fail: no captain can be found at all, or the one found differs from the one the
  // entry names. The entry's id is turned into a number before comparing.
  const captain = captainFor(buyer, middleman_id, session) ?? refuse('请先选择为您收单的团长')
  return captain.user_id === Number(middleman_id) ? captain : refuse('您的团长有变动，请返回活动页确认提货地址')
}

const DAY = 86400_000

sellBy('community', {
  sendTypes: [SendBy.pickup],
  cart: ({ activity_id }, buyer, session) => cartLinesOf(buyer.id, Number(activity_id), session),
  stores: (entry, buyer, session) => [doorOf(agreedCaptain(entry, buyer, session))],
  price({ item, row, num }, { entry }, session) {
    // The activity's own price for the chosen variant, matched by the id of the row; the usual
    // price of that row is not used.
    const own = pricedItem(findActivity(entry.activity_id, session), item).attr.find(({ id }) => id === row.id)!
    return toCents(own.price) * num
  },
  // Tiers do not add up, the largest one reached counts: with 5.00 off from 59.00 and 12.00 off
  // from 99.00, goods worth 100.00 lose 12.00.
  reduction: ({ entry, goods }, session) => reductionOf(findActivity(entry.activity_id, session), goods),
  uses({ entry, lines }, buyer, session) {
    const activity = findActivity(entry.activity_id, session)
    const status = activityStatus(activity)
    // The status serves as the index, so the messages must stay in the order of CommunityStatus.
    if (status !== CommunityStatus.running) refuse(['本次团购还没有开始', '', '本次团购已经结束', '本次团购活动已经下架'][status]!)
    const captain = agreedCaptain(entry, buyer, session)
    // What is offered depends on the captain too. A single line outside the offer refuses the
    // whole purchase and is named in the message.
    const offered = goodsOf(activity, captain.user_id, session)
    const other = lines.find(({ item }) => !offered.some(({ id }) => id === item.id))
    if (other) refuse(`${other.item.name} 已经不在这次团购里`)
    return {
      // Up to here things are only checked; binding the buyer to the captain and clearing the cart
      // wait for this call. Only the rows bought leave the cart.
      take() {
        bindCaptain(buyer, captain.user_id, session)
        leaveCart(buyer.id, activity.id, lines.map(({ row }) => row.id), session)
      },
      giveBack() {},
    }
  },
  order({ entry }, session) {
    // Payment is due at the activity's end or after a day, whichever comes first: five hours for
    // one that ends in five hours, 24 for one that runs two more days.
    const activity = findActivity(entry.activity_id, session)
    return {
      sign: 'community',
      made_from: `community ${activity.id}`,
      captain_id: captainFor(member(session), entry.middleman_id, session)!.user_id,
      pay_until: Math.min(activity.until, Date.now() + DAY),
      waits_until: isMet(activity, session) ? 0 : activity.until,
      order_page_url: '/plugins/community/order/order?is_user=1',
    }
  },
})

whenPaid((bought, session) => {
  for (const activity of activities(session)) {
    // Skips activities already marked as met, those none of the paid orders belongs to, and those
    // still short of their condition.
    if (activity.isMet || !bought.some(({ made_from }) => made_from === `community ${activity.id}`) || !isMet(activity, session)) continue
    activity.isMet = true
    // Releases every order of the activity, including those paid earlier by other buyers.
    for (const order of ordersFor(activity, session)) changeOrder(order, { waits_until: 0 })
  }
})

/**
 * Serves both the number on the button and the sending itself, so the two follow one rule.
 */
const toSend = (activity: Activity, session: Session) =>
  ordersFor(activity, session).filter((order) => isReady(order) && !order.is_send && !order.cancel_status)

desk(
  '社区团购',
  (session) => {
    const rows = activities(session).flatMap((activity) => {
      const { title, statusText } = activityRecord(activity, session)
      const unsent = toSend(activity, session)
      const buttons = [
        activityStatus(activity) === CommunityStatus.coming ? `<button name="start" value="${activity.id}">马上开始</button>` : '',
        activityStatus(activity) === CommunityStatus.running ? `<button name="end" value="${activity.id}">马上截单</button>` : '',
        unsent.length ? `<button name="send" value="${activity.id}">${unsent.length} 单送到提货点</button>` : '',
      ].join(' ')
      // Joining three empty strings still leaves two spaces, hence the trim. An activity with
      // nothing to do returns an empty array, which flatMap drops from the table.
      return buttons.trim() ? `<tr><td>${safe(title)}<td>${statusText}<td>${buttons}` : []
    })
    // The label names what a click will do, the opposite of the present setting.
    const change = captainRules(session).mayChange ? '不允许买家更换团长' : '允许买家更换团长'
    return `<table>${rows.join('')}</table><p><button name="change" value="1">${change}</button>`
  },
  ({ start, end, send, change: changes }, session) => {
    if (changes) return void (captainRules(session).mayChange = !captainRules(session).mayChange)
    // Each button sends its activity's id under its own name, so the first value present is the
    // id.
    const activity = findActivity(start || end || send, session)
    if (start) activity.from = Date.now()
    if (end) {
      activity.until = Date.now()
      for (const order of ordersFor(activity, session)) {
        // An order that no longer waits keeps its 0; one still waiting gets the new end.
        changeOrder(order, { pay_until: activity.until, waits_until: order.waits_until && activity.until })
      }
    }
    if (send) for (const order of toSend(activity, session)) changeOrder(order, { is_send: 1 })
    return `${activity.title}：${activityRecord(activity, session).statusText}`
  },
)
