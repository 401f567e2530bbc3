import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import type { CheckoutReceipt } from '@/core/records/checkout'
import type { SkuRow } from '@/core/records/goods'
import type { GoodsExchange, PointsCard, PointsGoods, PointsRow } from '@/core/records/integral-mall'
import { Cancelling } from '@/core/records/order'
import { giveCoupon } from '../account/coupons'
import { movePoints } from '../account/points'
import { member, type Account } from '../account/users'
import { example, keep, pageOf, refuse, serve, serveOnce, type Session } from '../frame'
import { couponsFor } from '../goods/coupons'
import type { Item } from '../goods/data/build'
import { categories, liesIn } from '../goods/data/categories'
import { items } from '../goods/data/goods'
import { findGoods } from '../goods/goods'
import { mallPictures } from '../config/mall-pictures'
import { sumCurrencies } from '../orders/bill'
import { sellBy } from '../orders/checkout'
import { ordersOf, type Use } from '../orders/orders'
import { createPayment } from '../account/payment'
import { picture } from '../pictures'
import { servePosters } from '../posters/goods-posters'
import { couponOffers, goodsOffers, pointsRule } from './data/points-offers'

const GOODS = '/plugins/integral_mall/goods/goods'

const offerOf = (id: number | string) => goodsOffers.find((one) => one.id === Number(id)) ?? refuse('这件商品没有参加积分兑换')
const costOf = (item: Item, row: SkuRow) => offerOf(item.id).points + 10 * Math.round(Number(row.price) - Number(item.price))

function cardOf({ id, points, money }: (typeof goodsOffers)[number], session: Session): PointsCard {
  const { name, cover_pic, price, goods_num, buy_goods_auth } = findGoods(id, session)
  return {
    id, name, cover_pic, buy_goods_auth,
    integralMallGoods: { integral_num: points },
    price: money,
    original_price: price,
    goods_stock: goods_num,
  }
}

const cats = categories.filter(({ id }) => goodsOffers.some((one) => liesIn(items.find((item) => item.id === one.id)!, id)))

const couponCard = ({ id, points, money, coupon }: (typeof couponOffers)[number]) => ({ id, integral_num: points, price: money, coupon })
const findCoupon = (id: number | string) => couponOffers.find((one) => one.id === Number(id)) ?? refuse('这张优惠券已经兑完')

serve($api.integral_mall.index, () => ({
  setting: {
    customize: {
      top_bg: mallPictures.integral_mall!.top_bg!,
      integral_text: '#ffffff',
      integral_num_text: '#ffffff',
      about_icon: mallPictures.integral_mall!.about!,
      exchange_icon: mallPictures.integral_mall!.exchange!,
      exchange_text: '#353535',
      log_icon: mallPictures.integral_mall!.log!,
      log_text: '#353535',
    },
    rule: pointsRule,
  },
  banners: [
    { pic_url: picture({ of: '📅', bg: 'peach', w: 1404, h: 420, title: '每天签到 积分到手', subtitle: '连续签到另有红包' }), open_type: 'navigate', page_url: '/plugins/check_in/index/index', params: [] },
    { pic_url: picture({ of: '🧸', bg: 'rose', w: 1404, h: 420, title: '抱抱小熊回家', subtitle: '600积分 直接带走' }), open_type: 'navigate', page_url: `${GOODS}?id=802`, params: [] },
  ],
  coupon: couponOffers.map(couponCard),
  cats: cats.map(({ id, name }) => ({ id, name })),
}))

serve($api.integral_mall.goods, ({ cat_id, page }, session) => {
  const found = goodsOffers.filter(({ id }) => !Number(cat_id) || liesIn(findGoods(id, session), Number(cat_id)))
  return pageOf(found.map((offer) => cardOf(offer, session)), page)
})

