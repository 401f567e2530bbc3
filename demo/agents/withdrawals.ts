/*
 * Takes applications to pay out earnings, keeps them in one list and lets the back room decide on
 * them. No balance of earnings is stored: `purse` starts from what the kind's source reports and
 * takes off each application that was not refused, so adding one sets money aside and refusing one
 * frees it. `withdraw` checks a request and puts it at the head of the list; `decideWithdrawal`
 * then moves it from waiting to agreed to paid, or to refused. The list stays newest first and
 * never shrinks, and new ids and the look-up of last used details depend on that.
 */
import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { today } from '@/core/forms/days'
import type { CashRecord, CashRequest, CashSetting } from '@/core/records/cash'
import type { DividendFigures } from '@/core/records/dividends'
import { moveBalance } from '../account/balance'
import { member, people, type Account } from '../account/users'
import { desk, safe } from '../desk'
import { keep, pageOf, refuse, serve, takeOnce, tell, whole, type Received, type Session } from '../frame'
import { dayOf } from '../periods'
import { checkPictures } from '../upload'
import { qrPicture } from '../qr'

/** The kinds of earnings that the mall pays out, with the words of the back room. */
const earningNames = { share: '分销佣金', bonus: '团队分红', region: '区域代理分红', stock: '股东分红', mch: '商家货款', community: '团长利润' }
export type Earnings = keyof typeof earningNames

/**
 * `daysOf` compares these numbers with the status in a request, where 0 stands for all, so no
 * state may be 0.
 */
const WAITING = 1
const AGREED = 2
const PAID = 3
const REFUSED = 4
const stateTexts: Record<number, string> = { [WAITING]: '待审核', [AGREED]: '待打款', [PAID]: '已打款', [REFUSED]: '已驳回' }
/**
 * The keys double as the list of ways that `waysFor` offers, so a word added here also opens a way
 * to be paid.
 */
const wordsOf: Record<string, string> = { auto: '自动打款', wechat: '提现至微信', alipay: '提现至支付宝', bank: '提现至银行卡', balance: '提现至余额' }

/**
 * `cents` is the whole amount asked for, fee included; the user gets `cents - fee`. `request` is
 * kept without its token.
 */
export interface Withdrawal {
  id: number
  kind: Earnings
  userId: number
  request: Received<CashRequest>
  cents: number
  fee: number
  at: number
  state: number
  reason: string
  /** When it was refused; `late`, when it had been agreed to before. */
  refused?: { at: number; late: boolean }
}

/** How far a withdrawal has come, in the codes that merchants' pages read. */
export const progressOf = ({ state, refused }: Withdrawal) => ({
  status: state === WAITING ? 0 : refused && !refused.late ? 2 : 1,
  transfer_status: refused ? '2' : state === PAID ? '1' : '0',
})

const DAY = 86400_000
const earlierWithdrawals = (now: number): Withdrawal[] => {
  const bank = { price: '60.00', type: 'bank', use_qrcode: '0', name: '林小满', mobile: '6222020200112233445', bank_name: '建设银行' } as const
  const alipay = { price: '45.00', type: 'alipay', use_qrcode: '0', name: '林小满', mobile: 'xiaoman@example.com' } as const
  const code = { price: '20.00', type: 'wechat', use_qrcode: '1', qrcode: qrPicture('xiaoman-shoukuan') } as const
  // Spread first, so that an entry can replace `kind` or `reason`. Of user 1's share earnings
  // these entries hold back 2000 + 6000 = 8000 cents; the refused 4500 do not count.
  const rest = { kind: 'share', userId: 1, reason: '' } as const
  return [
    { ...rest, id: 5, request: code, cents: 2000, fee: 0, at: now - DAY, state: WAITING },
    { ...rest, id: 4, kind: 'region', request: { ...alipay, price: '30.00' }, cents: 3000, fee: 0, at: now - DAY, state: WAITING },
    { ...rest, id: 3, kind: 'region', request: { ...bank, price: '50.00' }, cents: 5000, fee: 0, at: now - 2 * DAY, state: AGREED },
    { ...rest, id: 2, request: alipay, cents: 4500, fee: 0, at: now - 12 * DAY, state: REFUSED, reason: '支付宝姓名与账号不符，请核对后重新申请' },
    { ...rest, id: 1, request: bank, cents: 6000, fee: 0, at: now - 40 * DAY, state: PAID },
  ]
}

