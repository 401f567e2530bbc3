import type { BargainEnd } from '@/core/records/bargain'

/** The order of a bargain that was bought; what is not paid yet lies among the orders that can be paid. */
export const orderPage = ({ order_id, is_pay }: Partial<BargainEnd>) =>
  is_pay === 0 ? '/pages/order/index/index?status=1' : `/pages/order/order-detail/order-detail?id=${order_id}`

/** Where a bargain on an item begins; without the item, the hall where there are others. */
export const startPage = (goods_id?: number) =>
  goods_id ? `/plugins/bargain/goods/goods?goods_id=${goods_id}` : '/plugins/bargain/index/index'
