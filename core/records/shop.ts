import type { FormField } from './checkout'
import type { Money } from './goods'
import type { Flag, FormAnswer } from './order'
import type { TopicDetail } from './topic'

/** Whether a shop is open for business; the mall itself is shop 0. */
export interface ShopStatus {
  mch_id: number
  name: string
  /** `Opening` */
  is_open: number
  /** When it opens again by itself, or "". */
  auto_open_text: string
}

/** A merchant shop as its own pages read it. */
export interface ShopInfo {
  mch_id: number
  name: string
  /** The logo. */
  cover_url: string
  description: string
  /** 1: this shopper follows the shop. */
  is_favorite: number
  /** A new shop may come without them. */
  goods_count?: number
  order_goods_count?: number
  comment_count?: number
  /** 1: service is a web page, else a phone call. */
  is_web_service: number
  web_service_url: string
  service_mobile: string
  pic_url: { pic_url: string }[]
  qr_code_url: string
}

/** A shop with where it is and how to reach it. */
export interface ShopContact extends ShopInfo {
  mobile: string
  address: string
  latitude: number | string
  longitude: number | string
  /** The name under which WeChat finds the shop. */
  wechat?: string
  /** What the shop stands for, in a word or two each. */
  tags?: string[]
  /** When it is open, in words. */
  time?: string
}

/** The head of a shop's home page as its merchant has set it up. Lengths are rpx, flags 1. */
export interface ShopHeadBlock {
  has_bg: number
  bg_pic: string
  bg_color: string
  bg_type: 'gradient' | 'pure'
  /** Where the two buttons stand, and their look. */
  gk_top: number | string
  gk_left: number | string
  gk_color: string
  gk_cen: number | string
  gk_margin: number | string
  love_pic: string
  nolove_pic: string
  /** 1 opens the shop's web page, 2 calls it, 0 no button. */
  service_type: number | string
  tel_pic: string
  /** 1 joined to the page, 2 without a box of its own, 3 a card. */
  box_placed_style: number | string
  /** The logo at the side of the words, or above them. */
  box_access_style: 'around' | 'down'
  box_radius: number | string
  basic_top: number | string
  basic_left: number | string
  basic_center: number | string
  logo_size: number | string
  title_size: number | string
  title_color: string
  place_size: number | string
  place_color: string
  has_goods_num: number
  has_shop_num: number
  has_assess_num: number
}

/** A merchant shop as lists of shops read it. */
export interface ShopCard {
  id: number
  name: string
  pic_url: string
  /** The larger picture that rows of shops show. */
  picUrl?: string
  /** Such as "1.2km"; missing without a place. */
  distance?: string
  favorite_num?: number
  goods_num?: number
  order_num?: number
  /** A few goods; one that tells neither its page nor its id leads to the shop. */
  goodsList: { id?: number; picUrl: string; price: Money; page_url?: string }[]
}

/** The button that shares a shop. Distances are rpx, flags 1. */
export interface ShareButtonBlock {
  share_btn_pic: string
  share_right: number | string
  /** The distance from the bar at the foot of the shop. */
  share_bottom: number | string
  /** Shoppers may drag it. */
  is_float: number
  /** It can be closed. */
  is_open: number
}

/** What a shop's impression page shows, and how. Lengths are rpx, flags 1. */
export interface ShopImpression {
  mch: Pick<ShopContact, 'name' | 'cover_url' | 'mobile' | 'address' | 'latitude' | 'longitude'> & Partial<ShopContact>
  bg_color: string
  has_bg: number
  bg_pic: string
  /** "top" makes the ground a band; so does `basic_style` 2. */
  bg_style: string
  basic_style: number
  shop_logo_size: number | string
  shop_logo_radius: number | string
  card_top: number | string
  card_left_right: number | string
  card_radius: number | string
  info_title_color: string
  info_title_font: number | string
  info_content_color: string
  info_content_font: number | string
  customer_top: number | string
  customer_left_right: number | string
  customer_height: number | string
  /** The ways to the customer service: 1 offers it, and the text says what its button reads. */
  is_customer_wechat?: number
  customer_wechat_place?: string
  is_customer_phone?: number
  customer_phone_place?: string
  is_web_service?: number
  web_server_place?: string
}

/** What a shop writes for those who follow it. */
export interface ShopPost extends Omit<TopicDetail, 'is_favorite'> {
  mch_id: number
}

/** What somebody tells the mall who wants to open a shop in it. The password only ever travels to the back end. */
export interface MerchantApplication {
  realname: string
  mobile: string
  wechat: string
  username: string
  name: string
  province_id: number | ''
  city_id: number | ''
  district_id: number | ''
  address: string
  service_mobile: string
  /** The id of what the shop sells, and its name. */
  mch_common_cat_id: number | ''
  mch_common_cat_str: string
}

/** How an application to open a shop stands. */
export const ShopApplication = { none: -1, waiting: 0, agreed: 1, refused: 2 } as const

export interface MerchantApplying {
  /** `ShopApplication`; nothing is none. */
  status?: number
  mch: (MerchantApplication & { form_data?: FormAnswer[]; review_remark: string }) | undefined
  category_list?: { id: number; name: string }[]
  /** The mall's own questions; new applicants answer them while `setting.status` is 1. */
  form_data: FormField[]
  /** Nothing while the mall has settled nothing. */
  setting?: { status: Flag; agreement?: string }
}
