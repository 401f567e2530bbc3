import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import type { BalanceLog } from '@/core/records/balance'
import { example, keep, pageOf, refuse, serve, type Mall } from '../frame'
import { balancePage } from './data/balance'
import { member, type Account } from './users'

/** Money that came onto somebody's balance, or left it. */
interface Movement {
  id: number
  desc: string
  cents: number
  at: string
  /** The order that it belongs to. */
  order_no?: string
  /** What was left afterwards. */
  rest: number
}

const DAY = 86400_000
/** What everybody's ledger of the time before the demo comes to. */
const START = 500_00

/** A movement of the time before the demo. */
export type EarlierMovement = Omit<Movement, 'id' | 'rest'>

let forOrders = (_userId: number, _at: { mall: Mall }): EarlierMovement[] => []
/** Lets the orders tell what somebody had paid for them from the balance, and got back. */
export const paidEarlier = (moves: typeof forOrders) => void (forOrders = moves)

/** What was paid for earlier orders, and where the money for them came from. */
function earlierMovements(at: { mall: Mall }, userId: number): EarlierMovement[] {
  const ago = (days: number) => timeText(Date.now() - days * DAY)
  const moves = forOrders(userId, at)
  const needed = START - moves.reduce((sum, { cents }) => sum + cents, 0)
  const recharged = Math.ceil(needed / 100_00) * 100_00
  if (recharged > needed) moves.push({ desc: '到店付款 文三路店', cents: needed - recharged, at: ago(52) })
  return [...moves, { desc: '余额充值', cents: recharged, at: ago(61) }].toSorted((a, b) => b.at.localeCompare(a.at))
}

/** Everybody's movements, the newest first. */
const ledgers = keep((mall) => {
  const ledger = (userId: number) => {
    let rest = 0
    return earlierMovements({ mall }, userId)
      .reverse()
      .map((move, at): Movement => ({ ...move, id: at + 1, rest: (rest += move.cents) }))
      .reverse()
  }
  return new Map([1, 2, 3, 4].map((id) => [id, ledger(id)]))
})

/** Adds cents to somebody's balance, or takes them off, and remembers what for. All money on balances moves through here. */
export function moveBalance(user: Account, cents: number, desc: string, at: { mall: Mall }, order_no?: string) {
  if (!cents) return
  const all = ledgers(at)
  const before = all.get(user.id) ?? []
  user.balance += cents
  all.set(user.id, [{ id: before.length + 1, desc, cents, at: timeText(), order_no, rest: user.balance }, ...before])
}

const movementRecord = ({ id, desc, cents, at }: Movement): BalanceLog => ({
  id,
  desc,
  created_at: at,
  type: cents > 0 ? 1 : 2,
  money: toYuan(Math.abs(cents)),
})

serve($api.balance.index, (_, session) => ({ setting: balancePage, balance: toYuan(member(session).balance) }))

serve($api.balance.log, ({ date, page }, session) => {
  const all = ledgers(session).get(member(session).id) ?? []
  return pageOf(all.filter(({ at }) => at.startsWith(date)).map(movementRecord), page, 20)
})

serve($api.balance.detail, ({ id }, session) => {
  const move = ledgers(session).get(member(session).id)?.find((one) => one.id === Number(id)) ?? refuse('没有找到这笔交易')
  return {
    detail: movementRecord(move),
    list: [
      { name: '交易说明', text: move.desc },
      { name: '交易时间', text: move.at },
      { name: '订单编号', text: move.order_no ?? '' },
      { name: '交易后余额', text: `￥${toYuan(move.rest)}` },
    ],
  }
})

example('/pages/balance/detail', { id: 1 })
