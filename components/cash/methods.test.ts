import { expect, test } from 'vitest'
import { cashRequest, wholeAmount, withMethod, type CashForm } from './methods'

test.each([
  ['all of it without a limit', '88.50', { cash_max_day: -1, surplusCash: 0 }, '88.5'],
  ['what the day still allows', '88.50', { cash_max_day: 50, surplusCash: '20.10' }, '20.1'],
  ['nothing once the day is used up', '88.50', { cash_max_day: 50, surplusCash: 0 }, '0'],
  ['the day\'s limit where nothing was taken yet', 88.5, { cash_max_day: '50' }, '50'],
  ['what the day still allows, without the day\'s limit', '88.50', { surplusCash: '20.10' }, '20.1'],
  ['the day\'s limit, beside an empty rest', 88.5, { cash_max_day: 50, surplusCash: '' }, '50'],
  ['what was typed where there is nothing', '0.00', { cash_max_day: 50 }, '7'],
])('withdraws %s', (_, money, setting, expected) => {
  expect(wholeAmount(money, setting, '7')).toBe(expected)
})

const empty: CashForm = { money: '10', method: '', input: 'text', name: '', mobile: '', bank_name: '', qrcode: '' }
const setting = {
  last_cash_list: {
    wechat: { use_qrcode: 1, extra: { name: '', mobile: '', qrcode: '/code.png' } },
    bank: { use_qrcode: 0, extra: { name: '林小满', mobile: '6222 0202 0011 2233 445', bank_name: '建设银行' } },
    alipay: {},
  },
} as const

test('a method brings its last account, and only what belongs to it is sent', () => {
  const wechat = withMethod(empty, 'wx', setting)
  expect(cashRequest(wechat)).toEqual({ price: '10', type: 'wechat', use_qrcode: 1, name: '', mobile: '', qrcode: '/code.png' })
  const bank = withMethod(wechat, 'bank', setting)
  expect(withMethod(bank, 'wx', setting).mobile, 'whoever types the account after all').toBe('')
  expect(cashRequest(bank)).toEqual({ price: '10', type: 'bank', use_qrcode: 0, name: '林小满', mobile: '6222020200112233445', bank_name: '建设银行' })
  // Neither the card's number nor the WeChat code may pay an Alipay account.
  expect(cashRequest(withMethod(wechat, 'alipay', setting))).toEqual({ price: '10', type: 'alipay', use_qrcode: 0, name: '', mobile: '' })
  expect(cashRequest(withMethod(bank, 'balance', setting))).toEqual({ price: '10', type: 'balance', use_qrcode: 0 })
  expect(withMethod(empty, 'wx', setting, true).input).toBe('text')
})
