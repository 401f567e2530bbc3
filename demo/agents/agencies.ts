import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { AgentLevel, AgentStatus, type AgencySetting, type RegionAgent, type SettlementItem, type Shareholder, type ShareholderLevels } from '@/core/records/dividends'
import { provinces } from '../account/regions'
import { member, people, type Account } from '../account/users'
import { desk, safe } from '../desk'
import { example, keep, pageOf, refuse, serve, serveOnce, tell, type Session } from '../frame'
import { dayAgo } from '../periods'
import { applicant, reviewed } from '../staff/reviews'
import { salesOf, Stage, teamOf } from './share'
import { cashSettingOf, earns, figuresOf } from './withdrawals'

// Region agents earn on what is sold in their area, shareholders on all that the mall sells.

const DAY = 86400_000

const agreement = '<p>一、分红按自然月结算，结算后可申请提现。</p><p>二、请妥善保管账号，不得转让身份。</p><p>三、如有违规，商城可解除身份并说明理由。</p>'
/** The plugin's own pictures stand around its application. */
const settingWith = (plugin: 'region' | 'stock', apply_type: number): AgencySetting => ({
  is_agreement: 1, agreement_title: '', agreement, apply_type,
  form: { bg_url: `statics/img/app/${plugin}/banner.png`, bottom_bg_url: `statics/img/app/${plugin}/foot.png` },
})

const agencyNames: Record<number, string> = { [AgentLevel.province]: '省代理', [AgentLevel.cities]: '市代理', [AgentLevel.districts]: '区/县代理' }
/** An agent, with the name and number in the application, and since when that waits. */
type Agent = Omit<RegionAgent, 'avatar' | 'level_up'> & {
  name?: string
  mobile?: string
  asked_at?: string
  level_up?: { level: number; level_desc: string }
}

const seeded = (userId: number, status: number, reason = ''): [number, Agent] => [
  userId,
  { status, level: AgentLevel.districts, province_text: '浙江省', city_text: '杭州市', relation: [{ name: '西湖区' }], bonus_rate: 2, agreed_at: timeText(Date.now() - 5 * DAY), reason },
]
const agents = keep(() => new Map([
  [1, { ...seeded(1, AgentStatus.agent)[1], is_up: 1, level_up: { level: AgentLevel.cities, level_desc: '市代理' }, level_up_log: null }],
  [11, { ...seeded(11, AgentStatus.waiting)[1], name: '周一', mobile: '13800000011', asked_at: timeText(Date.now() - DAY) }],
  seeded(12, AgentStatus.refused, '该区域已有代理，请选择其他区域'),
  seeded(13, AgentStatus.removed, '连续半年没有订单'),
  [14, {
    ...seeded(14, AgentStatus.agent)[1], is_up: 1, level_up: { level: AgentLevel.cities, level_desc: '市代理' },
    level_up_log: { status: AgentStatus.refused, updated_at: timeText(Date.now() - 2 * DAY), reason: '所选城市已有代理，请选择其他城市' },
  }],
] as [number, Agent][]))

/** Each past month's orders in the agent's area, and what they came to in cents. */
const months = [1, 2, 3].map((at) => ({ at, orders: 40 - at * 6, worth: 2400_00 - at * 310_00 }))
earns('region', ({ id }, session) => {
  const agent = agents(session).get(id)
  return agent?.status === AgentStatus.agent && id === 1 ? months.reduce((sum, { worth }) => sum + Math.round((worth * 2) / 100), 0) : 0
})

serve($api.region.setting, (_, session) => ({ ...cashSettingOf('region', session), ...settingWith('region', 1) }))

serve($api.region.status, (_, session) => {
  const user = member(session)
  const agent = agents(session).get(user.id)
  return { region: agent ? { ...agent, ...figuresOf('region', user, session), avatar: user.avatar } : undefined }
})

serve($api.region.about, () => ({
  content: '区/县代理可以升级为市代理，市代理可以升级为省代理。\n\n提交升级申请后，商城会在三个工作日内审核。审核期间原有的代理区域和分红比例不变。',
}))

