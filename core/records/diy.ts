import type { Coupon } from './coupon'
import type { GoodsListItem } from './goods'
import type { JumpLink, LinkRecord } from './link'

/**
 * One block of a decoration page. `id` names its kind, which decides what `data` holds: see `components/diy/blocks.ts` and
 * `pages/index/parts/home-blocks.ts`.
 */
export interface DiyBlock<Data = any> {
  id: string
  data: Data
}

/** A link as settings store it. */
export interface SettingsLink {
  new_link_url?: string
  open_type?: string
  params?: JumpLink['params']
  [key: string]: unknown
}

/** One tab of a decoration page. */
export interface DiyTab {
  name?: string
  template: { name?: string; data: DiyBlock[] }
}

export interface DiyHome {
  id: number
  title: string
  /** The page only leads on to another one. */
  link?: SettingsLink | ''
  navs: DiyTab[]
}

/** One module of the fixed mall layout; `key` decides which fields it has: see `pages/index/parts/modules.ts`. */
export interface MallModule {
  key: string
  [field: string]: any
}

/** What the module of an activity shows; its `key` is the activity's sign. */
export interface ActivityStrip {
  /** "2" lays the goods two in a row, anything else side by side. */
  style?: string | number
  list?: GoodsListItem[]
  /** A word on the time, such as "12:00场". */
  str?: string
  /** Of a seckill: the day of the next round. */
  open_date?: string
  start_time?: string
  end_time?: string
  /** Of a flash sale: the one under way and the next one. */
  activity?: { start_at?: string; end_at?: string }
  next_activity?: { start_at?: string; end_at?: string }
}

/** A category with some of its goods, in the "cat" module. */
export interface HomeCategory {
  relation_id: number
  name: string
  cat_pic_url?: string
  /** How the goods are laid out, where that differs from the module. */
  list_style?: number
  goods: GoodsListItem[]
}

/** What the home page shows. `time` is the back end's local time when the record was made. */
export type HomeRecord =
  | { type: 'diy'; time: string; home_pages: DiyHome }
  | { type: 'mall'; time: string; home_pages?: MallModule[] }

/** Space around a block and its rounding, in rpx. Older records hold text. */
export interface BlockBox {
  c_padding_top?: number | string
  c_padding_lr?: number | string
  c_padding_bottom?: number | string
  c_border_top?: number | string
  c_border_bottom?: number | string
  bg_padding?: string
}

/** Colour and picture behind a block or a page. */
export interface BlockGround {
  backgroundColor?: string
  backgroundPicUrl?: string
  /** Per cent of the box. */
  backgroundWidth?: number | string
  backgroundHeight?: number | string
  /** 1 to 9, row by row from the upper left. */
  position?: number | string
  /** 1 once, 2 along the width, 3 along the height, 4 both ways. */
  mode?: number | string
  /** Both of them in the words of a style sheet, such as "left top" and "repeat-x". */
  positionText?: string
  repeatText?: string
}

/** Settings of the bar that a decoration home draws at its top. */
export interface NavBarBlock {
  backgroundColor?: string
  leftIcon?: string
  link?: LinkRecord
  style?: number | string
  hasMallSetting?: number | string
  color?: string
  position?: string
  placeholder?: string
  placeholderColor?: string
}

export interface NavEntry extends JumpLink {
  name?: string
  icon_url?: string
  link_url?: string
}

export interface IconRowsBlock extends Pick<BlockGround, 'backgroundColor' | 'backgroundPicUrl'> {
  navs: NavEntry[]
  navType: 'fixed' | 'alone' | 'multi'
  modeType: 'img' | 'image' | 'text'
  columns?: number | string
  lineNum?: number | string
  aloneNum?: number | string
  imgHeight?: number | string
  bgType?: 'color' | 'pic'
  color?: string
  swiperType?: 'rectangle' | 'circle'
  swiperColor?: string
  swiperNoColor?: string
}

export interface NoticeBlock {
  name: string
  content: string
  icon?: string
  headerUrl?: string
  background?: string
  textColor?: string
  btnText?: string
  btnColor?: string
  btnTextColor?: string
  btnWidth?: number | string
  btnHeight?: number | string
  btnRadius?: number | string
}

export interface Banner extends JumpLink {
  picUrl?: string
  pic_url?: string
  page_url?: string
  title?: string
}

export interface BannerBlock extends BlockBox {
  banners: Banner[]
  /** 1 or nothing slides, 2 fades. */
  effect?: number | string
  /** 2 shows cards with their neighbours. */
  style?: number | string
  height: number | string
  /** 0 moves by itself. */
  autoplay?: number | string
  fill?: number | string
  interval?: number | string
  duration?: number | string
  mode?: string
}

export interface GoodsCategory {
  menuName: string
  goodsList: GoodsListItem[]
}

/** How the cards of a goods block look. */
export interface GoodsLook {
  /** -1 rows, 0 a sideways row, 1 to 3 columns. */
  listStyle?: number | string
  goodsStyle?: number
  goodsCoverProportion?: string
  fill?: number
  textStyle?: number
  showGoodsName?: boolean
  showGoodsPrice?: boolean
  showGoodsTag?: boolean
  goodsTagPicUrl?: string
  isUnderLinePrice?: boolean
  showBuyBtn?: boolean
  buyBtn?: 'text' | 'cart' | 'add' | ''
  buyBtnStyle?: number
  buyBtnText?: string
  buyBtnTextColor?: string
  buyBtnPic?: string
  buttonColor?: string
  showProgressBar?: boolean
  goodsEndColor?: string
  goodsBorderColor?: string
  bg?: string
}

/** How a strip of tabs looks. */
interface TabLook {
  /** 1 underlined, 2 pills. */
  catStyle?: number
  catBgColor?: string
  catSelectedColor?: string
  catUnselectedColor?: string
  tagColor?: string
}

export interface GoodsBlock extends GoodsLook, BlockBox, BlockGround, TabLook {
  list: GoodsListItem[]
  showCat?: boolean
  catList?: GoodsCategory[]
  /** "top" puts the categories above the goods, anything else beside them. */
  catPosition?: string
}

/** Tabs, each with blocks of its own. */
export interface StickyTabsBlock extends TabLook {
  list: { name: string; data: DiyBlock[] }[]
}

export interface TimerBlock {
  link?: JumpLink & { openType?: string }
  picUrl?: string
  bgPicUrl?: string
  type: number
  title?: string
  /** What the title says before the start; without it the countdown leads to the end. */
  start_title?: string
  start_time?: string
  end_time: string
  c_padding_top?: number
  c_padding_left?: number
  title_color?: string
  text_color?: string
  place_text_color?: string
  /** Fill of the digit boxes. */
  place_bg_color?: string
}

export interface CouponBlock {
  coupons: Coupon[]
  /** Picture behind the whole strip. */
  backgroundPicUrl?: string
  backgroundColor?: string
  color?: string
}
