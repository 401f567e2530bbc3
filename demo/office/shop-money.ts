/*
 * Works out a shop's money from its orders instead of keeping a separate total: what is sold, what
 * is still open to claims, what is settled and what the mall keeps as a fee. The callback given to
 * earns reports the settled sum less fees, and purse, withdraw and the other withdrawal functions
 * are called with the same key 'mch'. Sums are counted in cents and turned into yuan on the way
 * out. The endpoints work on the shop of the signed-in session.
 */
import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { timeOf, timeText, twoDigits } from '@/core/base/time'
import type { BalanceLog } from '@/core/records/balance'
import type { CashSetting } from '@/core/records/cash'
import { Cancelling } from '@/core/records/order'
import type { ShopCashRequest } from '@/core/records/shop-money'
import { cashSettingOf, earns, progressOf, purse, withdraw, withdrawalsOf } from '../agents/withdrawals'
import { account, people, type Account } from '../account/users'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import { shops } from '../goods/shops'
import { paidBack, reachesMall, stillPaid } from '../orders/after-sale'
import { ordersIn, type BookedOrder } from '../orders/orders'
import { shopOf } from '../staff/office'

const DAY = 86400_000

/** Whoever gets a shop's money. */
function ownerOf(mch_id: number, session: Session): Account {
  const owner = shops(session).find((shop) => shop.mch_id === mch_id)?.owner
  return people(session).accounts.find(({ id }) => id === owner) ?? account(-mch_id, '', '商家')
}

/** What the mall keeps of a shop's orders, in per mille: agreed on when the shop was accepted. */
const rateOf = (mch_id: number, session: Session) => shops(session).find((shop) => shop.mch_id === mch_id)!.inner.transfer_rate
/**
 * Rounded to a whole cent for each order: 4473 cents at a rate of 6 give 26.838, so 27. Earnings
 * and movements both take the fee from here, which keeps their cents alike.
 */
const feeOf = (order: BookedOrder, rate: number) => Math.round((stillPaid(order) * rate) / 1000)
/**
 * An order that was paid back in full has nothing left in stillPaid and no longer counts as sold.
 */
const isSold = (order: BookedOrder) => order.is_pay === 1 && order.cancel_status !== Cancelling.done && stillPaid(order) > 0
/**
 * Narrower than isSold: an order for which reachesMall is false counts in the monthly sales, but
 * not in what the mall settles.
 */
const isKept = (order: BookedOrder) => isSold(order) && reachesMall(order)
/** Once nobody can ask for the money back, it belongs to the shop. */
const settled = (mch_id: number, session: Session) => ordersIn(mch_id, session).filter((order) => isKept(order) && order.is_sale === 1)
/**
 * Splits the kept orders with settled by is_sale, so no order is counted in both sums.
 */
const unsettled = (mch_id: number, session: Session) => ordersIn(mch_id, session).filter((order) => isKept(order) && !order.is_sale)
const sum = (orders: BookedOrder[], amount = stillPaid) => orders.reduce((all, order) => all + amount(order), 0)

earns('mch', (user, session) => {
  // One person can own several shops, whose earnings add up to a single figure.
  const owned = shops(session).filter(({ mch_id, owner }) => owner === user.id || user.id === -mch_id)
  return owned.reduce((all, { mch_id, inner }) => {
    return all + sum(settled(mch_id, session), (order) => stillPaid(order) - feeOf(order, inner.transfer_rate))
  }, 0)
})

serve($api.mch.account, (_, session) => {
  const mch_id = shopOf(session)
  // close_money is the settled sum before fees. The rate is in per mille, so the text divides it
  // by ten: 6 reads as 0.6%.
  return {
    mch_id,
    account_money: toYuan(purse('mch', ownerOf(mch_id, session), session)),
    not_close_money: toYuan(sum(unsettled(mch_id, session))),
    close_money: toYuan(sum(settled(mch_id, session))),
    fee_text: `订单过了售后期即结算到账户。结算时，商城按买家实付金额的${rateOf(mch_id, session) / 10}%收取交易手续费。买家付的现金由您直接收下，不在这里结算，也不收手续费。`,
  }
})

/** What came onto the account and what left it, the newest first. */
function movements(mch_id: number, session: Session): BalanceLog[] {
  const rate = rateOf(mch_id, session)
  const moves = [
    ...settled(mch_id, session).flatMap((order) => {
      // The time of settlement is derived, as nine days after the order was made. The cap at the
      // present keeps an order that was settled sooner from showing a date in the future.
      const at = timeText(Math.min(Date.now(), timeOf(order.created_at) + 9 * DAY))
      return [
        { desc: `订单结算 ${order.order_no}`, cents: stillPaid(order), at },
        { desc: `交易手续费 ${order.order_no}`, cents: -feeOf(order, rate), at },
      ]
    }),
    ...withdrawalsOf('mch', ownerOf(mch_id, session), session).flatMap((one) => {
      const taken = { desc: '申请提现', cents: -one.cents, at: timeText(one.at) }
      // A refused withdrawal stays visible as two moves, one out and one back, which cancel each
      // other.
      return one.refused ? [taken, { desc: `提现退回：${one.reason}`, cents: one.cents, at: timeText(one.refused.at) }] : [taken]
    }),
  ]
  // Moves of zero cents, such as the fee at a rate of 0, are dropped. Numbering happens while the
  // oldest is first, so ids grow with time, and reverse then puts the newest on top. The sort is
  // stable, so an order's fee, which has the same time as its settlement, gets the higher id and
  // stands above it.
  return moves
    .filter(({ cents }) => cents)
    .toSorted((a, b) => a.at.localeCompare(b.at))
    .map(({ desc, cents, at }, index) => ({ id: index + 1, desc, created_at: at, type: cents > 0 ? 1 : 2, money: toYuan(Math.abs(cents)) }))
    .reverse()
}
serve($api.mch.account_log, ({ date, page }, session) =>
  pageOf(movements(shopOf(session), session).filter(({ created_at }) => created_at.startsWith(date)), page, 20),
)

