import type { ShareApplication, ShareCentre, ShareGoods, ShareLevel, ShareMoney, ShareOrder, TeamMember } from '@/core/records/agents'
import type { CashDay, CashRequest, CashSetting } from '@/core/records/cash'
import type { Money } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import type { Flag } from '@/core/records/order'
import { route } from './route'

/** Every kind of earnings is withdrawn and listed in the same way. */
const payout = (group: string) => ({
  cash: route<CashRequest>(`${group}/cash`),
  /** `status` is the id of a tab of the records; 0 means all. */
  cash_detail: route<{ status: number; page: number }, ListPage<CashDay>>(`${group}/cash-detail`),
})

/** What an agent can withdraw, under the name that the kind has for its agents. */
type Earned<Key extends string> = Record<Key, { total_bonus?: Money } | null>

export const share = {
  /** Answers in the envelope's `msg`, in place of its `data`. */
  setting: route<unknown, never>('share/setting'),
  ...payout('share'),
  index: route<unknown, ShareCentre>('share/index'),
  /** What can be bought to become a distributor. */
  goods: route<unknown, ShareGoods>('share/goods'),
  apply: route<ShareApplication>('share/apply'),
  /** Commissions, and the programme's notes on them. */
  money: route<unknown, ShareMoney>('share/money'),
  /** `status` is the order's: 1 unpaid, 2 paid, 3 done. */
  order: route<{ status: number; page: number }, ListPage<ShareOrder>>('share/order'),
  team: route<{ type: number; page: number }, ListPage<TeamMember>>('share/team'),
  /** The picture with the distributor's own code. */
  qrcode: route<unknown, { img: string }>('share/qrcode'),
  /** The levels that can still be reached. */
  level: route<unknown, { list: ShareLevel[] }>('share/level'),
  level_up: route<unknown, { status: Flag; level_name: string }>('share/level-up'),
}

export const bonus = {
  setting: route<unknown, { list: CashSetting }>('bonus/setting'),
  status: route<unknown, Earned<'captain'>>('bonus/status'),
  ...payout('bonus'),
}

export const region = {
  setting: route<unknown, CashSetting>('region/setting'),
  status: route<unknown, Earned<'region'>>('region/status'),
  ...payout('region'),
}

export const stock = {
  setting: route<unknown, CashSetting>('stock/setting'),
  status: route<unknown, Earned<'stock'>>('stock/status'),
  ...payout('stock'),
}
