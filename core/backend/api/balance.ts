import type { BalanceLog, BalanceSetting, RechargeData } from '@/core/records/balance'
import type { Money } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import { post, record, route } from './route'

export const balance = {
  index: route<unknown, { setting?: BalanceSetting; balance: Money }>('balance/index'),
  /** What moved in a month such as "2026-01". */
  log: route<{ date: string; page: number }, ListPage<BalanceLog>>('balance/log'),
  detail: record<{ id: number | string }, { detail: BalanceLog; list: { name: string; text: string }[] }>('balance/detail'),
  /** How the balance and recharging it work, as rich text: `balance` and `recharge`. */
  rules: route<unknown, { balance: string; recharge: string }>('balance/rules'),
  recharge_data: route<unknown, RechargeData>('balance/recharge-data'),
  /** Makes a payment for a package, by its id or by what it costs, or for a typed amount. */
  recharge: post<{ id?: number; pay_price?: string }, { pay_id: number }>('balance/recharge'),
}