serve($api.mch.settle_list, ({ type, page }, session) => {
  // The type may arrive as text, and "0" is truthy as a text, so Number has to decide between the
  // two lists.
  const { list, pagination } = pageOf((Number(type) ? settled : unsettled)(shopOf(session), session), page)
  return {
    list: list.map((order) => ({
      id: order.id,
      order_no: order.order_no,
      // The sums above the list are without what was paid back, so each order tells of it.
      order_status_text: order.status_text + (paidBack(order) ? `，已退款${toYuan(paidBack(order))}元` : ''),
      total_pay_price: order.total_pay_price,
      goods_name: order.detail.map(({ goods_info }) => goods_info.name).join('、'),
    })),
    pagination,
  }
})

serve($api.mch.cash_log, ({ date, page }, session) => {
  // The date is matched as a prefix, so a month works as well as a day, and an empty one lets
  // everything through.
  const mine = withdrawalsOf('mch', ownerOf(shopOf(session), session), session).filter(({ at }) => timeText(at).startsWith(date))
  const { list, pagination } = pageOf(mine, page, 20)
  return { list: list.map((one) => ({ id: one.id, ...progressOf(one), created_at: timeText(one.at), money: toYuan(one.cents) })), pagination }
})

/** The signed-in merchant's shop; the phone may name no other. */
function ownShop(mch_id: string | undefined, session: Session): number {
  const own = shopOf(session)
  return !mch_id || Number(mch_id) === own ? own : refuse('这不是您的店铺')
}

/**
 * Puts name and mobile under the phone's words nickname and account; cash_submit turns the same
 * two back.
 */
const shopAccounts = (last: CashSetting['last_cash_list']) =>
  Object.fromEntries(
    Object.entries(last ?? {}).map(([key, one]) => {
      const { name: nickname, mobile, bank_name, qrcode } = one?.extra ?? {}
      return [key, { use_qrcode: one?.use_qrcode, type_data: { nickname, account: mobile, bank_name, qrcode } }]
    }),
  )

serve($api.mch.setting, ({ mch_id }, session) => {
  const owner = ownerOf(ownShop(mch_id, session), session)
  const { pay_type = [], last_cash_list, template_message_withdraw: template_message_list, ...setting } = cashSettingOf('mch', session, owner)
  return { setting: { ...setting, cash_type: pay_type, last_cash_list: shopAccounts(last_cash_list) }, template_message_list }
})

serve($api.mch.cash_submit, ({ mch_id, money, type, type_data, use_qrcode, token }, session) => {
  const { account: mobile, nickname: name, bank_name, qrcode }: ShopCashRequest['type_data'] = Object(JSON.parse(type_data))
  const request = { price: money, type: type === 'wx' ? 'wechat' : type, use_qrcode, name, mobile, bank_name, qrcode, token }
  return withdraw('mch', request, session, ownerOf(ownShop(mch_id, session), session))
})

const names = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

serve($api.mch.count_months, (_, session) => {
  shopOf(session)
  // The current year gets its months up to this one and the year before gets all twelve.
  const [year, last] = timeText().split('-').map(Number) as [number, number]
  const monthsOf = (count: number, of: number) =>
    names.slice(0, count).map((name_en, at) => ({ month: `${of}-${twoDigits(at + 1)}`, name_en, name_cn: `${at + 1}月` }))
  return { year_list: [{ year: `${year - 1}年`, month_list: monthsOf(12, year - 1) }, { year: `${year}年`, month_list: monthsOf(last, year) }] }
})

serve($api.mch.count, ({ month }, session) => {
  const shop = shopOf(session)
  const [year, number] = month.split('-').map(Number) as [number, number]
  const soldIn = (start: string) => sum(ordersIn(shop, session).filter((order) => isSold(order) && order.created_at.startsWith(start)))
  // Day 0 of a month is the last day of the one before, and Date counts months from 0 while number
  // starts at 1. For 2026-02 this is new Date(2026, 2, 0), 28 February, so 28 days.
  const days = new Date(year, number, 0).getDate()
  // The running month is averaged over the days up to today, any other over its full length.
  const passed = timeText().startsWith(month) ? new Date().getDate() : days
  // number - 2 is the index of the previous month. In January it is -1, which Date takes as
  // December of the year before.
  const [total, before] = [soldIn(month), soldIn(timeText(new Date(year, number - 2, 1).getTime()).slice(0, 7))]
  // Per cent with one decimal: 1234 after 1000 gives 23.4. When before is 0 the result is no
  // finite number, and the answer shows '--' instead.
  const change = Math.round(((total - before) / before) * 1000) / 10
  return {
    monthly_order_pay_price_average: toYuan(total / passed),
    monthly_order_pay_price_count: toYuan(total),
    contrast_prev_monthly: before ? `${change > 0 ? '+' : ''}${change}%` : '--',
    list: Array.from({ length: days }, (_, at) => ({ name: `${at + 1}日`, value: soldIn(`${month}-${twoDigits(at + 1)}`) / 100 })),
  }
})

example('/plugins/mch/mch/settle-detail/settle-detail', { type: 0 })
example('/plugins/mch/mch/cash-log/cash-log', { mch_id: 1 })
example('/plugins/mch/mch/cash/cash', { mch_id: 1, money: '44.73' })
