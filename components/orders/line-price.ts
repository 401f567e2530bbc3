import type { Money } from '@/core/records/goods'
import type { OrderGoodsInfo, OrderPluginData } from '@/core/records/order'

/** What a line cost: in an activity's own unit, in money, or in both. */
export function linePrice(
  goods: Pick<OrderGoodsInfo, 'total_price'>,
  data: OrderPluginData = {},
  index: number | string = 0,
): { units: string; money: Money } {
  const units = data.exchange_list?.[Number(index)]?.value
  return {
    units: units === undefined ? '' : `${units}${data.price_name ?? ''}`,
    money: data.price_list?.[Number(index)]?.value ?? goods.total_price,
  }
}
