import { Opening, OpeningHours, Reopening, type BusinessHours } from '@/core/records/business-hours'
import type { ShopContact } from '@/core/records/shop'
import { picture } from '../../pictures'

/** What only the mall and the merchant know of a shop, and what follows from it. */
interface ShopInner {
  hours: BusinessHours
  /** Whom the mall talks to. */
  realname: string
  /** Where it is: the region, and the rest of the address. */
  region: { province_id: number; city_id: number; district_id: number }
  street: string
  /** What the mall takes of each payment, in per mille. */
  transfer_rate: number
}

/** A merchant shop as the mall keeps it. */
export interface Shop extends Omit<ShopContact, 'goods_count' | 'is_favorite' | 'address'> {
  /** The merchant's account. */
  owner: number
  distance?: string
  followers: number
  inner: ShopInner
  /** What it trades in. */
  trade: number
  /** How it shows its categories. */
  cat_style: string
}

/** The kinds of trade that shops are sorted by. */
export const trades = ['生鲜果蔬', '手工百货', '茶酒冲饮', '服饰鞋包', '图书文具', '数码电器'].map((name, index) => ({ id: index + 1, name }))

export const aroundTheClock: BusinessHours = {
  is_open: Opening.open, open_type: OpeningHours.always, week_list: [], time_list: [], is_auto_open: Reopening.byHand, auto_open_time: '',
}

const inHangzhou = (district_id: number, street: string, realname: string): ShopInner =>
  ({ region: { province_id: 330000, city_id: 330100, district_id }, street, realname, hours: aroundTheClock, transfer_rate: 6 })

export const shops: Shop[] = [
  {
    mch_id: 1, owner: 3, name: '南坡果园', description: '自家山头种的水果，熟了才摘。', distance: '3.2km', followers: 1286,
    cover_url: picture({ of: '🍑', bg: 'peach', view: 'icon', w: 200, h: 200 }),
    pic_url: [{ pic_url: picture({ of: ['🍊', '🍓', '🍇'], bg: 'peach', w: 1500, h: 620 }) }],
    order_goods_count: 21562, comment_count: 3077, is_web_service: 0, web_service_url: '', service_mobile: '400-000-0001', qr_code_url: '',
    mobile: '0571-00000011', inner: inHangzhou(330110, '径山镇南坡 6 号', '南坡'), latitude: '30.3725', longitude: '119.8331', wechat: 'nanpo-guoyuan',
    tags: ['自家种植', '坏果包赔'], time: '每天 07:00 至 18:00',
    cat_style: '7', trade: 1,
  },
  {
    mch_id: 2, owner: 0, name: '木木手作', description: '慢慢做的小东西，给慢慢过的日子。', distance: '860m', followers: 742,
    cover_url: picture({ of: '🧶', bg: 'sand', view: 'icon', w: 200, h: 200 }),
    pic_url: [{ pic_url: picture({ of: ['🕯️', '🪴', '🧺'], bg: 'sand', w: 1500, h: 620 }) }],
    order_goods_count: 10653, comment_count: 1890, is_web_service: 1, web_service_url: 'https://example.com/', service_mobile: '400-000-0002', qr_code_url: '',
    mobile: '0571-00000012', inner: inHangzhou(330105, '小河直街 31 号', '木木'), latitude: '30.3108', longitude: '120.1356', wechat: 'mumu-shouzuo',
    tags: ['手工制作', '可以定制'], time: '周二至周日 10:00 至 19:00',
    cat_style: '1', trade: 2,
  },
]
