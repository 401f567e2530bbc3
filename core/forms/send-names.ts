import { SendBy, type OrderSendType } from '@/core/records/order'

export const sendNames: Record<OrderSendType, string> = {
  [SendBy.express]: '快递配送', [SendBy.pickup]: '上门自提', [SendBy.city]: '同城配送', [SendBy.automatic]: '自动发货',
}