const books = keep(() => ({ withdrawals: earlierWithdrawals(Date.now()) }))

/** The applications that wait for the mall, the newest first. */
export const openWithdrawals = (session: Session) => books(session).withdrawals.filter(({ state }) => state === WAITING || state === AGREED)
export const isAgreed = ({ state }: Withdrawal) => state === AGREED

/**
 * Keeps the order of the list, newest first. The array is new, but its withdrawals are the stored
 * ones.
 */
export const withdrawalsOf = (kind: Earnings, user: Account, session: Session) =>
  books(session).withdrawals.filter((one) => one.kind === kind && one.userId === user.id)

/** What has been earned for good, in cents; each kind tells its own. */
type Source = (user: Account, session: Session) => number
/**
 * Until `earns` replaces its source, a kind has earned nothing, so `faultOf` turns down each
 * application for it.
 */
const sources: Record<Earnings, Source> = {
  share: () => 0,
  bonus: () => 0,
  region: () => 0,
  stock: () => 0,
  mch: () => 0,
  community: () => 0,
}
export const earns = (kind: Earnings, source: Source) => void (sources[kind] = source)

/** What somebody can withdraw, in cents: all that was earned, less what was asked for and not refused. */
export const purse = (kind: Earnings, user: Account, session: Session) =>
  withdrawalsOf(kind, user, session).reduce((rest, { cents, state }) => rest - (state === REFUSED ? 0 : cents), sources[kind](user, session))

/** What the plugins of agents show: all that was earned, what is left, what was paid, and what is on its way. */
export const figuresOf = (kind: Earnings, user: Account, session: Session): DividendFigures => ({
  all_bonus: toYuan(sources[kind](user, session)),
  total_bonus: toYuan(purse(kind, user, session)),
  cash_bonus: toYuan(sumOf(kind, user, session, 'paid')),
  loading_bonus: toYuan(sumOf(kind, user, session, 'open')),
  user_instructions: '分红按周期结算，结算后即可申请提现。\n提现申请通常在一个工作日内审核，审核通过后打款。',
})

/**
 * Refused applications are in neither sum, so earnings always equal `purse` plus paid plus open.
 * Amounts include the fee.
 */
export const sumOf = (kind: Earnings, user: Account, session: Session, state: 'paid' | 'open') =>
  withdrawalsOf(kind, user, session)
    .filter((one) => (state === 'paid' ? one.state === PAID : one.state === WAITING || one.state === AGREED))
    .reduce((sum, { cents }) => sum + cents, 0)

/**
 * Amounts are in yuan, but `cash_service_charge` is a percentage.
 */
const rules = { min_money: '1.00', cash_service_charge: 0.6, free_cash_min: '1.00', free_cash_max: '100.00', cash_max_day: '500.00' }

const isToday = (moment: number) => dayOf(moment) === today()
/**
 * Counts by the day of the application, not of the payment, and for each kind apart. After 200.00
 * and 150.00 today, 50000 - 35000 = 15000 cents are left; a refusal gives its share back.
 */
function leftToday(kind: Earnings, user: Account, session: Session): number {
  const taken = withdrawalsOf(kind, user, session).filter(({ at, state }) => state !== REFUSED && isToday(at))
  return toCents(rules.cash_max_day) - taken.reduce((sum, { cents }) => sum + cents, 0)
}

/** The ways to get money. A shop whose owner is no customer of the mall has no balance that it could go to. */
const waysFor = (user: Account, session: Session) =>
  Object.keys(wordsOf).filter((way) => way !== 'balance' || people(session).accounts.includes(user))

export function cashSettingOf(kind: Earnings, session: Session, user = member(session)): CashSetting {
  const mine = withdrawalsOf(kind, user, session)
  // For each way that needs details, finds those used last, refused applications included. `find`
  // gets the latest because the list is newest first; a way never used adds no entry.
  const last = ['wechat', 'alipay', 'bank'].flatMap((type) => {
    const { request } = mine.find((one) => one.request.type === type) ?? {}
    if (!request) return []
    const { name, mobile, bank_name, qrcode } = request
    // The outer brackets are taken off by `flatMap`; the inner pair must remain for
    // `Object.fromEntries`.
    return [[type, { use_qrcode: request.use_qrcode, extra: { name, mobile, bank_name, qrcode } }]]
  })
  return {
    ...rules,
    surplusCash: toYuan(leftToday(kind, user, session)),
    pay_type: waysFor(user, session),
    last_cash_list: Object.fromEntries(last),
    template_message_withdraw: [],
  }
}

