import type { ShareSetting, ShareWords } from './agents'
import type { JumpLink, LinkRecord } from './link'
import type { PictureGroups } from './pictures'

/** The mall's colours. Buttons use the gradients where a screen asks for them. */
export interface Theme {
  key: string
  color: string
  background: string
  border: string
  background_o: string
  main_text: string
  secondary_text: string
  background_gradient?: string
  background_gradient_l?: string
  background_l?: string
  background_s?: string
  background_gradient_btn?: string
  background_s_gradient_btn?: string
  /** Of the button that takes an item for a redeemed code, and of the members' badge in a panel of goods. */
  background_gradient_o?: string
  background_p?: string
  [key: string]: string | undefined
}

/** One entry of the tab bar or of a navigation block. */
export interface NavItem extends JumpLink {
  url: string
  icon?: string
  active_icon?: string
  text: string
  color?: string
  active_color?: string
}

export interface NavBar {
  navs: NavItem[]
  top_background_color?: string
  top_text_color?: string
  bottom_background_color?: string
  shadow?: boolean | number
}

export interface CustomerService {
  qrcode_url: string
  /** The WeChat id. */
  name: string
}

/** The mall's switches. Numbers are 0 or 1 where nothing else is said; what is left out is off. */
export interface MallSetting {
  mall_logo_pic: string
  is_must_login?: number
  is_mobile_auth?: number
  is_purchase_frame?: number
  is_comment?: number
  /** 0 offers no reminder of a sale's start. */
  is_remind_sell_time?: number
  is_show_stock?: number
  is_use_stock?: number
  sell_out_pic?: string
  /** The same picture for covers of 3:2. */
  sell_out_other_pic?: string
  negotiable_text?: string
  /** Goods lists show the crossed-out list price. */
  isListUnderlinePrice?: number
  /** The search page ranks what sells best. */
  is_show_hot_goods?: number
  new_good_negotiable?: string[]
  buy_goods_auth_text?: string
  buy_goods_auth_link?: JumpLink
  /** How the shop is reached from a goods page: 2 a web page, 3 a call, 4 the customer-service link. */
  show_contact_type?: number | string
  contact_type?: string
  contact_tel?: string
  web_service_url?: string
  /** The service account in WeChat that shoppers can add. */
  current_customer_service?: CustomerService
  contact_customer?: { url: string; enterprise_id: string; id: string | number }
  [key: string]: unknown
}

/** A hot area over a picture; place and size in rpx of the picture's drawn size. */
export interface Hotspot {
  left?: number | string
  top?: number | string
  width?: number | string
  height?: number | string
  link?: JumpLink & { openType?: string; value?: string }
}

export interface AuthPage {
  pic_url: string
  /** Where it is tapped to sign in and to give up; without both, plain buttons take its place. */
  hotspot?: Hotspot
  hotspot_cancel?: Hotspot
  hotspot_link?: Hotspot
}

/** What every page asks for first. The front-end does without whatever is left out, or null. */
export interface MallConfig {
  mall: { name: string; setting: MallSetting }
  navbar: NavBar
  /** Titles that the mall gives to pages, by route. */
  bar_title?: { value: string; new_name: string }[]
  auth_page?: AuthPage
  plugin?: { diy?: { app_image?: Record<string, string | undefined> } }
  __wxapp_img?: PictureGroups
  share_setting?: ShareSetting
  share_setting_custom?: ShareWords
  /** Stands at the foot of the mall's main pages while its `status` is 1. */
  copyright?: { status?: number | string; description?: string; sub_description?: string; pic_url?: string; link?: LinkRecord }
  theme?: Theme
  user_center?: { style_bg_pic_url?: string }
  video?: { status?: number | string }
  /** `status` 1: the mall sells super member cards. */
  vip?: { status?: number | string }
}
