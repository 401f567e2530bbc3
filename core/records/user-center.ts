import type { DiyBlock } from './diy'

/** A counted link: an order state with how many orders are in it. */
export interface OrderEntry {
  name?: string
  icon_url?: string
  link_url: string
  open_type?: string
  num?: number | string
}

export interface MenuEntry {
  name: string
  icon_url: string
  link_url: string
  open_type: string
  params?: { key: string; value: string | number }[] | string
  id?: string | number
}

/** The shortcut to the delivery addresses. */
export interface AddressShortcut {
  status: number | string
  /** 1 a button with text, 2 an icon beside the nickname. */
  mode?: number | string
  /** 1 shows the picture before the text. */
  style?: number | string
  pic_url?: string
  text_color?: string
  bg_color?: string
  top_margin?: number | string
  border?: number | string
  border_color?: string
}

/** The head of a configured user centre. Sizes are in rpx. */
export interface UserBlock {
  /** 1 colour, 2 picture, else nothing. */
  bg_style: number | string
  /** Shape of the colour: 1 plain, 2 with corners that curve outwards, 3 an arch. */
  mode?: number | string
  bg_color?: string
  bg_height?: number | string
  img_height?: number | string
  top_pic_url?: string
  /** 1 avatar beside the texts, 2 above them, 3 on a card. */
  top_style: number | string
  top_size: number | string
  top_margin: number | string
  card_color?: string
  nickname_color?: string
  nickname_size?: number | string
  /** 1 outlined, 2 text only, 3 filled. */
  login_style?: number | string
  login_color?: string
  code?: number | string
  code_pic?: string
  member_pic_url?: string
  general_user_text?: string
  address?: AddressShortcut
}

export interface OrderBlock {
  /** 1 the bar is a card, 2 only its entries are, 3 no card. */
  mode: number | string
  margin?: number | string
  card_margin?: number | string
  card_color?: string
  bg?: number | string
  bg_style?: number | string
  bg_color?: string
  bg_pic?: string
  title_color?: string
  title_size?: number | string
  icon_color?: string
  icon_size?: number | string
  pay_icon?: string
  send_icon?: string
  confirm_icon?: string
  sale_icon?: string
  refund_icon?: string
  order_bar?: OrderEntry[]
}

export interface FootBlock {
  card?: number | string
  card_color?: string
  /** 1 counts above their labels, 2 beside them. */
  style?: number | string
  /** 1 shows pictures. */
  mode?: number | string
  favorite_icon?: string
  foot_icon?: string
  line_color?: string
  margin?: number | string
  num_color?: string
  text_color?: string
}

type Figure = 'integral' | 'balance' | 'coupon' | 'card'

export type AccountBlock = Partial<Record<Figure, number | string> & Record<`${Figure}_color` | `${Figure}_icon`, string>> & {
  /** 1 tiles, 2 a line on a card, else a plain line. */
  mode: number | string
  recharge_setting?: { status: number | string }
  show_icon?: number | string
  card_bg?: string
  integer_page_url?: string
  margin?: number | string
}

export interface MenuBlock {
  show_title?: boolean | number | string
  title?: string
  /** 1 a list, 2 a grid. */
  title_style: number | string
  card?: number | string
  /** 1 the title lies on the card, 0 above it. */
  titleInCard?: number | string
  card_margin?: number | string
  card_bg?: string
  text_color?: string
  menus: MenuEntry[]
}

/** The fixed layout: which of its sections show, and how. */
export interface FixedUserCenter {
  /** "1" a row, "2" centred, "3" a card. */
  top_style?: string
  top_pic_url?: string
  member_pic_url?: string
  address?: AddressShortcut
  user_name_color?: string
  is_foot_bar_status?: number
  foot_bar?: { name: string; icon_url: string }[]
  account_bar?: { status: number | string } & Partial<
    Record<Figure, { status?: number | string; icon: string; text: string; navigate_enabled?: boolean | number }>
  >
  is_order_bar_status?: number
  order_bar?: OrderEntry[]
  is_menu_status?: number
  menu_title?: string
  /** 1 a list, 2 a grid. */
  menu_style?: number | string
  menus?: MenuEntry[]
}

/** A list of blocks, or the settings of the fixed layout. */
export type UserCenterConfig = DiyBlock[] | FixedUserCenter
