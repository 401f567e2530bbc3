import { AgentStatus, type RegionAgent, type RegionCheck, type ShareholderCheck } from '@/core/records/dividends'
import type { Money } from '@/core/records/goods'
import type { Kind } from './kind-sign.vue'

/** What somebody must reach to become an agent, in the words of the plugin. */
export interface Condition {
  isMet: boolean
  target: Money
  now: Money
  unit: string
  /** "下线总人数满", "您当前的下线总人数为", "下线总人数：" */
  asks: string
  tells: string
  reached: string
  /** The picture of what is counted; the one at the start may be faint. */
  sign: Kind
  isFaintAtFirst: boolean
}

/** Whoever has nothing yet may have no figure at all. */
export const percentOf = (now: unknown, target: unknown) => {
  const part = (Number(now ?? 0) / Number(target)) * 100
  return Number.isFinite(part) ? Math.min(100, Math.max(0, part)) : 100
}

const regionKinds: Record<number, string> = {
  1: '下线总人数', 2: '累计佣金总金额', 3: '已提现佣金总金额', 4: '分销订单总数', 5: '分销订单总金额', 6: '消费金额',
}
export const conditionUnit = (kind: number) => ({ 1: '人', 4: '单' })[kind] ?? '元'
const signOf = (unit: string): Kind => (unit === '人' ? 'people' : unit === '单' ? 'orders' : 'money')

export function regionCondition({ pass, type, target, now_target = 0 }: RegionCheck): Condition {
  const name = regionKinds[type]
  const unit = conditionUnit(type)
  return {
    isMet: Boolean(pass), target, now: now_target, unit, sign: signOf(unit), isFaintAtFirst: unit === '元',
    asks: name ? `${name}满` : '', tells: `您当前的${name ? `${name}为` : ''}`, reached: name ? `${name}:` : '',
  }
}

type Figure = Exclude<keyof ShareholderCheck, 'pass' | 'condition'>
const stockKinds: [Figure, asks: string, tells: string, reached: string][] = [
  ['all_children', '下线总人数满', '您当前的下线总人数为', '下线总人数：'],
  ['all_order', '分销订单总数满', '您当前的分销订单总数为', '分销订单总数：'],
  ['all_money', '分销订单总金额满', '您当前的分销订单总金额为', '分销订单总金额：'],
  ['cash_money', '已提现佣金总金额满', '您当前的已提现佣总金金额为', '已提现佣金金额：'],
  ['total_money', '累计佣金总金额满', '您当前的累计佣金总金额为', '累计佣金金额：'],
]

export function stockCondition(check: ShareholderCheck): Condition {
  const applying = stockKinds.filter(([figure]) => Number(check[figure]) > -1)
  const all = (part: 1 | 2 | 3) => applying.map((kind) => kind[part]).join('')
  const unit = Number(check.all_children) > -1 ? '人' : Number(check.all_order) > -1 ? '单' : '元'
  return {
    isMet: Boolean(check.pass),
    target: check.condition,
    now: applying.map(([figure]) => check[figure]).join(''),
    unit,
    sign: signOf(unit),
    isFaintAtFirst: true,
    asks: all(1), tells: all(2), reached: all(3),
  }
}

/** Whether the mall offers an agent a larger area, and says which. */
export const canUpgrade = (agent: RegionAgent | undefined) =>
  agent?.status === AgentStatus.agent && agent.is_up === 1 && Boolean(agent.level_up)

/** The picture to show: the plugin's own as long as the mall has kept the usual one, else the mall's. */
export const ownPicture = (stored: string | undefined, usual: string, own: string | undefined) => (stored === usual ? own : stored)
