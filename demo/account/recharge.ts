import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { desk } from '../desk'
import { keep, refuse, serve, type Session } from '../frame'
import { createPayment } from './payment'
import { grantDraws } from './chances'
import { moveBalance } from './balance'
import { giveCoupon } from './coupons'
import { balanceRules, rechargePackages, rechargePage, shownPackage, type Package } from './data/balance'
import { coupons } from './data/coupons'
import { lotterySign } from './data/drawings'
import { giveLevel } from './levels'
import { movePoints } from './points'
import { member, type Account } from './users'

const MOST = 50_000_00

/** Whether the mall's lottery is open. */
const lottery = keep(() => ({ isOpen: true }))

desk(
  '抽奖入口',
  (session) => `<button name="open" value="${lottery(session).isOpen ? '' : 1}">${lottery(session).isOpen ? '关闭' : '打开'}</button>`,
  ({ open }, session) => {
    lottery(session).isOpen = Boolean(open)
    return open ? '抽奖入口已打开' : '抽奖入口已关闭'
  },
)

serve($api.balance.rules, () => balanceRules)

serve($api.balance.recharge_data, (_, session) => ({
  ...rechargePage,
  c_customPage: {
    is_lottery_open: lottery(session).isOpen ? 1 : 0,
    lottery_type: 'pond',
    lottery_icon_url: lotterySign,
  },
  balance: toYuan(member(session).balance),
  list: rechargePackages.map(shownPackage),
}))

/** Hands out what a package adds to its amount. */
function reward(user: Account, pack: Package, session: Session) {
  const has = (bit: number) => Boolean(Number(pack.send_type) & bit)
  if (has(1)) moveBalance(user, toCents(pack.send_price), '充值赠送', session)
  if (has(2)) movePoints(user, Number(pack.send_integral), '充值赠送', session)
  if (has(4)) giveLevel(user, pack.level!, session)
  if (has(8)) for (const id of pack.couponIds!) giveCoupon(user.id, coupons.find((one) => one.id === id)!, session)
  if (has(32) && lottery(session).isOpen) grantDraws(user.id, 'pond', Number(pack.lottery_limit), session)
}

serve($api.balance.recharge, ({ id, pay_price = '' }, session) => {
  const user = member(session)
  const pack = id ? (rechargePackages.find((one) => one.id === Number(id)) ?? refuse('这个充值套餐已下架')) : undefined
  if (!pack && !rechargePage.setting.type) refuse('请选择充值套餐')
  const cents = toCents(pack?.pay_price ?? (/^\d+(\.\d{1,2})?$/.test(pay_price) ? pay_price : 0))
  if (!cents) refuse('请输入正确的充值金额')
  if (cents > MOST) refuse(`一次最多充值${MOST / 100}元`)
  return {
    pay_id: createPayment(session, {
      amount: cents,
      title: '余额充值',
      notFromBalance: true,
      paid(payer) {
        moveBalance(user, cents, '余额充值', payer)
        if (pack) reward(user, pack, payer)
      },
    }),
  }
})
