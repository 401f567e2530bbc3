import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { FlashSaleItem, FlashSalePeriod } from '@/core/records/flash-sale'
import { RoundStatus } from '@/core/records/miaosha'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import { findGoods, goodsCard, goodsRecord, sellsInFlash } from '../goods/goods'
import { heldInRounds, soldShare, type Round, type RoundOffer } from './rounds'

const DAY = 86400_000
const PAGE = '/plugins/flash_sale/goods/goods'
const IDS = 2_000_000

/** What is taken off an item: tenths of the price that remain, or yuan. */
type Discount = { rate: number } | { off: number }
type Line = [goods_id: number, discount: Discount, stock: number, sold: number, more?: Partial<RoundOffer>]

const offers: Line[][] = [
  [
    [701, { rate: 8 }, 36, 64],
    [607, { off: 10 }, 12345, 2655],
    [401, { rate: 8.5 }, 18, 82, { forMembers: true }],
    [205, { off: 40 }, 88, 12],
    [503, { rate: 7.5 }, 0, 60],
    [605, { off: 100 }, 9, 1],
    [803, { rate: 9 }, 40, 10],
    [301, { off: 50 }, 25, 75],
  ],
  [[504, { rate: 7 }, 100, 0], [302, { off: 20 }, 60, 0], [802, { rate: 9 }, 80, 0], [306, { off: 15 }, 90, 0]],
]
const titles = ['本周好物 限时折上折', '换季返场 说好的价格还在']

/** The discount of an item, which its id names. */
function ownDiscount({ id }: Item) {
  const [, discount] = offers[Math.floor((id - IDS) / 100) % 2]![(id - IDS) % 100]!
  return 'rate' in discount
    ? { discount_type: 1, min_discount: discount.rate.toFixed(2) }
    : { discount_type: 2, min_discount: discount.off.toFixed(2) }
}

const sale = heldInRounds({
  sign: 'flash_sale',
  name: '限时抢购',
  page: PAGE,
  isCartOpen: true,
  ids: IDS,
  length: 3 * DAY,
  firstLeft: DAY + 2 * 3600_000,
  offers: (number) =>
    offers[number % 2]!.map(([goods_id, discount, stock, sold, more]) => ({
      goods_id, stock, sold, ...more,
      priced: (usual) => ('rate' in discount ? Math.round((usual * discount.rate) / 10) : Math.max(0, usual - discount.off * 100)),
    })),
  card: (item) => ({ ...ownDiscount(item), percentage: parseInt(soldShare(item)) }),
})

const period = ({ number, from, until }: Round): FlashSalePeriod => ({
  id: number,
  title: titles[number % 2]!,
  start_at: timeText(from),
  end_at: timeText(until),
})

/** What the home page tells of the present period. */
export const flashSaleStrip = (session: Session) => ({ activity: period(sale.present(session)) })

sellsInFlash((item, session) => {
  const round = sale.present(session)
  const sold = sale.goodsOf(round.number, session).find(({ offer, goods_num }) => offer!.goods_id === item.id && goods_num)
  if (!sold) return undefined
  const { discount_type, min_discount } = ownDiscount(sold)
  const [start_at, end_at] = [round.from, round.until].map(timeText) as [string, string]
  return { goods_id: sold.id, discount_type, min_discount: Number(min_discount), time_status: 0, start_at, end_at }
})

serve($api.flash_sale.periods, (_, session) => {
  const present = sale.present(session)
  return { activity: period(present), next_activity: period(sale.roundAt(present.number + 1, session)) }
})

function flashSaleRow(item: Item, session: Session): FlashSaleItem {
  const { id, price = '', is_level = 0, level_price = '', vip_card_appoint } = goodsCard(item, session)
  const { cover_pic, name, original_price, goods_num, sales, unit, buy_goods_auth } = item
  return {
    id, price, is_level, level_price, vip_card_appoint, original_price, goods_num, sales, unit,
    goodsWarehouse: { cover_pic, name },
    goods_stock: goods_num,
    percentage: soldShare(item),
    buy_goods_auth: Boolean(buy_goods_auth),
    ...ownDiscount(item),
  }
}

serve($api.flash_sale.goods, ({ activity_id, page }, session) => {
  const number = Number(activity_id)
  if (!(number > 0 && number <= sale.present(session).number + 1)) refuse('活动不存在')
  const { list, pagination } = pageOf(sale.goodsOf(number, session), page)
  return { list: list.map((item) => flashSaleRow(item, session)), pagination }
})

serve($api.flash_sale.detail, ({ id }, session) => {
  const item = findGoods(id, session)
  if (item.offer?.sign !== 'flash_sale') refuse('抢购商品不存在')
  const round = item.offer!.period()
  return {
    goods: {
      ...goodsRecord(item, session),
      ...ownDiscount(item),
      goods_stock: item.goods_num,
      activity_status: round.from > Date.now() ? RoundStatus.coming : round.until > Date.now() ? RoundStatus.running : RoundStatus.ended,
      activity: period(round),
    },
  }
})

serve($api.flash_sale.rules, () => ({
  rules: [
    '<p>一、活动期间，标有“限时抢购”的商品按页面上的折扣或减价结算，数量有限，售完为止。</p>',
    '<p>二、活动开始前可以先把商品加入购物车，开始后再下单。</p>',
    '<p>三、下单后请在一天内付款，逾期订单会自动取消，名额留给其他顾客。</p>',
    '<p>四、抢购商品同样支持七天无理由退换。</p>',
  ].join(''),
}))

example(PAGE, sale.example)
