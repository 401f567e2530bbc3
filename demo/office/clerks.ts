import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { CardStatus } from '@/core/records/card'
import type { StoreCard, StoreOrder } from '@/core/records/clerk'
import { Cancelling, SendBy, type Flag } from '@/core/records/order'
import { cardStatus, heldCards, usedOf, type HeldCard } from '../account/cards'
import { nameOf } from '../account/giving'
import { member, people, type Account } from '../account/users'
import { example, isFound, pageOf, refuse, serve, type Session } from '../frame'
import { isMallClerk } from '../orders/counter'
import { counterCode, dueIssue } from '../orders/issues'
import { orders, ordersOf, type BookedOrder } from '../orders/orders'
import { columnsOf, isIn, spans, TODAY } from '../periods'
import { officeOrder } from './orders'

/** The signed-in clerk; others are no clerks of any store. */
function clerkIn(session: Session): Account {
  const user = member(session)
  return user.clerkAt.length ? user : refuse('无核销权限')
}

serve($api.clerk.index, (_, session): { is_mall: Flag; is_scan_code_pay: Flag } => ({
  is_mall: isMallClerk(clerkIn(session)) ? 1 : 0,
  is_scan_code_pay: 1,
}))

const wanted = (isDone: boolean, state: string | undefined) => !Number(state) || isDone === (Number(state) === 2)

const afterSaleOf = ({ cancel_status, detail }: BookedOrder) =>
  cancel_status === Cancelling.asked ? '买家申请取消' : (detail.find(({ refund }) => refund)?.refund?.status_text ?? '')

function storeOrder(order: BookedOrder, session: Session): StoreOrder {
  const { orderClerk, ...record } = officeOrder(order, session)
  return {
    ...record,
    is_use: order.handedOver ? 1 : 0,
    code: counterCode(order, dueIssue(order), session),
    refund: afterSaleOf(order),
    orderClerk: orderClerk && { ...orderClerk, updated_at: orderClerk.created_at },
  }
}

/** The orders that are picked up at a clerk's stores, without those that were cancelled unpaid. */
function ordersFor({ clerkAt }: Account, session: Session): BookedOrder[] {
  const buyers = new Set(orders(session).map(({ user_id }) => user_id))
  return [...buyers]
    .flatMap((id) => ordersOf(id, session))
    .filter(({ send_type, store }) => send_type === SendBy.pickup && clerkAt.includes(Number(store?.id)))
    .filter(({ cancel_status, is_pay }) => cancel_status !== Cancelling.done || is_pay)
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))
}

serve($api.clerk.order_list, ({ state, keyword, page }, session) => {
  const found = ordersFor(clerkIn(session), session).filter((order) => {
    const isOpen = !order.handedOver && order.cancel_status !== Cancelling.done
    const isWanted = Number(state) === 1 ? isOpen : wanted(Boolean(order.handedOver), state)
    return isWanted && isFound(keyword, order.order_no, order.mobile)
  })
  const { list, pagination } = pageOf(found, page)
  return { list: list.map((order) => storeOrder(order, session)), pagination }
})
serve($api.clerk.order_detail, ({ id }, session) =>
  storeOrder(ordersFor(clerkIn(session), session).find((order) => order.id === Number(id)) ?? refuse('订单不存在'), session),
)

const isUsedUp = (held: HeldCard) => cardStatus(held, held.user_id) === CardStatus.used

function storeCard(held: HeldCard, session: Session): StoreCard {
  const { id, card, code, from, until, uses, user_id } = held
  return {
    id,
    code,
    name: card.name,
    card_name: card.name,
    pic_url: card.pic_url,
    number: card.number,
    use_number: usedOf(uses),
    is_use: isUsedUp(held) ? 1 : 0,
    receive_id: 0,
    start_time: timeText(from).slice(0, 16),
    end_time: timeText(until).slice(0, 16),
    created_at: timeText(from).slice(0, 16),
    content: card.content,
    clerked_at: uses.length ? timeText(uses.at(-1)!.at).slice(0, 16) : '',
    is_show_history: uses.length ? 1 : 0,
    nickname: nameOf(user_id, session),
    platform_icon: '',
    remark_name: '',
  }
}

/** The cards that a clerk's stores take. What has expired is nobody's business any more. */
const cardsFor = ({ clerkAt }: Account, session: Session) =>
  heldCards(session)
    .filter((held) => held.card.stores.some((id) => clerkAt.includes(id)) && [1, 2].includes(cardStatus(held, held.user_id)))
    .toReversed()

serve($api.clerk.card_list, ({ state, keyword, page }, session) => {
  const { accounts } = people(session)
  const found = cardsFor(clerkIn(session), session).filter((held) => {
    const mobile = accounts.find(({ id }) => id === held.user_id)?.mobile ?? ''
    return wanted(isUsedUp(held), state) && isFound(keyword, held.card.name, nameOf(held.user_id, session), mobile)
  })
  const { list, pagination } = pageOf(found, page)
  return { list: list.map((held) => storeCard(held, session)), pagination }
})
serve($api.clerk.card_detail, ({ id }, session) =>
  storeCard(cardsFor(clerkIn(session), session).find((held) => held.id === Number(id)) ?? refuse('卡券不存在'), session),
)

serve($api.clerk.statistics, ({ num }, session) => {
  const clerk = clerkIn(session)
  const span = spans[Number(num) - 1] ?? TODAY
  const handedOver = ordersFor(clerk, session).flatMap(({ handedOver, total_pay_price }) =>
    handedOver ? { at: timeText(handedOver.at), cents: toCents(total_pay_price), num: 1 } : [],
  )
  const writtenOff = heldCards(session).flatMap(({ uses }) =>
    uses.filter(({ store_id }) => clerk.clerkAt.includes(store_id)).map(({ at, use_number }) => ({ at: timeText(at), num: use_number })),
  )
  const sold = handedOver.filter(({ at }) => isIn(span, at))
  const used = writtenOff.filter(({ at }) => isIn(span, at))
  const count = (list: { num: number }[]) => list.reduce((sum, one) => sum + one.num, 0)
  return {
    order_num: sold.length,
    total_pay_price: toYuan(sold.reduce((sum, { cents }) => sum + cents, 0)),
    card_num: count(used),
    list: columnsOf(span).map(({ name, has }) => ({ name, value: count([...sold, ...used].filter(({ at }) => has(at))) })),
  }
})

example('/plugins/clerk/order/order', { status: 1 })
example('/plugins/clerk/detail/detail', { id: 1021 })