interface Wanted { level: string; province_id: string; city_id?: string; area_ids: string }

/** The areas that somebody asks for; unknown ones are refused. */
function areaOf({ level, province_id, city_id, area_ids }: Wanted) {
  const ids: number[] = JSON.parse(area_ids || '[]')
  const province = provinces.find(({ id }) => id === Number(province_id)) ?? refuse('请选择省')
  const city = province.list?.find(({ id }) => id === Number(city_id))
  const offered = (Number(level) === AgentLevel.districts ? city : province)?.list ?? []
  const chosen = offered.filter(({ id }) => ids.includes(id)).map(({ name }) => ({ name }))
  const relation = Number(level) === AgentLevel.province ? [{ name: province.name }] : chosen
  if (!agencyNames[Number(level)] || !relation.length) refuse('请选择代理区域')
  return { level: Number(level), province_text: province.name, city_text: city?.name, relation }
}

const goals: Record<number, number> = { [AgentLevel.province]: 20, [AgentLevel.cities]: 10, [AgentLevel.districts]: 3 }
function regionProgress(level: number, user: Account, session: Session) {
  const now_target = teamOf(user, session).length
  return { pass: now_target >= goals[level]!, type: 1, target: goals[level]!, now_target, level, level_desc: agencyNames[level]! }
}

serve($api.region.check, (wanted, session) => regionProgress(areaOf(wanted as Wanted).level, member(session), session))

function person({ name, mobile }: { name?: string; mobile?: string }) {
  if (!name || !/^1\d{10}$/.test(mobile ?? '')) refuse('请填写真实姓名和手机号')
}

serveOnce($api.region.apply, (wanted, session) => {
  const user = member(session)
  const known = agents(session).get(user.id)
  if (known?.status === AgentStatus.waiting) refuse('您已经提交过申请，请等待审核')
  if (known?.status === AgentStatus.agent) refuse('您已经是区域代理')
  person(wanted)
  const area = areaOf(wanted as Wanted)
  if (!regionProgress(area.level, user, session).pass) refuse('还没有达到代理条件')
  const { name, mobile } = wanted
  agents(session).set(user.id, { ...area, name, mobile, asked_at: timeText(), status: AgentStatus.waiting, bonus_rate: 2 })
  return tell('代理申请已提交')
})

serveOnce($api.region.level_up, (wanted, session) => {
  const agent = agents(session).get(member(session).id)
  if (agent?.status !== AgentStatus.agent || !agent.is_up) refuse('暂时不能升级')
  if (agent.level_up_log?.status === AgentStatus.waiting) refuse('您已经提交过升级申请，请等待审核')
  const { level, province_text, relation } = areaOf(wanted as Wanted)
  if (level !== agent.level_up!.level || province_text !== agent.province_text) refuse('只能在所在省内升级到下一级')
  agent.level_up_log = { status: AgentStatus.waiting, updated_at: timeText(), reason: '', relation }
  return tell('升级申请已提交')
})

// Shareholders

const stockLevels = [
  { name: '铜牌股东', condition: 0, bonus_rate: 1 },
  { name: '银牌股东', condition: 5, bonus_rate: 2 },
  { name: '金牌股东', condition: 30, bonus_rate: 4 },
]
interface Holder { status: number; level: number; updated_at: string; reason: string }
const holders = keep(() => new Map<number, Holder>([
  [1, { status: AgentStatus.agent, level: 0, updated_at: timeText(), reason: '' }],
  [11, { status: AgentStatus.waiting, level: 0, updated_at: timeText(), reason: '' }],
  [12, { status: AgentStatus.refused, level: 0, updated_at: timeText(Date.now() - 4 * DAY), reason: '名额已满，请下个月再来' }],
  [13, { status: AgentStatus.removed, level: 0, updated_at: timeText(Date.now() - 9 * DAY), reason: '' }],
]))

