import { goods, type Item } from './build'

/** What the code of a gift card is worth; goods by their variant. */
export interface Worth {
  type: 'goods' | 'integral' | 'balance' | 'coupon'
  /** A variant, an amount of points, cents, or a coupon. */
  value: number
}

/** Nothing is sent but a code. */
const asCode: Partial<Item> = { express: '付款后立即可用', services: [], goods_marketing: { limit: '', shipping: '', pickup: '' } }

const gift = (id: number, recipe: Omit<Parameters<typeof goods>[0], 'id' | 'cats' | 'unit' | 'params'>): Item =>
  goods({ id, cats: [], unit: '张', params: { 使用方式: '兑换中心输入兑换码', 有效期: '一年' }, more: asCode, ...recipe })

/** Gift cards on sale. They lie in no category, so that only their own centre lists them. */
export const giftCards: Item[] = [
  gift(9101, {
    name: '一盏好茶 礼品卡', subtitle: '高山绿茶礼盒，寄到对方手里', price: 158, was: 168, sales: 412, of: '🎁', beside: ['🍵'], look: { bg: 'mint' },
    story: ['送一份明前绿茶：对方输入兑换码，填写地址，茶就寄到家。', '兑换码只能用一次，可以先转赠再兑换。'],
  }),
  gift(9102, {
    name: '周末下午茶 礼品卡', subtitle: '曲奇、挂耳咖啡，再加一百积分', price: 88, was: 99, sales: 230, of: '🎁', beside: ['🍪'], look: { bg: 'butter' },
    story: ['一铁盒海盐黄油曲奇、一盒挂耳咖啡，还有一百积分。', '两件礼品可以分开领取，寄到不同的地址。'],
  }),
  gift(9103, {
    name: '自己挑 礼品卡', subtitle: '五十元存进余额，再加一张优惠券', price: 59, was: 66, sales: 655, of: '🧧', look: { bg: 'rose' },
    story: ['兑换后五十元存入账户余额，没有使用门槛；优惠券三天内有效。'],
  }),
  gift(9104, {
    name: '新年限定 礼品卡', subtitle: '已经送完了', price: 66, was: 88, sales: 999, stock: 0, of: '🧨', look: { bg: 'peach' },
    story: ['新年里的一份小心意。'],
  }),
]

export const worths: Record<number, Worth[]> = {
  9101: [{ type: 'goods', value: 205000 }],
  9102: [{ type: 'goods', value: 201000 }, { type: 'goods', value: 206000 }, { type: 'integral', value: 100 }],
  9103: [{ type: 'balance', value: 50_00 }, { type: 'coupon', value: 6 }],
  9104: [{ type: 'coupon', value: 6 }],
}
