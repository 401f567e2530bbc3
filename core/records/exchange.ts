import type { CheckoutAttr } from './checkout'
import type { Goods } from './goods'
import type { Flag } from './order'

/** How the two centres of the gift-card plugin are set up. */
export interface ExchangeSetting {
  is_rules: Flag
  rules: string
  /** Each centre may link to the other, with a picture. */
  is_to_gift: Flag
  to_gift_pic: string
  is_to_exchange: Flag
  to_exchange_pic: string
}

/** Whether something that a redeemed code brings is still to be claimed. Any number but `open` means that nothing is. */
export const RedeemStatus = { open: 2, claimed: 3 } as const

/** A code that somebody has redeemed. */
export interface RedeemedCode {
  code: string
  /** `RedeemStatus` */
  status: number
  last_num: number
  r_raffled_at: string
}

/** How redeeming went, in two lines. */
export interface RedeemResult {
  code: string
  msg: string
  other: string
}

/** What a code is worth: goods wait to be claimed, everything else has come already. */
export interface ExchangeReward {
  id: number
  type: 'goods' | 'integral' | 'balance' | 'coupon'
  name: string
  pic_url: string
  /** Such as "×1" or "100积分". */
  worth: string
  is_claimed: Flag
  /** Goods: what the goods page needs to hand them over. */
  goods?: { id: number; attr: CheckoutAttr[]; attr_id: number; num: number; token: string }
}

export type GiftCardStatus = 'unused' | 'used' | 'expired'

/** A gift card in somebody's hands. */
export interface OwnedGiftCard {
  id: number
  cover_pic: string
  name: string
  created_at: string
  status: GiftCardStatus
}

export interface GiftCard {
  goods: Pick<Goods, 'id' | 'name' | 'video_url' | 'detail'> & { pic_list: Goods['pic_url'] }
  code: string
  status: GiftCardStatus
  /** The token of the link that gives the card away; nothing when it can't be given. It is never the card's code. */
  token?: string
  /** To whom the visitor has given it; its code is theirs then. */
  receive_user_name?: string
}

/** A gift card that a friend gives away by a link. */
export interface GivenGiftCard {
  name: string
  cover_pic: string
  avatar: string
  nickname: string
  /** The viewer's own card, once it was taken, or for its sender; else 0. */
  card_id: number
  /** Why it can't be taken any more, or "". */
  lapsed: string
}
