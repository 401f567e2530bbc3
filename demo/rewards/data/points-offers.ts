import type { Coupon } from '@/core/records/coupon'
import { coupon, coupons } from '../../account/data/coupons'

/**
 * What goods cost in the points mall. Dearer variants take ten points more for each yuan. All are the mall's own: a shop
 * would get no more than the money.
 */
export const goodsOffers: { id: number; points: number; money: string }[] = [
  { id: 204, points: 260, money: '0.00' },
  { id: 302, points: 500, money: '29.90' },
  { id: 506, points: 120, money: '5.00' },
  { id: 802, points: 600, money: '0.00' },
  { id: 501, points: 400, money: '19.00' },
  { id: 404, points: 180, money: '0.00' },
  { id: 304, points: 300, money: '19.90' },
  { id: 103, points: 150, money: '9.90' },
  { id: 607, points: 350, money: '9.90' },
  { id: 203, points: 480, money: '0.00' },
  { id: 806, points: 520, money: '0.00' },
  { id: 605, points: 3000, money: '199.00' },
  { id: 703, points: 20000, money: '2999.00' },
]

export const couponOffers: { id: number; points: number; money: string; coupon: Coupon }[] = [
  { id: 1, points: 100, money: '0.00', coupon: coupon(31, '积分专享满减券', { sub_price: 10, min_price: 79, expire_day: 30 }) },
  { id: 2, points: 200, money: '0.00', coupon: coupons[2]! },
  { id: 3, points: 300, money: '9.90', coupon: coupon(32, '积分专享大额券', { sub_price: 50, min_price: 259, expire_day: 30 }) },
  { id: 4, points: 5000, money: '0.00', coupon: coupon(33, '积分专享免单券', { sub_price: 200, expire_day: 30 }) },
]

export const pointsRule = `<h4>积分从哪里来</h4><p>每日签到、购买自营商品（礼品卡和货到付款除外）和充值都会送积分，明细在“积分收支”里。</p>
<h4>兑换商品</h4><p>积分在提交订单时扣除；订单取消后原数退回。标有金额的商品，兑换时另付这部分钱。兑换商品包邮。</p>
<h4>兑换优惠券</h4><p>兑换成功后立即放入您的优惠券，有效期从兑换时算起。兑换后不能退回积分。</p>`
