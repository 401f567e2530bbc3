import type { BusinessHours } from './business-hours'
import type { CashAccount } from './cash'
import type { Money } from './goods'
import type { FormAnswer, Flag } from './order'

/** Whose earnings are paid out. */
export type PayoutKind = 'share' | 'bonus' | 'region' | 'stock' | 'mch' | 'community'

/** Who has applied for something; nobody, when the account is gone. */
type Applicant = { avatar?: string; nickname: string }

/** A withdrawal that waits for the owner. */
export interface CashApplication {
  id: number
  user?: Applicant
  /** The amount with its fee. Applications without this record have only `money`. */
  cash?: { price: Money; service_charge: Money; actual_price: Money }
  money?: Money
  /** 0 waits for a decision, 1 for its money. */
  status: number
  /** How it is paid, in words. */
  pay_type: string
  /** `qrcode` is only there where the application was made with a code. */
  extra?: CashAccount
}

/** Who applies: for a shop, for a region, to be a captain. Each kind has a page of its own. */
export type ReviewKind = 'mch' | 'region' | 'community'

/** An application that waits for the owner. Those of other kinds are decided on in the mall's web back office. */
export interface ReviewMessage {
  /** Tells the applications of all kinds apart. */
  key: string
  type: ReviewKind | 'share' | 'bonus' | 'stock' | (string & {})
  id: number
  user?: Applicant
  /** What is applied for, such as the shop's name. */
  name: string
  created_at: string
}

export interface ShopReview {
  user?: Applicant
  realname: string
  mobile: string
  wechat: string
  /** The shop's name. */
  scope: string
  /** Province, city and district in one text. */
  districts: string
  address: string
  cat_name: string
  service_mobile: string
  form_data: FormAnswer[]
  /** What the mall usually takes of each payment, in per mille. Without it, the owner fills it in. */
  transfer_rate?: number
}

export interface RegionReview {
  user?: Applicant
  name: string
  mobile: string
  /** 1 for an agent who asks for a larger area. */
  is_up: number
  level_name: string
  districts: string
  created_at: string
}

export interface CommunityReview {
  user?: Applicant
  name: string
  mobile: string
  districts: string
  /** Where neighbours would pick up their goods. */
  address: string
  created_at: string
}

/** What the owner settles for the whole mall. Without `is_open` it has no hours here: none are shown, and none are sent. */
export interface MallSettings extends BusinessHours {
  name: string
  /** The number of the customer service. */
  contact_tel: string
}

/** What a merchant settles for a shop. */
export interface ShopSettings extends BusinessHours {
  realname: string
  mobile: string
  wechat: string
  /** The name with which the merchant signs in. */
  username: string
  name: string
  province_id: number
  city_id: number
  district_id: number
  /** Without its region. */
  address: string
  mch_common_cat_id: number
  service_mobile: string
  /** The logo, and the picture behind the shop's head. */
  cover_url: string
  pic_url: string
}

/** One of the mall's users. */
export interface UserRow {
  id: number
  avatar: string
  nickname: string
  /** The member level, and its number, which is marked where another one is chosen; 0 for none. */
  member_name: string
  member_level?: number
  /** What the owner calls this user, and has noted. */
  remark_name: string
  remark: string
  /** What the user has spent on orders. */
  order_sum: Money
  order_count: number
  integral: number
  balance: Money
}

export interface DistributorRow {
  id: number
  avatar: string
  nickname: string
  total_money: Money
  money: Money
}

/** Somebody who verifies orders and cards, with what was verified so far. */
export interface ClerkRow {
  id: number
  user: { nickname: string; userInfo: { avatar: string } }
  store?: { id?: number; name: string }[]
  order_count: number
  total_price: Money
  card_count: number
}

export interface LevelOption {
  id: number
  name: string
  level: number
}

/** A buyer's review as the owner's list shows it; there the score and the flags are numbers. */
export interface CommentRow {
  id: number
  cover_pic: string
  name: string
  nickname: string
  /** 3 good, 2 middling, 1 bad. */
  score: number
  is_top: Flag
  is_show: Flag
  /** Empty for no answer yet. */
  reply_content: string | undefined
}

/** A review on its own page, where the score and the flags are texts. */
export interface CommentDetail {
  cover_pic: string
  goods_name: string
  attr_list: { attr_group_name: string; attr_name: string }[]
  score: string
  is_show: Flag
  content: string
  pic_url: string[]
  reply_content: string | undefined
}
