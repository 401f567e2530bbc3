import { timeText } from '@/core/base/time'
import { dayAfter, today, weekdayOf } from '@/core/forms/days'
import { BundleType } from '@/core/records/goods'
import { Cancelling, ParcelBy, PayBy, SendBy, type FormAnswer, type Order, type OrderExpress, type OrderGoodsLine, type OrderStore } from '@/core/records/order'
import { keep } from '../../frame'
import { items } from '../../goods/data/goods'
import { picture } from '../../pictures'
import type { GivenOrder } from '../orders'
import { dateWords, dayWords, nextDays } from './rhythm'

const HOUR = 3600_000

type Parcel = Partial<OrderExpress> & { ago: number }

/** An order as it is told here; sums, lines and moments follow from it. */
export interface ShortOrder extends Partial<Omit<GivenOrder, 'detail'>> {
  /** Hours since it was placed. */
  ago: number
  /** Goods with their number and variant. */
  of: [id: number, num?: number, variant?: number][]
  /** What only its lines have, by position. */
  lines?: Partial<OrderGoodsLine>[]
  parcels?: Parcel[]
}

export const pickUpStore: OrderStore = {
  id: 1,
  name: '拾光小集 · 文三路店',
  mobile: '0571-00000001',
  address: '浙江省杭州市西湖区文三路 478 号一楼',
  latitude: '30.2741',
  longitude: '120.1286',
}

const campsite: OrderStore = {
  id: 4,
  name: '湖畔营地 接待处',
  mobile: '0571-00000004',
  address: '浙江省杭州市临安区青山湖环湖绿道 8 号',
  latitude: '30.2437',
  longitude: '119.7724',
}

/** How the codes of electronic cards are used. */
export const ecard_rule = '<p>在合作影院选座时，于结算页输入兑换码和密码即可抵扣一张票。</p><p>有效期九十天，特殊场次按影院价格补差价。</p>'

const homeAddress = { name: '林小满', mobile: '13800000001', address: '浙江省杭州市西湖区翠苑街道学院路 77 号 3 幢 502 室' }
const officeAddress = { ...homeAddress, address: '浙江省杭州市西湖区天目山路 226 号网新大厦 12 楼前台' }
const paid = { is_pay: 1, pay_type: PayBy.balance } as const
const onTheWay = { ...paid, is_send: 1 } as const
const received = { ...onTheWay, is_confirm: 1 } as const

const express = (ago: number, express_no: string, more: Partial<Parcel> = {}): Parcel => ({ ago, express: '拾光速运', express_no, ...more })
const rider = { city_name: '赵师傅', city_mobile: '13800000021' }

const answers: FormAnswer[] = [
  { key: 'text', label: '孩子的名字', value: 'XIAOMAN' },
  { key: 'text', label: '想对我们说的话', value: '请用彩色的车厢，生日那天要用，谢谢！' },
  { key: 'img_upload', label: '参考图片', value: [picture({ of: '🚂', bg: 'mint', w: 300, h: 300 }), '', picture({ of: '🎂', bg: 'rose', w: 300, h: 300 })] },
]

/** The days of the periodic purchase. The first of them was in the past week or is today. */
const saturdays = nextDays((day) => weekdayOf(day) === 6, 8, { from: dayAfter(today(), -6) })

