import type { BalanceSetting, RechargePackage } from '@/core/records/balance'
import { CouponFor, type Coupon } from '@/core/records/coupon'
import { coupons } from './coupons'
import { balanceAdvert, balanceHead } from './drawings'
import { levelNamed } from './levels'

export const balancePage: BalanceSetting = {
  bj_pic_url: { url: balanceHead },
  re_pic_url: { url: '' },
  re_name: '充值',
  is_pay_password: 1,
  ad_pic_url: { url: balanceAdvert },
  open_type: 'navigate',
  page_url: '/pages/member/index/index',
  params: [],
}

export const balanceRules = {
  balance: `<h3>余额可以做什么</h3><p>余额是存在商城里的钱，下单时选择“余额支付”即可使用，没有有效期。</p>
<h3>余额从哪里来</h3><p>充值、充值赠送、购物赠送和订单退款都会进入余额，每一笔都记在交易记录里。</p>
<h3>支付密码</h3><p>设置六位支付密码后，每次用余额付款都需要输入，别人拿到手机也花不了您的钱。</p>`,
  recharge: `<h3>充值说明</h3><p>充值金额付款后立即到账，可用于购买商城里的全部商品，不能提现。</p>
<p>推荐套餐的赠送在付款后一并到账：余额和积分进入账户，优惠券在“我的优惠券”中查看，会员等级立即生效。</p>
<p>已有更高会员等级的，等级不变。</p>`,
}

export const rechargePage = {
  setting: { type: 1 },
  customPage: {
    balance_title: '当前余额(元)',
    recharge_amount_title: '充值金额',
    recharge_explanation_title: '充值说明',
    recharge_btn_title: '立即充值',
    recharge_btn_radius: 40,
    recharge_btn_color: '#ffffff',
    recharge_btn_background: '#ff4544',
  },
}

/** A package with the coupons that it gives, by their ids. */
export interface Package extends Omit<RechargePackage, 'member' | 'coupons'> {
  couponIds?: number[]
  level?: number
}

const scope = ({ appoint_type, cat = [], goods = [] }: Coupon) =>
  Number(appoint_type) === CouponFor.categories
    ? `仅限${cat.map(({ name }) => name).join('、')}`
    : Number(appoint_type) === CouponFor.goods ? `仅限${goods.map(({ name }) => name).join('、')}` : '全场通用'

export const rechargePackages: Package[] = [
  { id: 1, pay_price: '50.00', send_type: 32, lottery_limit: 1 },
  { id: 2, pay_price: '100.00', send_type: 0 },
  { id: 3, pay_price: '200.00', send_type: 3, send_price: '10.00', send_integral: 100 },
  { id: 4, pay_price: '500.00', send_type: 9, send_price: '30.00', couponIds: [2] },
  { id: 5, pay_price: '1000.00', send_type: 1 + 2 + 8 + 32, send_price: '80.00', send_integral: 500, couponIds: [2, 3], lottery_limit: 3 },
  { id: 6, pay_price: '2000.00', send_type: 1 + 4, send_price: '200.00', level: 2 },
]

/** A package as the page shows it. */
export const shownPackage = ({ couponIds, level, ...rest }: Package): RechargePackage => ({
  ...rest,
  member: level ? levelNamed(level) : undefined,
  coupons: coupons.filter(({ id }) => couponIds?.includes(id)).map((coupon) => ({ ...coupon, content: scope(coupon) })),
})