/** The settlements of the demo's shopper; the amounts follow from the rate of that time. */
const settlements: (SettlementItem & { cents: number })[] = Array.from({ length: 8 }, (_, at) => {
  const cents = 5200 - at * 430
  return {
    id: 8 - at, bonus_type: at < 4 ? 1 : 2,
    start_time: dayAgo(at < 4 ? at * 7 + 8 : at * 30 - 60), end_time: dayAgo(at < 4 ? at * 7 + 2 : at * 30 - 89),
    level_name: '铜牌股东', order_num: 52 - at * 4, bonus_rate: 1, price: toYuan(cents), cents,
  }
})
earns('stock', ({ id }) => (id === 1 ? settlements.reduce((sum, { cents }) => sum + cents, 0) : 0))

serve($api.stock.setting, (_, session) => ({ ...cashSettingOf('stock', session), ...settingWith('stock', 3) }))
serve($api.stock.about, () => ({ content: '带来的朋友越多，股东等级越高，分红比例也越高。达到条件后在“股东升级”里即可升级。' }))

serve($api.stock.status, (_, session): { stock: Shareholder | undefined } => {
  const user = member(session)
  const holder = holders(session).get(user.id)
  if (!holder) return { stock: undefined }
  const { name, bonus_rate } = stockLevels[holder.level]!
  const is_up = canUp(user, session) ? 1 : 0
  return { stock: { ...holder, ...figuresOf('stock', user, session), avatar: user.avatar, level: { name }, bonus_rate, is_up } }
})

const stockGoal = 100
const totalOf = (user: Account, session: Session) =>
  salesOf(user, session).reduce((sum, { stage, cents }) => sum + (stage === Stage.done ? cents : 0), 0)
serve($api.stock.check, (_, session) => {
  const cents = totalOf(member(session), session)
  return {
    pass: cents >= stockGoal * 100, condition: stockGoal, total_money: toYuan(cents), all_children: -1, all_order: -1, all_money: -1, cash_money: -1,
  }
})

serveOnce($api.stock.apply, (_, session) => {
  const user = member(session)
  const known = holders(session).get(user.id)
  if (known?.status === AgentStatus.waiting) refuse('您已经提交过申请，请等待审核')
  if (known?.status === AgentStatus.agent) refuse('您已经是股东')
  if (totalOf(user, session) < stockGoal * 100) refuse('还没有达到成为股东的条件')
  holders(session).set(user.id, { status: AgentStatus.waiting, level: 0, updated_at: timeText(), reason: '' })
  return tell('申请已提交')
})

function holder(session: Session) {
  const user = member(session)
  const record = holders(session).get(user.id)
  return record?.status === AgentStatus.agent ? { user, record } : refuse('您还不是股东')
}
function canUp(user: Account, session: Session) {
  const next = stockLevels[(holders(session).get(user.id)?.level ?? 0) + 1]
  return Boolean(next) && teamOf(user, session).length >= next!.condition
}

serve($api.stock.level, (_, session): ShareholderLevels => {
  const { user, record } = holder(session)
  const { name, bonus_rate } = stockLevels[record.level]!
  const condition = teamOf(user, session).length
  return {
    user: {
      avatar: user.avatar, nickname: user.nickname, level_name: name, level_rate: bonus_rate, condition,
      is_big_rate: record.level === stockLevels.length - 1 ? 1 : 0,
    },
    up_type: 1,
    canUp: canUp(user, session),
    list: stockLevels.slice(record.level + 1).map((level) => ({ ...level, up: condition >= level.condition })),
  }
})

serve($api.stock.level_up, (_, session) => {
  const { user, record } = holder(session)
  if (!canUp(user, session)) refuse('还没有达到升级条件')
  record.level++
  return { name: stockLevels[record.level]!.name }
})

serve($api.stock.balance, ({ page }, session) => pageOf(holder(session).user.id === 1 ? settlements : [], page))

// The mall decides.

const isAsking = ({ status, level_up_log }: Agent) =>
  (status === AgentStatus.agent ? level_up_log?.status : status) === AgentStatus.waiting