/** The orders of the demo's shopper, the newest first: one in each state that the screens tell apart. */
const shortOrders: ShortOrder[] = [
  { ago: 0.4, of: [[101], [201, 2]], ...homeAddress, remark: '麻烦挑大一点的，谢谢' },
  { ago: 0.7, of: [[202, 2]], ...officeAddress, ...onTheWay, send_type: SendBy.city, express_price: '6.00', parcels: [{ ago: 0.2, ...rider }] },
  { ago: 1, of: [[106]], ...officeAddress, ...onTheWay, send_type: SendBy.city, express_price: '6.00', parcels: [{ ago: 0.05 }] },
  { ago: 2, of: [[302]], ...homeAddress, ...paid, send_type: SendBy.pickup, store: pickUpStore, address: '', delivery_config: { explain: '营业时间 10:00 至 21:00，凭核销码取货' } },
  { ago: 5, of: [[504], [501]], ...homeAddress, ...paid, payment_id: 'seeded', coupon_discount_price: '20.00', full_reduce_price: '10.00' },
  { ago: 7, of: [[802]], ...homeAddress, pay_type: PayBy.onDelivery },
  { ago: 26, of: [[701]], ...homeAddress, ...onTheWay, parcels: [express(20, 'SG2600417733', { merchant_remark: '易碎品，请当面验收' })] },
  { ago: 30, of: [[301], [205], [806]], ...homeAddress, ...paid, parcels: [express(8, 'SG2600417201')] },
  { ago: 52, of: [[303], [304], [801]], ...homeAddress, ...onTheWay, parcels: [express(44, 'SG2600416012'), express(28, 'SG2600416498')] },
  { ago: 54, of: [[804]], ...homeAddress, ...onTheWay, parcels: [{ ago: 20, send_type: ParcelBy.other, express_content: '店员下班顺路送到小区门岗' }] },
  { ago: 60, of: [[808]], ...homeAddress, ...paid, goods_type: 'form-goods', customization_status: 1, btn_name: '定制表单', form_record_id: 1, lines: [{ form_data: answers, form_id: 1 }] },
  {
    ago: 70, of: [[203, 2]], ...homeAddress, ...paid, cancel_status: Cancelling.asked,
    cancel_data: { cause: '买多了', remark: '家里已经有两盒没喝完，麻烦先帮忙取消，下个月喝完了再回来买，谢谢掌柜理解，给你添麻烦了', mobile: homeAddress.mobile },
  },
  {
    ago: 80, of: [[807]], name: homeAddress.name, mobile: homeAddress.mobile, ...paid, sign: 'booking', goods_type: 'form-goods', send_type: SendBy.pickup, store: campsite,
    order_form: [{ key: 'text', label: '入住人', value: '林小满' }, { key: 'text', label: '车牌号', value: '' }],
    select_date: { day: 2, is_alone: 0, new_before: dateWords(dayAfter(today(), 3)), new_after: dateWords(dayAfter(today(), 5)), place_unit: '晚' },
  },
  {
    ago: 24 * 9, of: [[106]], ...homeAddress, ...paid, sign: 'weekly_buy', deliveries: saturdays,
    plugin_data: {
      extra: {
        weekly_buy: {
          send_week: '每周一期', week_content: '每周六上午送达。发货前都可以顺延，顺延的一期在最后补送。', send_time: '每周六', freight_type: 0,
          origin_week_number: 4, week_number: 4,
          express_list: [
            {
              week_number: 1, is_send: 1, is_delay: 0, send_time: dayWords(saturdays[0]!),
              express: { id: 901, send_type: ParcelBy.carrier, express: '拾光速运', express_no: 'SG2600410067', created_at: timeText(Date.now() - 20 * HOUR) },
            },
            { week_number: 2, is_send: 0, is_delay: 0, send_time: dayWords(saturdays[1]!) },
            { week_number: 3, is_send: 0, is_delay: 1, send_time: dayWords(saturdays[4]!) },
            { week_number: 4, is_send: 0, is_delay: 4, send_time: dayWords(saturdays[5]!) },
          ],
        },
      },
    },
    express_price: '20.00',
  },
  {
    ago: 24 * 5, of: [[706, 3]], name: homeAddress.name, mobile: homeAddress.mobile, ...received, goods_type: 'ecard', send_type: SendBy.automatic,
    type_data: {
      ecard_rule,
      ecard: [['408812736509', '771034'], ['408812736510', '209955'], ['408812736511', '640281']].map(([code, key]) => [{ key: '兑换码', value: code! }, { key: '密码', value: key! }]),
    },
  },
  { ago: 24 * 6, of: [[803], [205]], ...homeAddress, ...received, parcels: [express(24 * 5, 'SG2600408120')] },
  { ago: 24 * 7, of: [[305]], ...homeAddress, ...received, parcels: [express(24 * 6, 'SG2600407754')] },
  {
    ago: 24 * 8, of: [[302], [205], [201]], ...homeAddress, ...received, is_comment: 1, sign: 'composition', parcels: [express(24 * 7, 'SG2600405511')],
  },
  { ago: 24 * 10, of: [[306]], ...homeAddress, ...received, sign: 'gift', parcels: [express(24 * 9, 'SG2600403366')] },
  {
    ago: 24 * 12, of: [[602]], ...homeAddress, ...received, sign: 'exchange', goods_type: 'exchange', exchange_code: { code: 'TGDX82LMQA', library_name: '春季出行礼品券' },
    plugin_data: { exchange_count: 1, price_name: '礼品券', exchange_list: [{ value: 1 }], price_list: [{ value: '0.00' }] }, total_pay_price: '0.00', total_goods_original_price: '0.00',
    lines: [{ total_original_price: '0.00' }],
    parcels: [express(24 * 11, 'SG2600401190')],
  },
  { ago: 24 * 13, of: [[404]], ...homeAddress, cancel_status: Cancelling.done },
  { ago: 24 * 15, of: [[307]], ...homeAddress, ...paid, cancel_status: Cancelling.done },
  {
    ago: 24 * 20, of: [[101]], ...homeAddress, member_deduction_price_count: '4.00', total_goods_original_price: '43.90', lines: [{ total_original_price: '43.90' }],
    ...received, is_sale: 1, is_comment: 1, parcels: [express(24 * 19, 'SG2600399001')],
  },
  { ago: 24 * 30, of: [[808]], name: homeAddress.name, mobile: homeAddress.mobile, ...received, is_sale: 1, is_comment: 1, sign: 'diy', form_record_id: 2 },
]

