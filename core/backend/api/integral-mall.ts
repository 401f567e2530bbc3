import type { CheckoutReceipt } from '@/core/records/checkout'
import type { CouponExchange, GoodsExchange, PointsCard, PointsCoupon, PointsGoods, PointsMall } from '@/core/records/integral-mall'
import type { ListPage } from '@/core/records/list'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

type Id = number | string

/** Goods and coupons for points, or for points and money. */
export const integral_mall = {
  index: route<unknown, PointsMall>('integral-mall/index'),
  /** `cat_id` 0 stands for all. */
  goods: route<{ cat_id: Id; page: number }, ListPage<PointsCard>>('integral-mall/goods'),
  detail: record<{ id: Id }, { goods: PointsGoods }>('integral-mall/detail'),
  coupon: record<{ id: Id }, PointsCoupon>('integral-mall/coupon'),
  /** Exchanges a coupon, once for each token. What it costs in money is to be paid; the points leave when it is. */
  exchange: post<{ id: Id; token: string }, CheckoutReceipt>('integral-mall/exchange'),
  exchanged_coupons: route<{ page: number }, ListPage<CouponExchange>>('integral-mall/exchanged-coupons'),
  exchanged_goods: route<{ page: number }, ListPage<GoodsExchange>>('integral-mall/exchanged-goods'),
  poster: record<{ goods_id?: Id }, PosterSetup>('integral-mall/poster'),
  poster_new: record<{ goods_id?: Id } & PosterChoice, DrawnPoster>('integral-mall/poster-new'),
  order_preview: post('integral-mall/order-preview'),
  order_submit: post('integral-mall/order-submit'),
}
