import { Cancelling, PayBy, SendBy } from '@/core/records/order'
import { keep } from '../../frame'
import { writeOut, type ShortOrder } from './orders'

const buyer = { user_id: 6, name: '阿禾', mobile: '13800000006', address: '浙江省宁波市海曙区解放南路 208 号 5 幢 1201 室' }
const orchard = { ...buyer, mch_id: 1, platform: '南坡果园' }
const workshop = { ...buyer, mch_id: 2, platform: '木木手作' }
const paid = { is_pay: 1, pay_type: PayBy.online } as const
const sent = { ...paid, is_send: 1 } as const
const received = { ...sent, is_confirm: 1 } as const
const parcel = (ago: number, express_no: string) => ({ ago, express: '拾光速运', express_no })

/** What was ordered from merchants: an order in each state that they tell apart. The second waits for the mall's own riders. */
const shortOrders: ShortOrder[] = [
  { ago: 24 * 6, of: [[102], [104], [207]], ...orchard, ...received, parcels: [parcel(24 * 5, 'SG2600408830')] },
  { ago: 1.5, of: [[106], [202]], ...buyer, address: '浙江省杭州市西湖区文一西路 98 号 2 幢 301 室', ...paid, send_type: SendBy.city, express_price: '6.00' },
  { ago: 0.3, of: [[102], [104, 2]], ...orchard, ...paid, remark: '送人的，麻烦挑好看一点' },
  { ago: 0.9, of: [[105, 3]], ...orchard },
  { ago: 3, of: [[107, 2]], ...orchard, pay_type: PayBy.onDelivery, express_price: '8.00' },
  { ago: 20, of: [[207], [102, 2]], ...orchard, ...sent, parcels: [parcel(12, 'SG2600418801'), parcel(9, 'SG2600418802')] },
  { ago: 28, of: [[104]], ...orchard, ...paid, cancel_status: Cancelling.asked, cancel_data: { cause: '拍错了', remark: '想换成草莓，重新下单' } },
  { ago: 50, of: [[105]], ...orchard, ...sent, parcels: [parcel(40, 'SG2600415530')] },
  { ago: 24 * 5, of: [[207, 2]], ...orchard, ...received, parcels: [parcel(24 * 4, 'SG2600409911')] },
  { ago: 24 * 18, of: [[102]], ...orchard, ...received, is_sale: 1, parcels: [parcel(24 * 17, 'SG2600398120')] },
  { ago: 24 * 3, of: [[107]], ...orchard, cancel_status: Cancelling.done },
  { ago: 5, of: [[306]], ...workshop, ...paid },
]

export const shopOrders = keep(() => writeOut(shortOrders, 500, 100))
