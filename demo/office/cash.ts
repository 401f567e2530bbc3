/*
 * Gives the mall's owner the open withdrawals to look through, and takes the decisions on them:
 * agree, refuse or pay. The list and the decisions both start from openWithdrawals and describe an
 * application through applicationRecord, so a decision can be held against what the list had
 * shown. All three decisions run through `take`, which differs only in the step and the reason.
 */
import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import type { CashApplication } from '@/core/records/office-people'
import { decideWithdrawal, isAgreed, openWithdrawals, type Withdrawal } from '../agents/withdrawals'
import { isFound, pageOf, takeOnce, type Session } from '../frame'
import { shops } from '../goods/shops'
import { checkSeen } from '../seen'
import { serveOwner } from '../staff/office'
import { applicant } from '../staff/reviews'

/**
 * A way that isn't named here is shown by its raw type.
 */
const payoutWays: Record<string, string> = {
  auto: '自动打款', wechat: '微信线下转账', alipay: '支付宝线下转账', bank: '银行线下转账', balance: '提现至余额',
}

/** Who gets the money; merchants are known by their shops. One whose owner has no account here counts under the shop's own number. */
function payee({ kind, userId }: Withdrawal, session: Session) {
  // Only withdrawals of kind 'mch' are matched to a shop, by its owner or by the shop's number
  // made negative: a userId of -7 means shop 7. If no shop fits, the applicant is shown as a
  // person.
  const isShops = kind === 'mch'
  const shop = isShops && shops(session).find(({ mch_id, owner }) => owner === userId || -mch_id === userId)
  return shop ? { avatar: shop.cover_url, nickname: shop.name } : applicant(userId, session)
}

function applicationRecord(one: Withdrawal, session: Session): CashApplication {
  // Amounts stay in cents until the fee is taken off, and only then become yuan: 10000 cents with
  // a fee of 60 pay out 9940.
  const { id, request, cents, fee } = one
  const { name, mobile, bank_name, qrcode } = request
  // `extra` holds either the QR code or the name and account, never both; use_qrcode must be the
  // text '1' for the code.
  return {
    id,
    user: payee(one, session),
    cash: { price: toYuan(cents), service_charge: toYuan(fee), actual_price: toYuan(cents - fee) },
    status: isAgreed(one) ? 1 : 0,
    pay_type: payoutWays[request.type] ?? request.type,
    extra: request.use_qrcode === '1' ? { qrcode } : { name, mobile, bank_name },
  }
}

serveOwner($api.app_admin.cash_list, ({ type, status, keyword, page }, session) => {
  // Only the text '1' asks for agreed applications; any other status, or none, lists those still
  // waiting.
  const found = openWithdrawals(session)
    .filter((one) => one.kind === type && isAgreed(one) === (status === '1'))
    // A merchant is found by the shop's name and by the owner's.
    .filter((one) => isFound(keyword, payee(one, session).nickname, applicant(one.userId, session).nickname))
  const { list, pagination } = pageOf(found, page)
  return { list: list.map((one) => applicationRecord(one, session)), pagination }
})

type Decision = { id: string; token?: string; seen?: string }
/**
 * The step's type is taken from decideWithdrawal, so a new step there is accepted here as well.
 */
const take = (step: Parameters<typeof decideWithdrawal>[1], { id, token, seen }: Decision, session: Session, reason = '') =>
  takeOnce(token, session, () => {
    // Looked up inside takeOnce, at the moment of deciding. If the application is no longer open,
    // the comparison is skipped and decideWithdrawal still gets the number.
    const one = openWithdrawals(session).find((open) => open.id === Number(id))
    // Must come before the decision, which changes the very state that is compared. The record has
    // the form in which the list sent it, so a change to applicationRecord affects this check too.
    if (one) checkSeen(seen, applicationRecord(one, session), () => '这笔申请刚刚通过审核，等待打款')
    decideWithdrawal(Number(id), step, reason, session)
  })

serveOwner($api.app_admin.cash_agree, (one, session) => take('agree', one, session))
// `content` is taken out of the request and becomes the trimmed reason; the other two steps pass
// an empty one.
serveOwner($api.app_admin.cash_refuse, ({ content, ...one }, session) => take('refuse', one, session, content.trim()))
serveOwner($api.app_admin.cash_pay, (one, session) => take('pay', one, session))

/** Applications that nobody has looked at yet. */
export const newWithdrawals = (session: Session) => openWithdrawals(session).filter((one) => !isAgreed(one)).length
