import type { WonGoods } from './checkout'
import type { Goods, GoodsListItem, Money, SkuValue } from './goods'
import type { LinkRecord } from './link'
import type { Flag } from './order'

/** Whether a lottery has begun, or is still to come. One that is over has begun, too. */
export const LotteryPhase = { begun: 1, coming: 2 } as const

/** How far a shopper has got in a lottery; the first two are the same to the pages. */
export const LotteryPart = { entered: 0, waiting: 1, lost: 2, won: 3 } as const

export interface LotterySetting {
  /** 1: customer service is offered. */
  cs_status?: number
  cs_prompt_pic?: string
  cs_wechat_qrcode?: string
  cs_wechat?: string
  /** The code of a group of shoppers. */
  cs_wechat_flock_qrcode?: string
}

type Specification = Pick<SkuValue, 'attr_group_name' | 'attr_name'>[]

/** A lottery as the hall lists it. */
export interface LotteryItem extends GoodsListItem {
  /** Units that can be won. */
  stock: number
  lottery_log_count: number
}

export interface LotteryHall {
  banner_list: (LinkRecord & { pic_url: string })[]
  setting: LotterySetting
}

export interface LotteryPage {
  lottery_id: number
  goods: Pick<Goods, 'id' | 'name' | 'subtitle' | 'pic_url' | 'video_url' | 'share' | 'detail'> & {
    /** How many take part. */
    num: number
    original_price: Money
    attr_list?: Specification
  }
  lottery: {
    stock: number
    /** 1: drawn. */
    type: number
    /** 0: closed. */
    status: number
    deplete_integral_num: number
    start_at?: string
    end_at?: string
  }
  /** `LotteryPhase` */
  new_status: number
  /** What is left until it starts or ends, in place of the two moments. */
  times?: { day: number; hour: number; minute: number; second: number }
  /** The shopper's part; its `status` is a `LotteryPart`. */
  user_log?: { status: number; /** 1: the prize was sent for. */ is_claimed?: Flag }
  rule_list: { key: string; value: string }[]
  /** Who takes part, and with how many codes. */
  lucky_list?: { user: { nickname: string; userInfo: { avatar: string } }; lucky_num: number }[]
  setting: LotterySetting
}

export interface LotteryRecord {
  lottery_id: number
  /** Nothing of goods that are gone. */
  goods: { goodsWarehouse?: { cover_pic: string; name: string } }
  attr_list?: Specification
  lottery: { stock: number }
  time: string
}

/** A shopper's codes in one lottery. */
export interface LuckyCodes {
  goods: { name: string; cover_pic: string }
  /** Each with what it was given for. */
  list: { code: string; remark: string }[]
  /** Friends who came by the shopper's link. */
  friends: { avatar: string; nickname: string }[]
}

/** What came out of a lottery. */
export interface LotteryResult {
  goods: { id: number; name: string; cover_pic: string }
  lottery: LotteryPage['lottery']
  user_log?: LotteryPage['user_log']
  winners: { avatar: string; nickname: string; code: string }[]
  /** The shopper's codes. */
  codes: string[]
  /** What the checkout needs of a prize that waits for the shopper. */
  prize?: { goods: WonGoods; reward_log_id: number }
}
