import { $api } from '@/core/backend/api'
import { route } from '@/core/backend/api/route'
import { toYuan } from '@/core/base/money'
import type { PayMethod, PayState } from '@/core/records/payment'
import { moveBalance } from './balance'
import { checkSecret } from './tries'
import { member, tellOfUser, type Account } from './users'
import { safe } from '../desk'
import { keep, refuse, Refusal, serve, takeOnce, type Session } from '../frame'
import { paint } from '../media'

interface Demand {
  /** Cents. */
  amount: number
  title: string
  /** How the balance's ledger tells of it, in place of "购买" with the title. */
  entry?: string
  /** Several orders that are paid together, each with its own line in the balance's ledger. */
  parts?: { amount: number; title: string; order_no: string }[]
  /** Recharging the balance from the balance would be a circle. */
  notFromBalance?: boolean
  /** Offers cash on delivery as well. */
  onDelivery?: boolean
  /** What happens when it is paid; a refusal here leaves the money where it is. */
  paid: (session: Session, method: string) => void
  /** What it is for was paid in another way. */
  isOver?: () => boolean
  /** What it is for was cancelled. */
  isCancelled?: (session: Session) => boolean
}

interface Payment extends Demand {
  id: number
  userId: number
  /** How it was paid; "" while it is open. */
  method: string
  tradeNo: string
  /** The payer's session, because nobody is signed in on the outside page. */
  session: Session
}

const till = keep(() => ({ payments: [] as Payment[] }))

/** Makes something to be paid by the signed-in member; the front-end pays it by the id that this returns. */
export function createPayment(session: Session, order: Demand): number {
  const { payments } = till(session)
  const id = payments.length + 1
  payments.push({ ...order, id, userId: member(session).id, method: '', tradeNo: '', session })
  return id
}

function findPayment(session: Session, id: string | number): Payment {
  const user = member(session)
  return till(session).payments.find((one) => one.id === Number(id) && one.userId === user.id) ?? refuse('没有找到这笔付款')
}

function settlePayment(payment: Payment, method: string) {
  if (payment.method) return
  payment.paid(payment.session, method)
  payment.method = method
}

/** Settles a payment of nothing, which nobody need confirm. */
export function settleFree(session: Session, id: string | number): Payment {
  const payment = findPayment(session, id)
  if (!payment.amount) settlePayment(payment, 'balance')
  return payment
}

const payState = ({ method, isOver, isCancelled }: Payment, session: Session): PayState => ({
  is_pay: method || isOver?.() ? 1 : 0,
  is_cancelled: !method && isCancelled?.(session) ? 1 : 0,
})

const icon = (name: string) => `/static/image/icon/cash/icon-${name}.png`

function methods({ amount, onDelivery, notFromBalance }: Payment, { balance, payPassword }: Account, isInWechat = false): PayMethod[] {
  const isEnough = balance >= amount
  const online = { key: 'online_pay', name: isInWechat ? '微信支付' : '在线支付', icon: icon(isInWechat ? 'wechat' : 'alipay') }
  if (notFromBalance) return [{ ...online, checked: true }]
  return [
    { ...online, checked: !isEnough },
    {
      key: 'balance',
      name: '余额支付',
      desc: isEnough ? `账户余额 ￥${toYuan(balance)}` : '账户余额不足',
      icon: icon('balance'),
      checked: isEnough,
      is_pay_password: payPassword ? 1 : 0,
    },
    ...(onDelivery ? [{ key: 'huodao', name: '货到付款', desc: '收到商品时付给送货员，不送积分等奖励', icon: icon('bank'), checked: false }] : []),
  ]
}

serve($api.payment.open, ({ id }, session) => {
  const payment = settleFree(session, id)
  payment.session = session
  payment.tradeNo = crypto.randomUUID()
  return {
    ...payState(payment, session),
    trade_no: payment.tradeNo,
    amount: toYuan(payment.amount),
    list: methods(payment, member(session), session.isInWechat),
  }
})

serve($api.payment.status, ({ id }, session) => payState(findPayment(session, id), session))

/** Tries count together, wherever the password is asked for. */
const provePayPassword = (session: Session, user: Account, typed: string | undefined, wrong: string) =>
  checkSecret(session, `pay-${user.id}`, typed === user.payPassword, wrong)