/**
 * Both ends of the free range are free. 100.00 costs nothing, while 200.00 costs 20000 * 0.6 / 100
 * = 120 cents, taken from the whole amount and not just from the part above 100.00.
 */
const feeOf = (cents: number) => {
  const isFree = cents >= toCents(rules.free_cash_min) && cents <= toCents(rules.free_cash_max)
  return isFree ? 0 : Math.round((cents * rules.cash_service_charge) / 100)
}

/** What is wrong with an application. */
function faultOf(kind: Earnings, request: Received<CashRequest>, user: Account, session: Session): string | undefined {
  const cents = toCents(request.price)
  // The pattern turns down signs, exponents and a third decimal, `!cents` turns down "0.00". It
  // has to come first, as the comparisons below need a proper number.
  if (!/^\d+(\.\d{1,2})?$/.test(request.price) || !cents) return '请输入正确的提现金额'
  if (cents < toCents(rules.min_money)) return `提现金额不能少于${rules.min_money}元`
  if (cents > purse(kind, user, session)) return '提现金额不能超过可提现金额'
  if (cents > leftToday(kind, user, session)) return '已超过今天可提现的额度，请明天再申请'
  // Also stops `balance` for a user who is not among the mall's accounts, which `decideWithdrawal`
  // relies on when it looks for the account to credit.
  if (!waysFor(user, session).includes(request.type)) return '请选择提现方式'
  if (request.type === 'auto' || request.type === 'balance') return undefined
  // A picture of a code replaces name and account, except for `bank`, which goes on to the check
  // of the written details.
  if (request.use_qrcode === '1' && request.type !== 'bank') return request.qrcode ? undefined : '请上传收款码'
  if (!request.name || !request.mobile || (request.type === 'bank' && !request.bank_name)) return '请填写完整的收款信息'
  return undefined
}

/** Takes an application; its money is set aside from then on. */
export function withdraw(kind: Earnings, { token, ...request }: Received<CashRequest>, session: Session, user = member(session)) {
  // Taken without the token, so that two applications compare by their content alone.
  const asked = JSON.stringify(request)
  const taken = takeOnce(token, session, () => {
    // Inside the callback, so a request is measured against the purse only when it is about to be
    // added, not after its own money was set aside.
    const fault = faultOf(kind, request, user, session)
    if (fault) refuse(fault)
    // Codes of earlier applications are passed along because `cashSettingOf` hands them back to
    // the form and they may return. This must precede `unshift`, or the new picture would count as
    // an earlier one.
    checkPictures([request.qrcode], session, withdrawalsOf(kind, user, session).map((one) => one.request.qrcode))
    const { withdrawals } = books(session)
    const cents = toCents(request.price)
    // The id is free only because nothing is ever removed: five entries make the next one 6. The
    // fee is fixed here, so later rules do not change it.
    withdrawals.unshift({
      id: withdrawals.length + 1, kind, userId: user.id, request, cents, fee: feeOf(cents), at: Date.now(), state: WAITING, reason: '',
    })
    return asked
  })
  // The callback returns `asked`, so any other text belongs to a different application that had
  // used the token.
  if (taken !== asked) refuse('上一笔提现申请已经提交，请先到提现记录里查看')
  return tell('提现申请已提交')
}

/**
 * Share and community records carry the way in words, the other kinds its plain key.
 */
const withdrawalRecord = ({ id, kind, request, state, at, reason, cents, fee }: Withdrawal): CashRecord => ({
  id,
  pay_type: kind === 'share' || kind === 'community' ? wordsOf[request.type]! : request.type,
  status_text: stateTexts[state]!,
  use_qrcode: request.use_qrcode === '1' ? 1 : 0,
  extra: { mobile: request.mobile },
  time: { created_at: timeText(at) },
  content: { reject_content: reason },
  cash: { price: toYuan(cents), service_charge: toYuan(fee), actual_price: toYuan(cents - fee) },
})

