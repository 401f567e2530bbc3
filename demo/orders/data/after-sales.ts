import { timeText } from '@/core/base/time'
import type { OrderGoodsLine } from '@/core/records/order'
import { RefundStatus, RefundType } from '@/core/records/refund'
import { picture } from '../../pictures'
import { newRequest, type AfterSale } from '../after-sale'

const HOUR = 3600_000

interface ShortRequest extends Partial<AfterSale> {
  /** Hours since it was made, and since the goods went back. */
  ago: number
  sent?: number
  type: AfterSale['type']
  /** The number of its order, and the place of its line there. */
  of: [order: number, line: number]
}

const said = (goods_status: string, cause: string) => ({ goods_status, cause })

/** What the demo's shopper has asked for so far: a request in each state that the screens tell apart. */
const shortRequests: ShortRequest[] = [
  {
    of: [1002, 0], ago: 24 * 16, type: RefundType.money, status: RefundStatus.agreed, is_send: 1, is_confirm: 1, is_refund: 1, refund_price: '12.00', reality_refund_price: '12.00',
    refund_data: said('已收到货', '部分商品破损'), remark: '箱底有两个压坏了', pic_list: [picture({ of: '🍊', bg: 'sand', view: 'close', w: 600, h: 600 })],
    merchant_remark: '很抱歉，已按坏掉的数量退款',
  },
  {
    of: [1007, 2], ago: 24 * 4, sent: 24 * 3, type: RefundType.exchange, status: RefundStatus.agreed, is_send: 1, is_confirm: 1, refund_data: said('', '商品破损'), remark: '罐子瘪了一角',
    express: '拾光速运', express_no: 'SG2600409931', merchant_express: '拾光速运', merchant_express_no: 'SG2600416620',
  },
  {
    of: [1016, 1], ago: 30, type: RefundType.money, status: RefundStatus.withdrawn, refund_price: '69.00', refund_data: said('未收到货', '不想要了'),
  },
  {
    of: [1007, 1], ago: 24 * 2, sent: 28, type: RefundType.exchange, status: RefundStatus.agreed, is_send: 1, refund_data: said('', '发错商品'), remark: '想要的是礼盒装',
    express: '拾光速运', express_no: 'SG2600415507',
  },
  {
    of: [1016, 0], ago: 24, type: RefundType.money, status: RefundStatus.refused, refund_price: '76.00', refund_data: said('未收到货', '不想要了'),
    merchant_remark: '包裹今天就能送到，收到后不合适可以退货',
  },
  { of: [1007, 0], ago: 20, type: RefundType.return, status: RefundStatus.agreed, refund_price: '99.00', refund_data: said('已收到货', '与描述不符'), remark: '颜色比图片深' },
  {
    of: [1008, 0], ago: 9, type: RefundType.return, refund_price: '25.00', refund_data: said('已收到货', '质量问题'), remark: '叶子在路上折断了',
    pic_list: [picture({ of: '🪴', bg: 'sand', view: 'close', w: 600, h: 600 }), picture({ of: '🍂', bg: 'sand', w: 600, h: 600 })],
  },
  { of: [1015, 0], ago: 2, type: RefundType.money, refund_price: '89.00', refund_data: said('未收到货', '不想要了') },
  // These are from a buyer of merchants' goods.
  { of: [505, 0], ago: 6, type: RefundType.money, mobile: '13800000006', refund_price: '26.80', refund_data: said('未收到货', '商品破损'), remark: '快递说外箱湿了' },
  {
    of: [504, 0], ago: 70, sent: 40, type: RefundType.return, status: RefundStatus.agreed, is_send: 1, mobile: '13800000006', refund_price: '88.00', refund_data: said('已收到货', '质量问题'),
    express: '拾光速运', express_no: 'SG2600413377',
  },
  {
    of: [512, 0], ago: 60, sent: 36, type: RefundType.exchange, status: RefundStatus.agreed, is_send: 1, mobile: '13800000006', refund_data: said('', '发错商品'), remark: '订的是大果，收到的是小果',
    express: '拾光速运', express_no: 'SG2600413905',
  },
  { of: [512, 1], ago: 30, type: RefundType.return, status: RefundStatus.agreed, mobile: '13800000006', refund_price: '58.00', refund_data: said('已收到货', '与描述不符'), remark: '颜色偏白，不够熟' },
  {
    of: [512, 2], ago: 90, sent: 70, type: RefundType.exchange, status: RefundStatus.agreed, is_send: 1, is_confirm: 1, mobile: '13800000006', refund_data: said('', '商品破损'), remark: '瓶口有裂纹',
    express: '拾光速运', express_no: 'SG2600412208', merchant_express: '拾光速运', merchant_express_no: 'SG2600414451',
  },
]

export const earlierRequests = (order: number, lines: OrderGoodsLine[]): AfterSale[] =>
  shortRequests.flatMap(({ of, ago, sent, ...one }, index) =>
    of[0] === order
      ? newRequest({
          id: index + 1,
          line_id: lines[of[1]]!.id,
          mobile: '13800000001',
          created_at: timeText(Date.now() - ago * HOUR),
          sent_at: sent ? Date.now() - sent * HOUR : 0,
          received_at: one.is_confirm && sent ? Date.now() - (sent - 30) * HOUR : 0,
          ...structuredClone(one),
        })
      : [],
  )