/** What WeChat opens its payment with. The number in it is also known to the demo's own till, the only one that takes money. */
const wechatValues = (trade_no: string) => ({
  timestamp: Math.floor(Date.now() / 1000),
  nonceStr: crypto.randomUUID(),
  packAge: `prepay_id=${trade_no}`,
  signType: 'RSA',
  paySign: 'demo',
})

serve($api.payment.pay, ({ id, trade_no, pay_type, pay_password }, session) => {
  const payment = findPayment(session, id)
  if (payment.method) return { is_pay: 1 }
  if (trade_no !== payment.tradeNo) refuse('这次付款已失效，请重新提交')
  if (pay_type === 'online_pay' && session.isInWechat) return { is_pay: 0, wechat: wechatValues(trade_no) }
  if (pay_type === 'online_pay') return { is_pay: 0, url: `${session.host}/demo-cashier?trade=${trade_no}` }
  const user = member(session)
  if (pay_type === 'balance' && !payment.notFromBalance) {
    if (user.balance < payment.amount) refuse('账户余额不足')
    if (user.payPassword) provePayPassword(session, user, pay_password, '支付密码错误')
  } else if (pay_type !== 'huodao' || !payment.onDelivery) refuse('这笔订单不支持该支付方式')
  settlePayment(payment, pay_type)
  if (pay_type === 'balance') {
    const { parts = [{ amount: payment.amount, title: payment.title, order_no: '' }] } = payment
    for (const { amount, title, order_no } of parts) moveBalance(user, -amount, payment.entry ?? `购买 ${title}`, session, order_no)
  }
  return { is_pay: 1 }
})

serve($api.payment.password, ({ old_pay_password, pay_password, verify_pay_password, token }, session) => {
  const user = member(session)
  takeOnce(token, session, () => {
    if (!/^\d{6}$/.test(pay_password)) refuse('支付密码是六位数字')
    if (pay_password !== verify_pay_password) refuse('两次输入的密码不一致')
    if (user.payPassword) {
      if (!old_pay_password) refuse('您已设置过支付密码')
      provePayPassword(session, user, old_pay_password, '旧密码错误')
    }
    user.payPassword = pay_password
  })
})

tellOfUser(({ payPassword }) => ({ is_pay_password: payPassword ? 1 : 0 }))

/** The outside page where online payments are made. */
const cashier = (payment: Payment) => `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>演示收银台</title><style>
body { margin: 0; padding: 15vh 24px; background: #f5f7fa; color: #333; font: 16px/1.6 system-ui, sans-serif; text-align: center }
b { display: block; font-size: 44px; line-height: 1.5 } small { color: #999 }
button, a { display: block; width: 100%; max-width: 320px; margin: 40px auto 0; padding: 13px; border: 0; border-radius: 26px; box-sizing: border-box;
background: #3b8cff; color: #fff; font: inherit; text-decoration: none }</style>
${safe(payment.title)}<b>￥${toYuan(payment.amount)}</b>
${payment.method
  ? '支付成功<a href="/?#/pages/user-center/user-center" onclick="window.close()">返回商城</a>'
  : '<form method="post"><button>确认付款</button></form><p><small>这是演示页面，不会真的扣款</small></p>'}</html>`

paint((url, response, session, form) => {
  if (url.pathname !== '/demo-cashier') return false
  const payment = till(session).payments.find(({ tradeNo }) => tradeNo && tradeNo === url.searchParams.get('trade'))
  let note = '这笔付款已关闭，请回到商城重新支付'
  let isOpen = payment !== undefined
  try {
    if (payment && form) settlePayment(payment, 'online_pay')
  } catch (error) {
    // What was to be paid may be cancelled by now; nothing is taken then.
    if (!(error instanceof Refusal)) throw error
    isOpen = false
    note = error.message
  }
  response.setHeader('content-type', 'text/html; charset=utf-8')
  response.end(isOpen ? cashier(payment!) : `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">${safe(note)}`)
  return true
})

/** Makes something to pay, for trying out and for tests. With `fresh` the member has no payment password yet. */
serve(
  route<{ amount?: string; delivery?: string; fresh?: string }, { pay_id: number }>('demo/payment'),
  ({ amount = '19.90', delivery, fresh }, session) => {
    if (fresh) member(session).payPassword = ''
    return {
      pay_id: createPayment(session, {
        amount: Math.max(0, Math.round(Number(amount) * 100)),
        title: '试付一笔',
        onDelivery: Boolean(delivery),
        paid: () => {},
      }),
    }
  },
)