/**
 * Groups by day and then pages the days, so a page holds whole days however many withdrawals they
 * have. The `Map` keeps the order of insertion, which leaves the latest day first. An empty status
 * gives all states.
 */
function daysOf(kind: Earnings, { status, page }: { status: string; page: string }, session: Session) {
  const mine = withdrawalsOf(kind, member(session), session).filter(({ state }) => !Number(status) || state === Number(status))
  const days = new Map<string, CashRecord[]>()
  for (const one of mine.map(withdrawalRecord)) {
    const date = one.time.created_at.slice(0, 10)
    days.set(date, [...(days.get(date) ?? []), one])
  }
  return pageOf([...days].map(([date, list]) => ({ id: date, date, list })), page)
}

// Merchants sign in apart from the customers, and have routes of their own.
for (const kind of (Object.keys(earningNames) as Earnings[]).filter((one) => one !== 'mch')) {
  serve($api[kind].cash, (request, session) => withdraw(kind, request, session))
  serve($api[kind].cash_detail, (filter, session) => daysOf(kind, filter, session))
}
serve($api.share.setting, (_, session) => whole({ code: 0, msg: { config: cashSettingOf('share', session), template_message: [] }, data: null }))

/** Agrees to an application, pays it, or refuses it, which frees its money; each only where it is due. */
export function decideWithdrawal(id: number, step: 'agree' | 'pay' | 'refuse', reason: string, session: Session) {
  // Here and below, the code counts on `refuse` not returning.
  const one = books(session).withdrawals.find((withdrawal) => withdrawal.id === id) ?? refuse('没有这笔提现申请')
  if (step === 'agree') {
    if (one.state !== WAITING) refuse('这笔申请已经审核过了')
    one.state = AGREED
  } else if (step === 'pay') {
    if (one.state !== AGREED) refuse(one.state === WAITING ? '请先审核这笔申请' : `这笔申请${stateTexts[one.state]}`)
    // Once this is set, a second payment fails the check above, so the balance is credited once.
    one.state = PAID
    const user = people(session).accounts.find((account) => account.id === one.userId)
    // Only `balance` moves money inside the mall. An application for 200.00 with a fee of 1.20
    // adds 19880 cents.
    if (user && one.request.type === 'balance') moveBalance(user, one.cents - one.fee, `${earningNames[one.kind]}提现`, session)
  } else {
    if (one.state !== WAITING && one.state !== AGREED) refuse('这笔申请已经处理过了')
    // Must run before the state is overwritten, since `isAgreed` reads it. `progressOf` needs to
    // know later at which step the refusal came.
    one.refused = { at: Date.now(), late: isAgreed(one) }
    // Nothing is paid back here: `purse` and `leftToday` skip refused applications by themselves.
    Object.assign(one, { state: REFUSED, reason: reason || '信息有误，请核对后重新申请' })
  }
}

const steps = { agree: '同意', pay: '打款', refuse: '驳回' } as const
desk(
  '提现申请',
  (session) => {
    const lines = openWithdrawals(session).map(({ id, kind, userId, cents, request, state }) => {
      const name = people(session).accounts.find((user) => user.id === userId)?.nickname
      // Offers just the steps that `decideWithdrawal` accepts in this state; open withdrawals are
      // either waiting or agreed.
      const due = state === WAITING ? (['agree', 'refuse'] as const) : (['pay', 'refuse'] as const)
      // The pressed button sends its step as the name and the id as the value, which is how the
      // handler below tells both.
      const buttons = due.map((step) => `<button name="${step}" value="${id}">${steps[step]}</button>`).join(' ')
      return `<tr><td>${safe(name)}<td>${earningNames[kind]}<td>${toYuan(cents)} 元<td>${wordsOf[request.type]}<td>${stateTexts[state]}<td>${buttons}`
    })
    return lines.length ? `<table>${lines.join('')}</table><p>驳回理由 <input name="reason">` : '<p>没有待处理的申请'
  },
  ({ reason = '', ...form }, session) => {
    const step = (Object.keys(steps) as (keyof typeof steps)[]).find((name) => form[name])
    if (step) decideWithdrawal(Number(form[step]), step, reason, session)
  },
)
