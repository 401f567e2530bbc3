import type { GameSetting, GameSign } from '@/core/records/games'
import type { Coupon } from '@/core/records/coupon'
import { coupon } from '../../account/data/coupons'
import { picture } from '../../pictures'

export interface Prize {
  id: number
  name: string
  pic_url: string
  /** Out of all weights together. */
  weight: number
  /** What it is worth: points, cents on the balance, a coupon, or an item's variant. Nothing of these is no prize. */
  points?: number
  balance?: number
  coupon?: Coupon
  goods?: { id: number; row: number }
}

const icon = (of: string) => picture({ of, bg: 'cream', view: 'icon', w: 160, h: 160 })

interface Played {
  name: string
  setting: GameSetting
  /** What its records call a prize that waits, and one that was sent or redeemed. */
  statuses: [waits: number, done: number]
  prizes: Prize[]
}

const rule = (name: string, cost: number) => `<h4>怎么玩</h4><p>每次${name}消耗一次机会。免费机会先用，用完后每次 ${cost} 积分。</p>
<h4>免费机会从哪里来</h4><p>单笔自营订单实付满 200 元（礼品卡和货到付款除外），或购买带抽奖的充值套餐，都会送机会。</p>
<h4>奖品</h4><p>积分、余额和优惠券立即到账；实物奖品请在“我的中奖记录”里兑换，不收运费。</p>`

export const games: Record<GameSign, Played> = {
  pond: {
    name: '九宫格抽奖',
    setting: { bg_pic: '/demo-media/mall/games/pond.svg', deplete_integral_num: 20, rule: rule('抽奖', 20) },
    statuses: [0, 1],
    prizes: [
      { id: 1, name: '10积分', pic_url: icon('🪙'), weight: 28, points: 10 },
      { id: 2, name: '抱抱小熊', pic_url: icon('🧸'), weight: 3, goods: { id: 802, row: 802000 } },
      { id: 3, name: '5元优惠券', pic_url: icon('🎫'), weight: 16, coupon: coupon(71, '抽奖专享券', { sub_price: 5, min_price: 39 }) },
      { id: 4, name: '1元余额', pic_url: icon('🧧'), weight: 8, balance: 100 },
      { id: 5, name: '谢谢参与', pic_url: icon('🍀'), weight: 18 },
      { id: 6, name: '88积分', pic_url: icon('💰'), weight: 6, points: 88 },
      { id: 7, name: '20元优惠券', pic_url: icon('🎟️'), weight: 6, coupon: coupon(72, '抽奖专享大额券', { sub_price: 20, min_price: 129 }) },
      { id: 8, name: '条纹棉袜', pic_url: icon('🧦'), weight: 4, goods: { id: 506, row: 506000 } },
    ],
  },
  scratch: {
    name: '刮刮卡',
    setting: { bg_pic: '/demo-media/mall/games/scratch.svg', deplete_integral_num: 30, rule: rule('刮奖', 30) },
    statuses: [1, 2],
    prizes: [
      { id: 1, name: '20积分', pic_url: icon('🪙'), weight: 30, points: 20 },
      { id: 2, name: '8元优惠券', pic_url: icon('🎫'), weight: 18, coupon: coupon(73, '刮刮卡专享券', { sub_price: 8, min_price: 59 }) },
      { id: 3, name: '2元余额红包', pic_url: icon('🧧'), weight: 8, balance: 200 },
      { id: 4, name: '谢谢参与', pic_url: icon('🍀'), weight: 20 },
      { id: 5, name: '晴雨两用折叠伞', pic_url: icon('☂️'), weight: 3, goods: { id: 607, row: 607000 } },
    ],
  },
}
