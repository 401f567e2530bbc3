import { searchWords } from '@/components/form/phone-digits'
import { toCents } from '@/core/base/money'
import type { CashKey, CashRequest, CashSetting } from '@/core/records/cash'
import type { Money } from '@/core/records/goods'
import { isGiven } from '@/core/ui/price'

interface Method {
  key: CashKey
  name: string
  /** How applications and records name it. */
  sent: string
  /** How records tell of it. */
  done: string
  /** What its account is called; methods without one need no account. */
  account?: string
  /** A picture of a payment code does as well. */
  takesCode?: boolean
}

/** The ways to be paid, in the order in which they are offered. */
export const cashMethods: Method[] = [
  { key: 'auto', name: '自动', sent: 'auto', done: '自动打款' },
  { key: 'wx', name: '微信线下打款', sent: 'wechat', done: '提现至微信', account: '微信', takesCode: true },
  { key: 'alipay', name: '支付宝线下打款', sent: 'alipay', done: '提现至支付宝', account: '支付宝', takesCode: true },
  { key: 'bank', name: '银联线下打款', sent: 'bank', done: '提现至银行卡', account: '银行卡' },
  { key: 'balance', name: '商城余额', sent: 'balance', done: '提现至余额' },
]

export const methodOf = (key: string) => cashMethods.find((method) => method.key === key)

/** What a record says of its method; nothing for one that is not known. */
export const doneText = (sent: string) => cashMethods.find((method) => method.sent === sent)?.done ?? ''

export const isMethodOpen = ({ key, sent }: Method, { pay_type }: CashSetting) => Boolean(pay_type?.includes(key) || pay_type?.includes(sent))

/** All that can be withdrawn today, or what was typed where nothing can. */
export function wholeAmount(money: Money, { cash_max_day, surplusCash }: CashSetting, typed: string): string {
  const all = toCents(money)
  const limit = Number(cash_max_day) === -1 ? undefined : [surplusCash, cash_max_day].find(isGiven)
  const most = limit === undefined ? all : Math.min(all, Math.max(0, toCents(limit)))
  return all > 0 ? String(most / 100) : typed
}

/** What a form of withdrawal holds. */
export interface CashForm {
  money: string
  method: CashKey | ''
  /** How the account is given: typed in, or as a picture of a payment code. */
  input: 'text' | 'code'
  name: string
  mobile: string
  bank_name: string
  qrcode: string
}

export const usesCode = ({ method, input }: CashForm) => input === 'code' && Boolean(methodOf(method)?.takesCode)

/** The form after a method was chosen: with the account that was used for it last. Some forms take no payment codes. */
export function withMethod(form: CashForm, method: CashKey, { last_cash_list }: CashSetting, isTyped = false): CashForm {
  const { account, takesCode, sent } = methodOf(method)!
  if (!account) return { ...form, method }
  const last = last_cash_list?.[sent as 'wechat' | 'alipay' | 'bank']
  const { name = '', mobile = '', bank_name = '', qrcode = '' } = last?.extra ?? {}
  if (!takesCode) return { ...form, method, name, mobile, bank_name }
  // The code or the account of another method would pay somebody else.
  const isCode = Boolean(Number(last?.use_qrcode)) && !isTyped
  return { ...form, method, input: isCode ? 'code' : 'text', name, mobile, qrcode: isCode ? qrcode : '' }
}

/** Card and phone numbers are copied in groups; other accounts stay as they were typed. */
const bareAccount = (account: string) => (/^[\d\s-]+$/.test(account) ? account.replace(/\D/g, '') : searchWords(account))

export function cashRequest(form: CashForm): CashRequest {
  const { account, sent, key } = methodOf(form.method)!
  const request: CashRequest = { price: form.money, type: sent, use_qrcode: 0 }
  if (!account) return request
  if (usesCode(form)) return { ...request, use_qrcode: 1, name: '', mobile: '', qrcode: form.qrcode }
  return { ...request, name: form.name, mobile: bareAccount(form.mobile), ...(key === 'bank' && { bank_name: form.bank_name }) }
}
