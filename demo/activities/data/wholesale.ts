import type { WholesaleTerms } from '@/core/records/wholesale'
import type { Item } from '../../goods/data/build'

export interface Offer extends WholesaleTerms {
  goods_id: number
  stock: number
  sold: number
  more?: Partial<Item>
}

export const wholesaleOffers: Offer[] = [
  { goods_id: 501, type: 0, discount: 6, rise_num: 10, stock: 640, sold: 3860 },
  { goods_id: 201, type: 0, discount: 7.5, rise_num: 6, stock: 360, sold: 1240 },
  { goods_id: 204, type: 1, discount: 8, rise_num: 12, stock: 300, sold: 920 },
  { goods_id: 506, type: 1, discount: 20, rise_num: 20, stock: 800, sold: 5400 },
  {
    goods_id: 404, type: 0, discount: 7, rise_num: 8, stock: 500, sold: 760,
    more: { limit_buy: { status: 1, rest_number: 40, text: '每人最多采购40盒', msg: '每人限购40盒' } },
  },
  // On sale two hours after the mall was opened.
  { goods_id: 607, type: 1, discount: 19, rise_num: 10, stock: 400, sold: 0, more: { sale_in: 7200 } },
  { goods_id: 802, type: 0, discount: 8, rise_num: 5, stock: 0, sold: 300 },
]
