import type { LotterySetting } from '@/core/records/lottery'
import { qrPicture } from '../../qr'

const HOUR = 60

/** Lotteries; times are in minutes from when the mall was started. `crowd` are strangers who take part. */
export const lotteries: { id: number; goods: number; stock: number; cost: number; from: number; until: number; crowd: number }[] = [
  { id: 1, goods: 701, stock: 2, cost: 30, from: -20 * HOUR, until: 30 * HOUR, crowd: 186 },
  { id: 2, goods: 302, stock: 3, cost: 0, from: -HOUR, until: 8, crowd: 3 },
  { id: 3, goods: 705, stock: 5, cost: 50, from: -40 * HOUR, until: 5 * HOUR, crowd: 74 },
  { id: 4, goods: 602, stock: 2, cost: 0, from: 3 * HOUR, until: 50 * HOUR, crowd: 0 },
  { id: 5, goods: 802, stock: 2, cost: 0, from: -90 * HOUR, until: -20 * HOUR, crowd: 42 },
  { id: 6, goods: 504, stock: 1, cost: 20, from: -140 * HOUR, until: -60 * HOUR, crowd: 95 },
]

/** What the first shopper has had in earlier ones; the first of the codes has won where `hasWon`. */
export const earlierCodes = [
  { lottery: 3, hasWon: false, friends: 2 },
  { lottery: 5, hasWon: true, friends: 1 },
  { lottery: 6, hasWon: false, friends: 0 },
]

export const lotterySetting: LotterySetting = {
  cs_status: 1,
  cs_prompt_pic: '/demo-media/mall/lottery/prompt.svg',
  cs_wechat_qrcode: qrPicture('shiguang-kefu'),
  cs_wechat: 'shiguang-kefu',
  cs_wechat_flock_qrcode: qrPicture('shiguang-group'),
}

export const lotteryRule = `<h4>怎么参加</h4><p>在开奖前点“立即抽奖”，就能得到一个幸运码。有的抽奖要消耗积分，参加前会告诉您。</p>
<h4>怎样提高中奖率</h4><p>把抽奖分享给好友，每位好友从您的链接参加，您就多得一个幸运码。每位好友只计一次，自己不计。</p>
<h4>怎么开奖</h4><p>到开奖时间，系统从所有幸运码中随机抽出中奖码。每人最多中一份。</p>
<h4>怎么领奖</h4><p>中奖后在“抽奖记录”里打开详情，填写收货地址即可，不收运费。</p>`
