/*
 * Sample data for the red packet activities: their rewards, the contact and the settings. Small
 * helpers build the part in which rewards differ, and stage lays it over the values that the
 * stages share. Coupons, cards and goods are taken from the other data modules as this one loads,
 * so those must be ready by then.
 */
import { PacketLock, type FissionActivity, type FissionReward, type FissionSetting } from '@/core/records/fission'
import { cards } from '../../account/data/cards'
import { coupon } from '../../account/data/coupons'
import { items } from '../../goods/data/goods'
import { picture } from '../../pictures'
import { qrPicture } from '../../qr'

/**
 * Whatever is passed in more wins, which is how a stage turns from online to offline.
 */
const stage = (reward_id: number, people_number: number, more: Partial<FissionReward>): FissionReward => ({
  reward_id, people_number, type: 1, is_exchange: PacketLock.locked, exchange_type: 'online', ...more,
})

const couponReward = (id: number, sub_price: number, min_price: number): Partial<FissionReward> => ({
  status: 'coupon', coupon: { ...coupon(id, '红包墙专享券', { sub_price, min_price, expire_day: 15 }), total_count: 200 },
})

/**
 * Offers the first attr row of the item, with its options cut down to their ids. The id must
 * belong to an item with at least one row, or loading this module throws.
 */
function goodsReward(id: number): Partial<FissionReward> {
  const { name, cover_pic, attr } = items.find((item) => item.id === id)!
  const [row] = attr
  return { status: 'goods', goods: { id, name, cover_pic, stock: 20, attr: row!.attr_list.map(({ attr_id, attr_group_id }) => ({ attr_id, attr_group_id })), attr_id: row!.id } }
}

const rule_content = `<h4>怎么玩</h4><p>先拆开自己的红包，再把活动分享给好友。每位好友打开您的链接并拆开红包，就会点亮墙上的一格。</p>
<h4>关卡奖励</h4><p>好友人数达到关卡，点一下关卡就能领取奖励。每关领取一次。</p>
<h4>人数怎么算</h4><p>每位好友只计一次，自己打开自己的链接不计。</p>
<h4>奖励在哪里</h4><p>余额、积分、优惠券和卡券立即到账；实物奖品下单即可寄出，不收运费；现金红包和到店奖品请联系客服。</p>`

/**
 * Dates are offsets, so an activity keeps its place relative to the mall's start: [-3, 12] is
 * under way then, [-60, -30] already over.
 */
interface Activity extends FissionActivity {
  /** Days from the mall's start until it begins and ends. */
  days: [number, number]
  /**
   * The reward of one's own packet. It is due from the outset, while those of the stages start
   * locked.
   */
  first: FissionReward
  rewards: FissionReward[]
}

const words = { rule_title: '活动规则', rule_content, app_share_title: '' }

/**
 * Reward ids begin with the activity's id, 11 to 16 and 21 to 24, and must stay distinct. Stages
 * are listed by rising people_number. Equal min_number and max_number, as in 18.8, make a fixed
 * amount. The card is picked by its position, so reordering cards changes the reward.
 */
export const fissionActivities: Activity[] = [
  {
    id: 1, name: '新春红包墙', style: 1, number: 40, days: [-3, 12], ...words,
    app_share_pic: picture({ of: '🧧', bg: 'rose', w: 600, h: 480 }),
    first: { type: 0, status: 'balance', is_exchange: PacketLock.due, min_number: 0.5, max_number: 3 },
    rewards: [
      stage(11, 2, { status: 'integral', min_number: 20 }),
      stage(12, 5, couponReward(41, 8, 49)),
      stage(13, 9, { status: 'card', card: { name: cards[1]!.name, pic_url: cards[1]!.pic_url, total_count: 50 } }),
      stage(14, 14, goodsReward(802)),
      stage(15, 21, { status: 'balance', min_number: 5, max_number: 10 }),
      stage(16, 30, { status: 'cash', min_number: 18.8, max_number: 18.8, exchange_type: 'offline' }),
    ],
  },
  {
    id: 2, name: '老友拆红包', style: 2, number: 20, days: [-6, 9], ...words,
    app_share_pic: picture({ of: '🧧', bg: 'peach', w: 600, h: 480 }),
    first: { type: 0, status: 'coupon', is_exchange: PacketLock.due, coupon: coupon(42, '老友见面券', { sub_price: 5, min_price: 39, expire_day: 15 }) },
    rewards: [
      stage(21, 2, { status: 'integral', min_number: 15 }),
      stage(22, 4, { status: 'balance', min_number: 1, max_number: 2 }),
      stage(23, 8, { ...goodsReward(305), exchange_type: 'offline' }),
      stage(24, 15, couponReward(43, 30, 159)),
    ],
  },
  { id: 3, name: '上一季红包墙', style: 2, number: 10, days: [-60, -30], ...words, first: { type: 0, status: 'balance', is_exchange: PacketLock.due, min_number: 1, max_number: 1 }, rewards: [] },
]

/**
 * The code holds the same text as the name; change both together.
 */
export const fissionContact = { name: 'shiguang-kefu', qrcode: qrPicture('shiguang-kefu') }

export const fissionSetting: FissionSetting = {
  style: '1',
  style_pic: '/demo-media/mall/fission/packet.svg',
  contact_list: [fissionContact],
  custom: '工作时间 9:00 至 21:00',
  custom_color: '#8a5a2b',
  bg_pic: '',
  activity_bg_pic: '',
  default_activity_bg_pic: '/demo-media/mall/fission/head.svg',
  activity_bg_style: 'gradient',
  activity_bg_color: '#b92026',
  activity_bg_gradient_color: '#e0553a',
}