const variantOf = (id: number, variant = 0) => {
  const item = items.find((one) => one.id === id)!
  return { item, row: item.attr[variant]! }
}

/** `times`: so often the pieces are delivered. */
export function line(lineId: number, [id, num = 1, variant]: ShortOrder['of'][number], extra: Partial<OrderGoodsLine> = {}, times = 1): OrderGoodsLine {
  const { item, row } = variantOf(id, variant)
  const total = (Number(row.price) * num * times).toFixed(2)
  const attr_list = row.attr_list.map(({ attr_id, attr_group_name = '', attr_name = '' }) => ({ attr_id, attr_group_name, attr_name }))
  return {
    id: lineId,
    num,
    total_original_price: total,
    goods_type: item.type,
    attr_list,
    goods_info: {
      name: item.name,
      pic_url: item.cover_pic,
      num,
      total_price: total,
      total_original_price: total,
      attr_list,
      page_url: item.mch_id ? `/plugins/mch/goods/goods?mch_id=${item.mch_id}&id=${id}` : `/pages/goods/goods?id=${id}`,
      goods_attr: { cover_pic: item.cover_pic, name: item.name, price: row.price, number: num },
    },
    ...extra,
  }
}

const sum = (values: unknown[]) => values.reduce<number>((all, value) => all + Math.round(Number(value ?? 0) * 100), 0) / 100

export const orderNo = (id: number, created_at: string) => `${created_at.replace(/\D/g, '')}${String(id).padStart(6, '0')}`

/** Writes out orders, the newest first. Their ids count on from `lastId`, and their lines from `start`. */
export function writeOut(orders: ShortOrder[], lastId: number, start = 0): (GivenOrder & Pick<Order, 'id' | 'created_at' | 'order_no'>)[] {
  const now = Date.now()
  return orders.map(({ ago, of, lines = [], parcels = [], ...order }, index) => {
    const id = lastId + orders.length - index
    const created_at = timeText(now - ago * HOUR)
    const times = order.plugin_data?.extra?.weekly_buy?.origin_week_number
    const detail = of.map((bought, at) => line((start + index + 1) * 10 + at, bought, structuredClone(lines[at]), times))
    if (order.select_date) detail[0]!.goods_info.goods_attr!.select_date = order.select_date
    const before = (hours: number) => timeText(now - hours * HOUR)
    const detailExpress = parcels.map(({ ago, ...parcel }, at): OrderExpress => {
      return { id: detail[0]!.id * 10 + at, send_type: ParcelBy.carrier, ...parcel, created_at: before(ago) }
    })
    const goods = sum(detail.map((one) => one.goods_info.total_price))
    const off = sum([order.coupon_discount_price, order.full_reduce_price])
    const packed = detail.map((one) => one.goods_info)
    return {
      id,
      order_no: orderNo(id, created_at),
      user_id: 1,
      created_at,
      detail,
      goods_num: detail.reduce((all, one) => all + one.num, 0),
      total_goods_original_price: goods.toFixed(2),
      total_goods_price: goods.toFixed(2),
      total_pay_price: sum([goods, order.express_price, -off]).toFixed(2),
      detailExpress,
      // Of several goods, each parcel takes one and the last takes the rest, unless some wait to be sent.
      detailExpressRelation: detail.flatMap((one, at) => {
        const parcel = detailExpress[order.is_send ? Math.min(at, detailExpress.length - 1) : at]
        return parcel ? [{ id: one.id, order_detail_id: one.id, order_detail_express_id: parcel.id }] : []
      }),
      composition_list: order.sign === 'composition' ? [{ type: BundleType.fixed, total_price: goods.toFixed(2), goods_list: packed }] : undefined,
      taken: of.map(([goods_id, num = 1, variant]) => ({ goods_id, row_id: variantOf(goods_id, variant).row.id, num: num * (times ?? 1) })),
      sent_at: order.is_send ? now - (parcels.at(-1)?.ago ?? ago) * HOUR : 0,
      confirmed_at: order.is_confirm ? now - Math.max(0, ago - 72) * HOUR : 0,
      ...structuredClone(order),
    }
  })
}

/** What was ordered before the mall's copy was opened. */
export const earlierOrders = keep(() => writeOut(shortOrders, 1000))
