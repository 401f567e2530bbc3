import type { Money, PluginSign } from './goods'

// Lengths are in 1/750 of the poster's width.

/** What an activity lays over the goods pictures. */
export interface PosterOverlay {
  file_type: 'image' | 'text' | (string & {})
  image_url?: string
  text?: string
  left?: number
  top?: number
  width?: number
  height?: number
  font_size?: number
  color?: string
}

/** What a goods poster shows. */
export interface PosterInfo {
  /** Who shares it. */
  avatar: string
  nickname: string
  goods_name: string
  /** What to do with the code. */
  remark: string
  qr_code: string
  /** The goods pictures, in order. */
  multi_map: string[]
  extra_multiMap?: PosterOverlay[]
  /** The activity that sells the goods. */
  sign?: PluginSign
  is_negotiable?: number
  negotiable_text?: string
  min_price?: Money
  max_price?: Money
  /** The one price of goods without variants to choose from. */
  price?: Money
}

/** The price on a goods poster. */
export interface PosterPrice {
  text: string
  /** Smaller words before the price. */
  label?: string
  /** A picture before the price. */
  badge?: string
  /** Crosses the price out, as on goods that can be won. */
  isStruck?: boolean
  size?: number
}

/** How the shopper wants the poster. Numbers may be text, as the offered ones are. */
export interface PosterChoice {
  color?: string
  /** The layout, 1 to 4. */
  style?: number | string
  /** The number of goods pictures, 1 to 5. */
  typesetting?: number | string
  /** 1 one colour, 2 a gradient. */
  type?: number | string
}

/** What a goods poster can look like, and what stands on it. */
export interface PosterSetup {
  config: { color: string[]; image_style: string[]; poster_style: string[] }
  info: PosterInfo
}

/** The poster of a coupon or of a card voucher. Numbers may be text. */
export interface CouponPoster {
  poster_bg: string
  avatar: string
  nickname: string
  qrcode: string
  /** Of a coupon, `CouponType`. */
  type?: number | string
  discount?: Money
  sub_price?: Money
  min_price?: Money
  discount_limit?: Money
  /** The scope in words. */
  appoint_type?: string
  /** `CouponTerm` */
  expire_type?: number
  begin_time?: string
  end_time?: string
  expire_day?: number | string
  /** Of a card. */
  pic_url?: string
  name?: string
}

/** How a shop's own poster is laid out. Lengths are in rpx; flags are 1. */
export interface ShopPosterSetting {
  /** "image" lays the card picture, blurred, behind everything; others the plain colour. */
  bg_default: string
  bg_color: string
  card_pic: string
  is_card: number
  is_shop: number
  shop_info_top: number
  logo_show: number
  shop_name_show: number
  line_pic: string
  /** "left", "center" or "right"; others show no code. */
  code_pos: string
  code_title: string
  code_sub_title: string
  code_title_padding: number
  code_size: number
  customize_poster: string
  btn_theme: number
  btn_bg: string
  btn_title: string
}
