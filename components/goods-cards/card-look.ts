import type { GoodsListItem } from '@/core/records/goods'
import type { Theme } from '@/core/records/mall'

/** Lists and the back end write flags as 0 and 1, too. */
export type Flag = boolean | number

/** How a list wants its goods cards to look and to answer taps. Lengths are in rpx. */
export interface CardProps {
  goods?: GoodsListItem
  /** The card's position in its list. */
  index?: number
  /** `ListStyle` */
  listStyle?: number
  /** The list's margin at both sides. */
  padding?: number
  /** The card's width in a sideways row. */
  scrollWidth?: number
  /** Colours of its own, in place of the mall's. */
  theme?: Partial<Theme>
  showTag?: Flag
  showGoodsName?: Flag
  showGoodsPrice?: Flag
  /** Shows the crossed-out list price. */
  isUnderLinePrice?: Flag
  /** `TextStyle` */
  textStyle?: number
  showBuyBtn?: Flag
  /** Odd styles are filled, even ones outlined; above 2 the button is round. */
  buyBtnStyle?: number
  buttonColor?: string
  buyBtnText?: string
  /** A picture button in place of the words. */
  buyBtnImage?: string
  btnSize?: number
  /** The button opens the specification picker. */
  buy?: Flag
  /** Taps are reported instead of opening the goods' page; `click_btn` does so for the button alone. */
  click?: Flag
  click_btn?: Flag
  /** Takes the place of the activity's own line. */
  extra?: string | number
  no_extra?: Flag
  /** Words before the price, which is then the lowest one. */
  price_extra?: string
  showProgressBar?: Flag
  show_time?: Flag
  show_sale?: Flag
  /** The card stands on the home page, where cards have no countdown. */
  isIndex?: Flag
  /** 1 crops the pictures to their box. */
  fill?: number | string
  goodsCoverProportion?: string
  /** `GoodsStyle`; only `framed` makes a difference here. */
  goodsStyle?: number
  c_border_top?: number
  c_border_bottom?: number
  goodsEndColor?: string
  goodsBorderColor?: string
  showGoodsTag?: Flag
  goodsTagPicUrl?: string
}

type Defaulted = 'listStyle' | 'scrollWidth' | 'textStyle' | 'isIndex'

/** A card's properties with their defaults, as its parts read them. */
export type CardLook = Omit<CardProps, Defaulted> & { listStyle: number; scrollWidth: number; textStyle: number; isIndex: Flag }