serve($api.integral_mall.detail, ({ id }, session) => {
  const item = findGoods(id, session)
  const { points, money } = offerOf(id)
  const goods: PointsGoods = {
    ...item,
    integralMallGoods: { integral_num: points },
    integral: points,
    price: money, price_min: money, price_max: money, price_member_min: money, price_member_max: money,
    original_price: item.price,
    attr: item.attr.map((row): PointsRow => ({ ...row, price: money, price_member: undefined, extra: { value: costOf(item, row), name: '积分' } })),
    goods_stock: item.goods_num,
    goods_coupon_center: couponsFor(item, session),
    goods_marketing: { limit: '', shipping: '兑换商品包邮', pickup: '' },
    goods_activity: undefined,
    plugin_extra: undefined,
    vip_card_appoint: undefined,
    level_show: 0,
    sell_time: 0,
  }
  return { goods }
})

servePosters($api.integral_mall.poster, $api.integral_mall.poster_new, ({ id }) => {
  const { points, money } = offerOf(id)
  return { page: `${GOODS}?id=${id}`, sign: 'integral_mall', integral_num: points, min_price: money, max_price: money }
})

/** Points that a purchase takes, for as long as it is not cancelled. */
function payPoints(user: Account, points: number, what: string, session: Session): Use {
  if (user.integral < points) refuse('当前积分不足')
  return {
    take: () => movePoints(user, -points, `积分兑换：${what}`, session),
    giveBack: () => movePoints(user, points, `兑换取消，退回积分：${what}`, session),
  }
}

sellBy('integral_mall', {
  price: ({ item, num }) => toCents(offerOf(item.id).money) * num,
  currencies: ({ item, row, num }) => ({ 积分: costOf(item, row) * num }),
  freight: () => 0,
  reduction: () => 0,
  uses: ({ lines }, buyer, session) => payPoints(buyer, sumCurrencies(lines).积分 ?? 0, lines[0]!.item.name, session),
  order: ({ lines }) => ({
    sign: 'integral_mall',
    plugin_data: {
      price_name: '积分',
      exchange_count: sumCurrencies(lines).积分,
      exchange_list: lines.map(({ currencies }) => ({ value: currencies.积分! })),
      price_list: lines.map(({ total }) => ({ value: toYuan(total) })),
    },
  }),
})

serve($api.integral_mall.exchanged_goods, ({ page }, session) => {
  const own = ordersOf(member(session).id, session).filter(({ sign, cancel_status }) => sign === 'integral_mall' && cancel_status !== Cancelling.done)
  const shown = own.map(({ id, detail, taken, plugin_data }): GoodsExchange => ({
    id,
    detail: detail.map(({ goods_info: { name, pic_url }, num }, at) => ({
      goods_info: {
        name,
        goods_attr: {
          pic_url,
          price: toYuan(toCents(plugin_data.price_list![at]!.value) / num),
          extra: { integral_num: Number(plugin_data.exchange_list![at]!.value) / num },
        },
      },
      goods: { goodsWarehouse: { cover_pic: findGoods(taken[at]!.goods_id, session).cover_pic } },
    })),
  }))
  return pageOf(shown, page)
})

/** Coupons that somebody has had for points, the latest first. */
const exchanges = keep(() => [] as { id: number; user_id: number; offer: (typeof couponOffers)[number] }[])

serve($api.integral_mall.coupon, ({ id }) => couponCard(findCoupon(id)))

serveOnce($api.integral_mall.exchange, ({ id }, session): CheckoutReceipt => {
  const user = member(session)
  const offer = findCoupon(id)
  const title = `兑换优惠券：${offer.coupon.name}`
  payPoints(user, offer.points, offer.coupon.name, session)
  function exchange() {
    // The points may have been spent before the money was paid.
    payPoints(user, offer.points, offer.coupon.name, session).take()
    giveCoupon(user.id, offer.coupon, session)
    const all = exchanges(session)
    all.unshift({ id: all.length + 1, user_id: user.id, offer })
  }
  const amount = toCents(offer.money)
  const pay_id = amount ? createPayment(session, { amount, title, paid: exchange }) : 0
  if (!pay_id) exchange()
  return { pay_id, payment_order_union_id: pay_id }
})

serve($api.integral_mall.exchanged_coupons, ({ page }, session) => {
  const { id } = member(session)
  const own = exchanges(session).filter(({ user_id }) => user_id === id)
  return pageOf(own.map(({ id, offer }) => ({ id, integralCoupon: couponCard(offer) })), page)
})

example(GOODS, { id: 302 })
example('/plugins/integral_mall/coupon/coupon', { id: 1 })
