import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeOf, timeText } from '@/core/base/time'
import type { DividendLevel } from '@/core/records/dividends'
import { member, people, type Account } from '../account/users'
import { isFound, keep, pageOf, refuse, serve, type Session } from '../frame'
import { whenPaid } from '../orders/orders'
import { dayAgo, dayOf } from '../periods'
import { salesOf, Stage, teamOf, type Sale } from './share'
import { cashSettingOf, earns, figuresOf } from './withdrawals'

// Team leaders earn on what their whole team buys.

const DAY = 86400_000
const levels: (DividendLevel & { name: string })[] = [
  { id: 1, name: '初级队长', update_type: 2, update_condition: 3, rate: 3 },
  { id: 2, name: '中级队长', update_type: 2, update_condition: 10, rate: 5 },
  { id: 3, name: '高级队长', update_type: 0, update_condition: '5000.00', rate: 8 },
]

/** The highest level that the size of a team brings; nothing for a team that is too small. */
const levelOf = (user: Account, session: Session) => levels.filter(({ update_type, update_condition }) => {
  return update_type === 2 && teamOf(user, session).length >= Number(update_condition)
}).at(-1)

/** The rate of each order, as it was when the order was paid; 0 if nobody led the buyer's team then. */
const rates = keep(() => new Map<number, number>())
whenPaid((bought, session) => {
  const { accounts } = people(session)
  for (const { id, user_id } of bought) {
    const buyer = accounts.find((user) => user.id === user_id)
    const leader = accounts.find((user) => user.id === buyer?.invitedBy)
    if (leader) rates(session).set(id, levelOf(leader, session)?.rate ?? 0)
  }
})

interface Dividend extends Sale {
  rate: number
  bonus: number
}

/** What a team has paid for, with what its leader gets of it in cents. */
const dividendsOf = (user: Account, session: Session) =>
  salesOf(user, session).flatMap((sale): Dividend[] => {
    // An order without a rate is from before the demo, when its shopper was a team leader of the first level.
    const rate = rates(session).get(sale.id) ?? levels[0]!.rate
    return sale.stage > Stage.unpaid && rate ? [{ ...sale, rate, bonus: Math.round((sale.worth * rate) / 100) }] : []
  })
const settledOf = (user: Account, session: Session) => dividendsOf(user, session).filter(({ stage }) => stage === Stage.done)

earns('bonus', (user, session) => settledOf(user, session).reduce((sum, { bonus }) => sum + bonus, 0))

function captain(session: Session) {
  const user = member(session)
  return { user, level: levelOf(user, session) ?? refuse('您还不是队长') }
}

serve($api.bonus.setting, (_, session) => ({ list: cashSettingOf('bonus', session) }))

serve($api.bonus.status, (_, session) => {
  const user = member(session)
  const level = levelOf(user, session)
  if (!level) return { captain: undefined }
  const { nickname, avatar } = user
  const counts = { team_count: teamOf(user, session).length, order_count: dividendsOf(user, session).length }
  return { captain: { ...figuresOf('bonus', user, session), ...counts, nickname, avatar, level_name: level.name, bonus_rate: level.rate } }
})

serve($api.bonus.level, () => ({ list: levels, rate_name: '队长等级', become_name: '分销商' }))

serve($api.bonus.team, ({ keyword, sort, page }, session) => {
  const found = teamOf(captain(session).user, session).filter(({ nickname }) => isFound(keyword, nickname))
  return pageOf(sort === '2' ? found.toSorted((a, b) => toCents(b.order_price) - toCents(a.order_price)) : found, page)
})

serve($api.bonus.order, ({ keyword, status, page }, session) => {
  const found = dividendsOf(captain(session).user, session).filter(({ stage, order_no, nickname }) => {
    const isWanted = !Number(status) || stage === Number(status) + 1
    return isWanted && isFound(keyword, order_no, nickname)
  })
  const shown = found.map((sale) => ({
    id: sale.id,
    order_no: sale.order_no,
    nickname: sale.nickname,
    status: sale.stage === Stage.done ? '已结算' : '待结算',
    detail: sale.detail,
    total_price: toYuan(sale.worth),
    bonus_rate: sale.rate,
    bonus_price: toYuan(sale.bonus),
  }))
  return pageOf(shown, page)
})

/** The day on which an order was settled: a week after that in its number, unless the shop was faster. */
function settledOn({ order_no }: Sale): string {
  const ordered = timeOf(`${order_no.slice(0, 4)}-${order_no.slice(4, 6)}-${order_no.slice(6, 8)}`)
  return dayOf(Math.min(Date.now(), ordered + 7 * DAY))
}

serve($api.bonus.statistics, (_, session) => {
  const settled = settledOf(captain(session).user, session).map((sale) => ({ on: settledOn(sale), bonus: sale.bonus }))
  const sumOn = (span: string) => settled.reduce((sum, { on, bonus }) => sum + (on.startsWith(span) ? bonus : 0), 0) / 100
  const days = Array.from({ length: 7 }, (_, at) => dayAgo(7 - at))
  const now = new Date()
  const months = Array.from({ length: 6 }, (_, at) => timeText(new Date(now.getFullYear(), now.getMonth() - 5 + at, 1).getTime()).slice(0, 7))
  const columns = (spans: string[], from: number) => spans.map((span) => ({ name: span.slice(from), value: sumOn(span) }))
  const week = columns(days, 5)
  const year = columns(months, 0)
  const total = (list: { value: number }[]) => list.reduce((sum, { value }) => sum + value, 0).toFixed(2)
  return {
    all_data: { day_data: total(week.slice(-1)), day_7_data: total(week), month_12_data: total(year) },
    statics_text: '分红',
    periods: [week.slice(-1), week, year],
  }
})
