import type { GiftConfig, GiftWish } from '@/core/records/gift'
import { PayBy, SendBy } from '@/core/records/order'
import { timeText } from '@/core/base/time'
import { line } from '../../orders/data/orders'
import { writeOrder } from '../../orders/orders'
import { picture } from '../../pictures'
import type { Gift } from '../gifts'
import { greeting } from '../greeting'

export const giftConfig: Required<GiftConfig> = {
  theme: 'taste-red-gift',
  type: ['direct_open', 'time_open', 'num_open'],
  bless_word: '愿你每天都有小确幸',
  background: { bg_pic: '/demo-media/mall/gift/card.svg', color: '#8a4b1f', top: 120, left: 40 },
  big_gift_pic: picture({ of: '🎁', bg: 'rose' }),
  rules: `<h3>怎样送礼</h3>
<p>挑好商品放进礼包，选择玩法，写一句祝福，付款后把链接发给好友。好友填写收货地址，礼物就会寄给他。</p>
<h3>三种玩法</h3>
<p><b>直接开奖</b>：可以由一位好友领取全部，也可以每人一份，先到先得。</p>
<p><b>定时开奖</b>：到了设定的时间，从参与的好友中抽出得主，每人一份。</p>
<p><b>满人开奖</b>：参与的好友达到人数就开奖，每位得主一份。</p>
<h3>没有人领取怎么办</h3>
<p>三天内没有被领取、或领取后七天内没有填写地址的礼物会自动退回，货款退到您的余额。</p>
<p>好友也可以把还没有填写地址的礼物转赠给别人。不满 59 元的礼物，运费由收礼人支付。</p>`,
  template_message_captain_gift_form_user: [],
  template_message_captain_gift_convert: [],
}

const HOUR = 3600_000

type ShortGift = Pick<Gift, 'id' | 'turn_no'> & { user_id: number; ago: number; of: Parameters<typeof line>[1][]; takers: number[]; wish: Partial<GiftWish> }

/** What people have sent each other before anybody looks: the shopper is among the senders, the receivers and those who wait for a draw. */
const shortGifts: ShortGift[] = [
  { id: 4, turn_no: 'demo-gift', user_id: 2, ago: 1, of: [[302]], takers: [], wish: { bless_word: '生日快乐，记得好好吃饭' } },
  { id: 3, turn_no: 'demo-draw', user_id: 3, ago: 5, of: [[701]], takers: [11, 1], wish: { type: 'num_open', open_num: 5, bless_word: '人齐就开奖' } },
  { id: 2, turn_no: 'demo-taken', user_id: 2, ago: 20, of: [[304], [806]], takers: [1], wish: { bless_word: '给爱写信的你', bless_music: greeting } },
  { id: 1, turn_no: 'demo-sent', user_id: 1, ago: 30, of: [[205, 3]], takers: [2, 12], wish: { open_type: 1, bless_word: '一起喝茶呀' } },
]

export const earlierGifts = () =>
  shortGifts.map(({ id, turn_no, user_id, ago, of, takers, wish }) => {
    const created_at = timeText(Date.now() - ago * HOUR)
    const detail = of.map((bought, at) => line(id * 10 + at, bought))
    const total = detail.reduce((sum, one) => sum + Number(one.total_original_price), 0).toFixed(2)
    const order = writeOrder(id, {
      user_id,
      created_at,
      detail,
      taken: detail.map(({ goods_info }, at) => ({ goods_id: of[at]![0], row_id: of[at]![0] * 1000 + (of[at]![2] ?? 0), num: goods_info.num })),
      goods_num: detail.reduce((sum, { num }) => sum + num, 0),
      total_goods_original_price: total,
      total_goods_price: total,
      total_pay_price: total,
      sign: 'gift',
      is_pay: 1,
      pay_type: PayBy.balance,
      send_type: SendBy.automatic,
      is_send: 1,
      is_confirm: 1,
      is_sale: 1,
      gift: { type: 'direct_open', open_type: 0, open_time: '', open_num: 0, bless_word: '', bless_music: '', ...wish },
    })
    return { id, turn_no, order, takers, paid_at: Date.now() - ago * HOUR }
  })