/** Somebody who waits to become an agent, or for a larger area. */
function askingAgent(userId: number, session: Session): Agent {
  const agent = agents(session).get(userId)
  return agent && isAsking(agent) ? agent : refuse('这份申请已经处理过')
}

function decideArea(userId: number, agrees: boolean, reason: string, session: Session) {
  const agent = askingAgent(userId, session)
  if (agent.status === AgentStatus.waiting) {
    return void Object.assign(agent, { status: agrees ? AgentStatus.agent : AgentStatus.refused, agreed_at: timeText(), reason })
  }
  const log = agent.level_up_log!
  Object.assign(log, { status: agrees ? AgentStatus.agent : AgentStatus.refused, updated_at: timeText(), reason })
  if (agrees) Object.assign(agent, { level: agent.level_up!.level, relation: log.relation, is_up: 0 })
}

/** What somebody asks for, and when. */
const askedFor = ({ status, level, level_up, level_up_log, relation = [], asked_at = '' }: Agent) =>
  status === AgentStatus.waiting
    ? { is_up: 0, level, areas: relation, created_at: asked_at }
    : { is_up: 1, level: level_up!.level, areas: level_up_log!.relation ?? [], created_at: level_up_log!.updated_at }

reviewed('region', {
  waiting: (session) =>
    [...agents(session)].filter(([, agent]) => isAsking(agent)).map(([id, agent]) => {
      const { is_up, level, created_at } = askedFor(agent)
      return { id, name: `${is_up ? '升级为' : ''}${agencyNames[level]}`, created_at }
    }),
  detail(id, session) {
    const agent = askingAgent(id, session)
    const { is_up, level, areas, created_at } = askedFor(agent)
    const { name = '', mobile = '', province_text, city_text } = agent
    const inside = level === AgentLevel.province ? [] : [...(level === AgentLevel.districts && city_text ? [city_text] : []), areas.map((one) => one.name).join('、')]
    return { user: applicant(id, session), name, mobile, is_up, level_name: agencyNames[level]!, districts: [province_text, ...inside].join(' '), created_at }
  },
  agree: (id, session) => decideArea(id, true, '', session),
  refuse: (id, reason, session) => decideArea(id, false, reason.trim() || '资料不完整', session),
})

desk(
  '代理与股东申请',
  (session) => {
    const nameOf = (id: number) => safe(people(session).accounts.find((user) => user.id === id)?.nickname)
    const line = (key: string, id: number, what: string) =>
      `<tr><td>${nameOf(id)}<td>${what}<td><button name="agree" value="${key}-${id}">通过</button> <button name="refuse" value="${key}-${id}">拒绝</button>`
    const lines = [
      ...[...agents(session)].flatMap(([id, { status, level, level_up_log }]) => [
        ...(status === AgentStatus.waiting ? [line('region', id, agencyNames[level]!)] : []),
        ...(level_up_log?.status === AgentStatus.waiting ? [line('up', id, '升级代理')] : []),
      ]),
      ...[...holders(session)].flatMap(([id, { status }]) => (status === AgentStatus.waiting ? [line('stock', id, '股东')] : [])),
    ]
    return lines.length ? `<table>${lines.join('')}</table><p>理由 <input name="reason">` : '<p>没有待处理的申请'
  },
  ({ agree, refuse: refused, reason = '资料不完整' }, session) => {
    const [key, id] = (agree || refused || '').split('-')
    if (key === 'region' || key === 'up') return decideArea(Number(id), Boolean(agree), agree ? '' : reason, session)
    const status = agree ? AgentStatus.agent : AgentStatus.refused
    // Whoever decided first has decided.
    const asking = holders(session).get(Number(id))
    if (asking?.status === AgentStatus.waiting) Object.assign(asking, { status, updated_at: timeText(), reason })
  },
)

for (const route of ['/plugins/region/index/index', '/plugins/stock/index/index']) example(route, { name: '林小满', mobile: '13800000001' })
example('/pages/app_admin/region-detail/region-detail', { id: 11 })
