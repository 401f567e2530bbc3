import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import { RoundStatus, type SeckillItem, type SeckillSlot } from '@/core/records/miaosha'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import { findGoods, goodsCard, goodsRecord } from '../goods/goods'
import { dayOf } from '../periods'
import { heldInRounds, soldShare, type Round, type RoundOffer } from './rounds'

const HOUR = 3600_000
const PAGE = '/plugins/miaosha/goods/goods'

/** What one round sells and the next one does not: the goods, yuan off, pieces, and sold pieces. */
const offers: [goods_id: number, off: number, stock: number, sold: number, more?: Partial<RoundOffer>][][] = [
  [
    [504, 70, 36, 164],
    [102, 15.1, 8, 92],
    [203, 10, 120, 80, { forMembers: true }],
    [403, 30, 40, 60, { more: { limit_buy: { status: 1, rest_number: 2, text: '每人限购2件', msg: '每人限购2件' } } }],
    [304, 30, 0, 50],
    [501, 20, 66, 34],
    [604, 3800, 2, 1, { more: { buy_goods_auth: false } }],
    [702, 500, 5, 5],
    [801, 29, 70, 30],
    [306, 20, 55, 45],
    [506, 10, 300, 700],
    [802, 30, 48, 52],
    [107, 8, 90, 110],
  ],
  [[701, 100, 50, 150], [205, 50, 30, 20], [302, 30, 25, 75], [607, 20, 200, 100], [805, 60, 20, 30], [104, 18, 60, 40]],
]

const seckill = heldInRounds({
  sign: 'miaosha',
  name: '秒杀',
  page: PAGE,
  ids: 1_000_000,
  length: 2 * HOUR,
  firstLeft: 1.5 * HOUR,
  offers: (number) =>
    offers[number % 2]!.map(([goods_id, off, stock, sold, more]) => ({
      goods_id, stock, sold, ...more,
      priced: (usual) => Math.max(0, usual - Math.round(off * 100)),
    })),
})

const roundStatus = ({ from, until }: Round) =>
  until <= Date.now() ? RoundStatus.ended : from <= Date.now() ? RoundStatus.running : RoundStatus.coming
const nextMoment = ({ from, until }: Round) => timeText(from > Date.now() ? from : until)
const startOf = ({ from }: Round) => timeText(from).slice(11, 16)

/** The round that the next day starts with. */
const preview = (session: Session) => seckill.roundAt(seckill.present(session).number + 4, session)

/** What the home page tells of the present round. */
export function seckillStrip(session: Session) {
  const round = seckill.present(session)
  return { str: `${startOf(round)}场`, open_date: dayOf(round.from), start_time: '', end_time: timeText(round.until) }
}

serve($api.miaosha.time_list, (_, session) => {
  const { number } = seckill.present(session)
  const list = [-1, 0, 1, 2, 3].map((step): SeckillSlot => {
    const round = seckill.roundAt(number + step, session)
    const status = roundStatus(round)
    return {
      status,
      open_time: round.number,
      date_time: nextMoment(round),
      new_open_time: startOf(round),
      label: ['即将开始', '抢购中', '已结束'][status]!,
    }
  })
  return { list, is_estimate: 1, next_miaosha_date_time: timeText(preview(session).from).slice(5, 16) }
})

function seckillRow(item: Item, session: Session): SeckillItem {
  const { id, price = '', is_level = 0, level_price = '', vip_card_appoint } = goodsCard(item, session)
  const { goods_num, buy_goods_auth, cover_pic, name, sales, unit, original_price } = item
  return {
    id, price, is_level, level_price, vip_card_appoint,
    miaosha_num: goods_num,
    buy_goods_auth: Boolean(buy_goods_auth),
    goods: { cover_pic, name, miaosha_percentage: soldShare(item), miaosha_count: sales, miaosha_num: goods_num, unit, original_price },
  }
}

serve($api.miaosha.goods, ({ open_time, type, page }, session) => {
  const number = type === '2' ? preview(session).number : Number(open_time)
  if (!(number > 0 && number <= preview(session).number)) refuse('场次不存在')
  const { list, pagination } = pageOf(seckill.goodsOf(number, session), page)
  return { list: list.map((item) => seckillRow(item, session)), pagination }
})

serve($api.miaosha.detail, ({ id }, session) => {
  const item = findGoods(id, session)
  if (item.offer?.sign !== 'miaosha') refuse('秒杀商品不存在')
  const round = item.offer!.period()
  return {
    goods: {
      ...goodsRecord(item, session),
      goods_stock: item.goods_num,
      miaosha_status: [2, 1, 0][roundStatus(round)]!,
      miaosha_time: nextMoment(round),
    },
  }
})

example(PAGE, seckill.example)
