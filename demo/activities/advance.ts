import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { AdvanceStep, type AdvanceGoods, type AdvanceOrder } from '@/core/records/advance'
import type { GoodsListItem } from '@/core/records/goods'
import { Cancelling } from '@/core/records/order'
import { moveBalance } from '../account/balance'
import { member, people, type Account } from '../account/users'
import { desk, safe } from '../desk'
import { example, keep, pageOf, refuse, serve, whenDue, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import { priceSpan, type Item } from '../goods/data/build'
import { findGoods, findVariant, goodsCard, goodsRecord, putBack, recallVariant, sell, shelves } from '../goods/goods'
import { unitPrice } from '../goods/member-price'
import type { ShopBill } from '../orders/bill'
import { pictureOf, whyNot } from '../orders/cart'
import { sellBy } from '../orders/checkout'
import { countBought, limitFor } from '../goods/limits'
import { awaitsPayment, cancelOrder, orders, type BookedOrder } from '../orders/orders'
import { createPayment } from '../account/payment'
import { servePosters } from '../posters/goods-posters'
import { earlierDeposits, preSales, type PreSale } from './data/advance'

const DAY = 86400_000
const PAGE = '/plugins/advance/detail/detail'

/** A pre-sale order in the shop's books. */
interface Booked {
  id: number
  user_id: number
  goods_id: number
  row_id: number
  num: number
  /** Cents, of one piece. */
  price: number
  at: number
  isPaid: boolean
  /** The payment that was last made for it, and for how many pieces. */
  payment?: { id: number; num: number }
  /** Its pieces went back into stock because the rest was not paid. */
  isLost?: boolean
  /** The shop has cancelled an order for the rest. */
  isRefused?: boolean
  /** The deposit went back. */
  isBack?: boolean
}

/** The pre-sales of one copy of the mall, with their moments. */
const sales = keep((mall) => {
  const { openedAt } = shelves({ mall })
  return preSales.map(({ starts, ends, ...sale }) => ({ ...sale, from: openedAt + starts, until: openedAt + ends }))
})
type Running = Omit<PreSale, 'starts' | 'ends'> & { from: number; until: number }

const bookings = keep((mall): Booked[] =>
  earlierDeposits.map(({ ago, variant, ...one }, index) => {
    const row = shelves({ mall }).items.find(({ id }) => id === one.goods_id)!.attr[variant]!
    const { off } = preSales.find(({ goods_id }) => goods_id === one.goods_id)!
    return { ...one, id: index + 1, user_id: 1, row_id: row.id, price: toCents(row.price) - off, at: Date.now() - ago }
  }),
)

const saleOf = (goodsId: number | string, session: Session): Running =>
  sales(session).find(({ goods_id }) => goods_id === Number(goodsId)) ?? refuse('这件商品没有预售')

/** An item at its pre-sale prices. */
function atSalePrice(item: Item, { off }: Running): Item {
  const attr = item.attr.map((row) => {
    const price = toYuan(Math.max(0, toCents(row.price) - off))
    return { ...row, price, price_member: price }
  })
  return { ...item, attr, ...priceSpan(attr) }
}

const timesOf = ({ from, until, pay_limit }: Running) => ({
  start_prepayment_at: timeText(from),
  end_prepayment_at: timeText(until),
  pay_limit,
})

/** What is in pre-sale, or soon will be, as lists show it. */
const cards = (session: Session): GoodsListItem[] =>
  sales(session).flatMap((sale) => {
    if (sale.until <= Date.now()) return []
    const { deposit, swell, goods_id, from, until } = sale
    const item = atSalePrice(findGoods(goods_id, session), sale)
    return {
      ...goodsCard(item, session),
      sign: 'advance',
      page_url: `${PAGE}?id=${goods_id}`,
      original_price: item.original_price,
      deposit: toYuan(deposit),
      swell_deposit: toYuan(swell),
      ...timesOf(sale),
      // Lists count down to the end only once it has begun.
      end_prepayment_time: from <= Date.now() ? Math.round((until - Date.now()) / 1000) : undefined,
    }
  })
sellsAs('advance', cards)

serve($api.advance.detail, ({ id }, session) => {
  const sale = saleOf(id, session)
  const amounts = { deposit: toYuan(sale.deposit), swell_deposit: toYuan(sale.swell) }
  const goods = goodsRecord(atSalePrice(findGoods(id, session), sale), session, 'advance')
  const record: AdvanceGoods = {
    ...goods,
    sales: sale.sales,
    attr: goods.attr.map((row) => ({ ...row, ...amounts })),
    group_min_member_price: goods.price_member_min,
    group_max_member_price: goods.price_member_max,
    advanceGoods: { ...amounts, ...timesOf(sale), ladder_rules: sale.ladder_rules },
  }
  return { goods: record }
})
servePosters($api.advance.poster_config, $api.advance.poster_generate, (item, session) => {
  const { price_min, price_max } = atSalePrice(item, saleOf(item.id, session))
  return { page: `${PAGE}?id=${item.id}`, sign: 'advance', min_price: price_min, max_price: price_max }
})

/** The order for the rest, unless it was given up unpaid. Where the deposit went back, too, that was the end. */
const orderOf = ({ id, isBack }: Booked, session: Session): BookedOrder | undefined =>
  orders(session).find(({ made_from, cancel_status, is_pay }) => made_from === `advance ${id}` && (cancel_status !== Cancelling.done || is_pay || isBack))

const payUntil = ({ until, pay_limit }: Running) => (pay_limit < 0 ? Infinity : until + pay_limit * DAY)

/** Where an order stands; nothing for a deposit that was not paid in time. */
function stepOf(booked: Booked, session: Session): AdvanceStep | undefined {
  const sale = saleOf(booked.goods_id, session)
  const now = Date.now()
  if (!booked.isPaid) return now < sale.until ? AdvanceStep.unpaid : undefined
  const order = orderOf(booked, session)
  if (order && !awaitsPayment(order)) return AdvanceStep.done
  if (now < sale.until) return AdvanceStep.booked
  if (now < payUntil(sale)) return AdvanceStep.due
  if (order) cancelOrder(order, session)
  if (!booked.isLost) {
    booked.isLost = true
    putBack(booked.goods_id, booked.row_id, booked.num, session)
  }
  return AdvanceStep.lapsed
}

/** What is left to pay for one piece: the price at the discount that all buyers together have reached, less what the deposit counts for. */
function restOf({ goods_id, price }: Booked, session: Session) {
  const { sales: sold, ladder_rules, swell } = saleOf(goods_id, session)
  const discount = ladder_rules.findLast(({ num }) => num <= sold)?.discount
  const reduced = discount ? Math.round((price * Number(discount)) / 10) : price
  return { discount, reduced, rest: Math.max(0, reduced - swell) }
}

/** Where the shop has cancelled the rest, the deposit goes back, too, once that can't be ordered anew. */
export function returnDeposits(session: Session) {
  for (const booked of bookings(session)) {
    const isOver = stepOf(booked, session) === AdvanceStep.lapsed || orderOf(booked, session)?.cancel_status === Cancelling.done
    if (!isOver || !booked.isRefused || booked.isBack) continue
    booked.isBack = true
    const buyer = people(session).accounts.find(({ id }) => id === booked.user_id)!
    const cents = saleOf(booked.goods_id, session).deposit * booked.num
    moveBalance(buyer, cents, '商家取消订单，退回定金', session, orderOf(booked, session)!.order_no)
  }
}
whenDue(returnDeposits)

const numberOf = ({ id, at }: Booked) => `YS${timeText(at).replace(/\D/g, '')}${String(id).padStart(4, '0')}`

function preSaleRecord(booked: Booked, step: AdvanceStep, session: Session): AdvanceOrder {
  const { id, goods_id, row_id, num, price } = booked
  const { item, row } = recallVariant(goods_id, row_id, session)
  const sale = saleOf(goods_id, session)
  const order = orderOf(booked, session)
  return {
    id,
    advance_no: numberOf(booked),
    status_num: step,
    goods: { id: goods_id, mch_id: item.mch_id, goodsWarehouse: { cover_pic: pictureOf(item, row), name: item.name } },
    goodsAttr: { ...row, price: toYuan(price) },
    attr_name: row.attr_list.map(({ attr_name }) => attr_name).join('，'),
    goods_num: num,
    deposit: toYuan(sale.deposit * num),
    swell_deposit: toYuan(sale.swell * num),
    tail_money: toYuan(restOf(booked, session).rest * num),
    is_pay: booked.isPaid ? 1 : 0,
    ...timesOf(sale),
    order_id: order?.id ?? 0,
    pay_type: order?.pay_type ?? 0,
  }
}

const bookedBy = (user: Account, session: Session) => bookings(session).filter(({ user_id }) => user_id === user.id)
const ownBooking = (id: number | string | undefined, session: Session) =>
  bookedBy(member(session), session).find((one) => one.id === Number(id)) ?? refuse('预售订单不存在')

serve($api.advance.order_list, ({ status, keyword = '', page }, session) => {
  const word = keyword.trim().toLowerCase()
  const found = bookedBy(member(session), session).flatMap((booked) => {
    const step = stepOf(booked, session)
    if (!step || (Number(status) && step !== Number(status))) return []
    const order = preSaleRecord(booked, step, session)
    return `${order.advance_no} ${order.goods?.goodsWarehouse?.name}`.toLowerCase().includes(word) ? order : []
  })
  return pageOf(found, page)
})

countBought((goodsId, userId, session) =>
  bookings(session)
    .filter((one) => one.goods_id === goodsId && one.user_id === userId && one.isPaid && !one.isLost && !orderOf(one, session))
    .map(({ num, at }) => ({ num, at: timeText(at) })),
)

/** Why no deposit can be paid for this many pieces, or "". */
function obstacle({ user_id, goods_id, row_id, num }: Pick<Booked, 'user_id' | 'goods_id' | 'row_id' | 'num'>, session: Session): string {
  const sale = saleOf(goods_id, session)
  const { item, row } = findVariant(goods_id, row_id, session)
  const limit = limitFor(item, { id: user_id }, session)
  if (Date.now() < sale.from) return '预售还没有开始'
  if (Date.now() >= sale.until) return '定金支付已截止'
  if (!Number.isInteger(num) || num < item.min_number) return '请选择数量'
  return whyNot(item, session) || (num > row.stock ? '库存不足' : limit && num > limit.rest_number ? limit.text : '')
}

function payDeposit(booked: Booked, session: Session) {
  if (booked.isPaid) refuse('定金已经支付')
  const hindrance = obstacle(booked, session)
  if (hindrance) refuse(hindrance)
  const { item, row } = findVariant(booked.goods_id, booked.row_id, session)
  const sale = saleOf(booked.goods_id, session)
  const { num } = booked
  // Asked for again, it is the same payment: an outside page that is still open takes no money any more.
  if (booked.payment?.num === num) return booked.payment.id
  const amount = sale.deposit * num
  const title = `${item.name}（定金）`
  const id = createPayment(session, {
    amount,
    title,
    parts: [{ amount, title, order_no: numberOf(booked) }],
    paid() {
      // The deposit may have been paid on another phone meanwhile, or somebody has taken the last piece.
      const reason = booked.isPaid ? '定金已经支付' : obstacle(booked, session)
      if (reason) refuse(reason)
      // An earlier payment is for as many pieces as were wanted then.
      if (booked.num !== num) refuse('购买数量已更改，请重新支付定金')
      sell(item, row, num)
      booked.isPaid = true
      sale.sales += num
    },
  })
  booked.payment = { id, num }
  return id
}

serve($api.advance.deposit, ({ goods_id, goods_attr_id, num }, session) => {
  const user = member(session)
  const { item, row } = findVariant(goods_id, goods_attr_id, session)
  const wanted = { user_id: user.id, goods_id: item.id, row_id: row.id, num: Number(num) }
  const hindrance = obstacle(wanted, session)
  if (hindrance) refuse(hindrance)
  const price = toCents(unitPrice(atSalePrice(item, saleOf(item.id, session)), row, session))
  const all = bookings(session)
  let booked = bookedBy(user, session).find((one) => !one.isPaid && one.row_id === row.id)
  if (!booked) {
    booked = { ...wanted, id: 1 + Math.max(0, ...all.map(({ id }) => id)), price, at: Date.now(), isPaid: false }
    all.unshift(booked)
  }
  Object.assign(booked, { num: wanted.num, price })
  return { pay_id: payDeposit(booked, session) }
})

serve($api.advance.deposit_pay, ({ id }, session) => ({ pay_id: payDeposit(ownBooking(id, session), session) }))

/** The pre-sale order whose rest a checkout pays. */
function dueFor({ entry, lines: [line, ...others] }: ShopBill, session: Session): Booked {
  const booked = ownBooking(entry.advance_id, session)
  if (others.length || line?.row.id !== booked.row_id || line.num !== booked.num) refuse('商品和预售订单不一致')
  if (stepOf(booked, session) !== AdvanceStep.due) refuse('现在不能支付尾款，请刷新预售订单')
  return booked
}

sellBy('advance', {
  isSetAside: true,
  price: ({ num }, shop, session) => restOf(dueFor(shop, session), session).rest * num,
  uses(shop, _, session) {
    const booked = dueFor(shop, session)
    if (orderOf(booked, session)) refuse('尾款订单已经生成，请到预售订单里付款')
    return { take() {}, giveBack: (isRefused) => void (booked.isRefused ||= isRefused) }
  },
  preview(shop, session) {
    const booked = dueFor(shop, session)
    const { discount, reduced } = restOf(booked, session)
    const { swell, deposit } = saleOf(booked.goods_id, session)
    return {
      rows: [
        { name: '预售价', text: `￥${toYuan(booked.price * booked.num)}` },
        ...(discount ? [{ name: `大家一起买到 ${Number(discount)} 折`, text: `-￥${toYuan((booked.price - reduced) * booked.num)}` }] : []),
        { name: `已付定金￥${toYuan(deposit * booked.num)}，抵`, text: `-￥${toYuan(swell * booked.num)}` },
      ],
    }
  },
  // The order has no activity's sign, because the order's page would then tell no sums.
  order: ({ entry, lines }, session) => ({
    made_from: `advance ${Number(entry.advance_id)}`,
    pay_until: Math.min(payUntil(saleOf(lines[0]!.item.id, session)), Date.now() + DAY),
    taken: lines.map(({ item, row, num }) => ({ goods_id: item.id, row_id: row.id, num })),
    isSetAside: true,
  }),
})

desk(
  '预售',
  (session) => {
    const running = sales(session).filter(({ from, until }) => from <= Date.now() && until > Date.now())
    const rows = running.map(
      ({ goods_id, until }) =>
        `<tr><td>${safe(findGoods(goods_id, session).name)}<td>${timeText(until)}<td><button name="end" value="${goods_id}">截止定金，开始收尾款</button>`,
    )
    return running.length ? `<table>${rows.join('')}</table>` : '<p>没有正在收定金的预售。</p>'
  },
  ({ end }, session) => void (saleOf(end!, session).until = Date.now()),
)

example(PAGE, { id: 503 })
