import type { AttrGroup, GoodsType, Money, SkuValue } from './goods'
import type { Flag } from './order'

/** One of several that a back office chooses from. */
export interface PickOption {
  id: number
  name: string
}

/** An item in a back office's list. */
export interface OfficeGoodsRow {
  id: number
  name: string
  /** The cover stands in one of these two. */
  cover_pic?: string
  goodsWarehouse?: { cover_pic: string }
  price: Money
  goods_stock: number
  /** 1 on sale. Without it, that of the list which was asked for. */
  status?: Flag
  /** How a merchant's request to sell it stands: 0 none, 1 waits, 2 granted, 3 refused. */
  mch_goods?: { status: number }
}

/** A variant as it is edited. Stored numbers come as numbers, typed ones are text; "" is not set yet. */
export interface SkuEditRow {
  /** 0 until it is stored. */
  id: number
  /** One value of each group, in the groups' order. */
  attr_list: SkuValue[]
  price: Money
  stock: number | string
  no: string
  bar_code: string
  weight: number | string
}

/** The specifications of an item: its groups, and a row for each combination of their values. */
export interface Specifications {
  attr_groups: AttrGroup[]
  attr: SkuEditRow[]
}

/** A part of a description. An "img" without an address is still on its way. */
export interface DetailBlock {
  type: 'line' | 'text' | 'img'
  text?: string
  pic_url?: string
}

/** A card or a coupon that comes with an item, and how many of it. */
export interface RewardLine extends PickOption {
  num: number
}

export interface CategoryNode {
  label: string
  value: number
  children?: CategoryNode[]
}

/** "" is no limit. */
type Limit = number | string

/** An item as its editor holds it. */
export interface GoodsEditForm {
  type: GoodsType
  /** The stock of codes that is sold; 0 for none. */
  ecard_id: number
  /** The first is the main picture. */
  img: { pic_url: string }[]
  name: string
  cats: CategoryNode[]
  /** A merchant's own categories. */
  mch_cats: CategoryNode[]
  unit: string
  /** Whether the item has specifications of its own. If so, the fields up to `attr` belong to the variants. */
  set_attr: boolean
  attr_default_name: string
  goods_num: number | string
  goods_no: string
  bar_code: string
  goods_weight: number | string
  attr: Specifications | null
  cost_price: Money
  original_price: Money
  price: Money
  /** The chosen freight template and rule for free shipping; -1 for none. */
  postage_id: number
  delivery_id: number
  min_number: number | string
  /** Whether a buyer can only have so many. Each of the three limits below is off where its flag is set. */
  confine: boolean
  limit_buy_first: boolean
  confine_count: Limit
  limit_buy_second: boolean
  limit_buy_type: 'day' | 'week' | 'month'
  limit_buy_value: Limit
  limit_buy_third: boolean
  limit_buy_order: Limit
  /** Nothing when the description was made elsewhere, not of blocks; blocks that are saved take its place. */
  goods_detail: DetailBlock[] | null
  /** An amount, or with "%" a share of the price. */
  give_integral: string
  forehead_integral: string
  give_balance: string
  goods_card: RewardLine[]
  goods_coupon: RewardLine[]
  is_default_services: boolean
  /** The names of the chosen services. */
  services: string[]
}

/** What a goods editor starts from. */
export interface GoodsEditData {
  /** Nothing for a new item. Of a stored one, fields may be left out that are as in a new one. */
  form?: Partial<GoodsEditForm>
  /** 1 while the item is on sale. */
  status?: Flag
  /** 1: the mall sells codes; the item may be made to measure. */
  is_ecard?: Flag
  is_form_goods?: Flag
  /** 0: there are no categories to choose from, of the mall or of the shop. */
  has_cats?: Flag
  has_mch_cats?: Flag
  /** The merchant's shop, whose categories can be chosen; 0 for the mall's owner. */
  mch_id: number
  postage: PickOption[]
  delivery: PickOption[]
  service: { name: string }[]
  /** The stocks of codes, the cards and the coupons of the mall. Merchants choose from none. */
  ecard_postage?: PickOption[]
  card?: PickOption[]
  coupon?: PickOption[]
}

/** What of an item has changed. Rows name their variant and the fields that did. */
export type GoodsChanges = Partial<Omit<GoodsEditForm, 'attr'>> & {
  attr?: { attr_groups: AttrGroup[]; attr: (Pick<SkuEditRow, 'id' | 'attr_list'> & Partial<SkuEditRow>)[] } | null
}
