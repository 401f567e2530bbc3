/*
 * Turns four short recipes into full store records that satisfy both the detail type and the
 * checkout type. The first store takes its address text and its coordinates from `cityDelivery`,
 * so moving the delivery shop moves that store as well. The outline in `range` does not follow and
 * has to be redrawn by hand.
 */
import type { CheckoutStore } from '@/core/records/checkout'
import type { StoreDetail } from '@/core/records/store'
import { picture } from '../pictures'

/** Where the mall delivers within the city: the shop and the outline of its range. */
export const cityDelivery = {
  address: { longitude: 120.1286, latitude: 30.2741, address: '浙江省杭州市西湖区文三路 478 号' },
  range: [
    { longitude: 120.07, latitude: 30.3 },
    { longitude: 120.12, latitude: 30.32 },
    { longitude: 120.18, latitude: 30.31 },
    { longitude: 120.2, latitude: 30.27 },
    { longitude: 120.17, latitude: 30.23 },
    { longitude: 120.1, latitude: 30.225 },
    { longitude: 120.065, latitude: 30.25 },
  ],
}

interface Recipe extends Pick<StoreDetail, 'id' | 'name' | 'address' | 'score' | 'time'> {
  of: string
  at: { latitude: number; longitude: number }
  /**
   * Goes into the description's HTML as it stands, so a literal `<` or `&` has to be written as an
   * entity.
   */
  story: string
}

/**
 * `of`, `at` and `story` are taken out here, so only real record fields are spread from `told`.
 * The id is the last digit of the phone number: store 2 gets 0571-00000002, and the number keeps
 * its eight digits only while ids stay below 10.
 */
const store = ({ of, at, story, ...told }: Recipe): StoreDetail & CheckoutStore => ({
  ...told,
  mobile: `0571-0000000${told.id}`,
  latitude: String(at.latitude),
  longitude: String(at.longitude),
  cover_url: picture({ of, bg: 'sand', view: 'icon', w: 200, h: 200 }),
  description: `<p>${story}</p><p><img src="${picture({ of, bg: 'sand', w: 702, h: 420 })}"></p><p>自提时请出示订单里的核销码；生鲜请当天取走。</p>`,
})

const { address, ...at } = cityDelivery.address

/** The mall's stores, where bought goods are picked up. */
export const stores = [
  store({
    id: 1, of: '🏪', name: '拾光小集 文三路店', address, at, score: 5, time: '每天 09:00 至 21:30',
    story: '第一家店。一楼卖生鲜和零食，二楼是杯盏和花草，窗边有四张桌子，可以坐下来喝杯手冲。',
  }),
  store({
    id: 2, of: '🏬', name: '拾光小集 滨江店', address: '浙江省杭州市滨江区江南大道 228 号', at: { latitude: 30.2084, longitude: 120.2119 }, score: 4,
    time: '每天 10:00 至 22:00', story: '店在商场二楼东侧扶梯旁，开车来可停三小时。',
  }),
  store({
    id: 3, of: '🛍️', name: '拾光小集 城西店', address: '浙江省杭州市余杭区文一西路 998 号', at: { latitude: 30.2846, longitude: 120.0228 }, score: 4,
    time: '工作日 10:00 至 20:00，周末到 22:00', story: '城西最大的一家，家具和露营用品都能在这里试。',
  }),
  store({
    id: 4, of: '🏕️', name: '湖畔营地 接待处', address: '浙江省杭州市临安区青山湖环湖绿道 8 号', at: { latitude: 30.2437, longitude: 119.7724 }, score: 5,
    time: '每天 08:00 至 18:00', story: '预订了营位的客人在这里办理入住，帐篷和睡袋也在这里领取。',
  }),
]
