import type { ShareApplication, ShareCentre, ShareGoods, ShareLevel, ShareMoney, ShareOrder, TeamMember } from '@/core/records/agents'
import type { CashDay, CashRequest, CashSetting } from '@/core/records/cash'
import type {
  AgencySetting, DividendLevel, DividendOrder, DividendStatistics, RegionAgent, RegionCheck, RegionChoice, SettlementItem,
  Shareholder, ShareholderCheck, ShareholderLevels, TeamLeader,
} from '@/core/records/dividends'
import type { ListPage } from '@/core/records/list'
import type { Flag } from '@/core/records/order'
import { post, record, route } from './route'

/** Every kind of earnings is withdrawn and listed in the same way. */
export const payout = (group: string) => ({
  cash: post<CashRequest>(`${group}/cash`),
  /** `status` is the id of a tab of the records; 0 means all. */
  cash_detail: route<{ status: number; page: number }, ListPage<CashDay>>(`${group}/cash-detail`),
})

export const share = {
  /** Answers in the envelope's `msg`, in place of its `data`. */
  setting: route<unknown, never>('share/setting'),
  ...payout('share'),
  index: record<unknown, ShareCentre>('share/index'),
  /** What can be bought to become a distributor. */
  goods: route<unknown, ShareGoods>('share/goods'),
  apply: post<ShareApplication & { token?: string }>('share/apply'),
  /** Commissions, and the programme's notes on them. */
  money: route<unknown, ShareMoney>('share/money'),
  /** `status` is the order's: 1 unpaid, 2 paid, 3 done. */
  order: route<{ status: number; page: number }, ListPage<ShareOrder>>('share/order'),
  /** `type` 0 all, 1 those who are distributors themselves, 2 the others. */
  team: route<{ type: number; page: number }, ListPage<TeamMember>>('share/team'),
  /** The picture with the distributor's own code. */
  qrcode: record<unknown, { img: string }>('share/qrcode'),
  /** The levels that can still be reached. */
  level: route<unknown, { list: ShareLevel[] }>('share/level'),
  /** Without an answer of its own, the levels are read again. */
  level_up: post<unknown, { status: Flag; level_name: string } | null>('share/level-up'),
}

export const bonus = {
  setting: route<unknown, { list: CashSetting }>('bonus/setting'),
  status: route<unknown, { captain: TeamLeader | undefined }>('bonus/status'),
  ...payout('bonus'),
  level: route<unknown, { list: DividendLevel[]; rate_name: string; become_name?: string }>('bonus/level'),
  /** `sort`: 1 newest, 2 by what they spent. */
  team: route<{ keyword: string; sort: number; page: number }, ListPage<TeamMember>>('bonus/team'),
  /** `status` 0 all, 1 expected, 2 earned. */
  order: route<{ keyword: string; status: number; page: number }, ListPage<DividendOrder>>('bonus/order'),
  statistics: route<unknown, DividendStatistics>('bonus/statistics'),
}

export const region = {
  setting: route<unknown, AgencySetting>('region/setting'),
  status: route<unknown, { region: RegionAgent | undefined }>('region/status'),
  ...payout('region'),
  check: record<RegionChoice, RegionCheck>('region/check'),
  apply: post<RegionChoice & { name: string; mobile: string; token?: string }>('region/apply'),
  /** An agent asks for a larger area. */
  level_up: post<RegionChoice & { token?: string }>('region/level-up'),
  about: route<unknown, { content: string }>('region/about'),
}

export const stock = {
  setting: route<unknown, AgencySetting>('stock/setting'),
  status: route<unknown, { stock: Shareholder | undefined }>('stock/status'),
  ...payout('stock'),
  check: record<unknown, ShareholderCheck>('stock/check'),
  apply: post<{ name: string; mobile: string; token?: string }>('stock/apply'),
  level: record<unknown, ShareholderLevels>('stock/level'),
  level_up: post<unknown, { name: string } | null>('stock/level-up'),
  about: route<unknown, { content: string }>('stock/about'),
  balance: route<{ page: number }, ListPage<SettlementItem>>('stock/balance'),
}
