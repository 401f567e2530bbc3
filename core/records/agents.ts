import type { FormField } from './checkout'
import type { GoodsListItem, Money, RecommendStyle } from './goods'
import type { Flag, FormAnswer } from './order'

/** How far somebody is on the way to becoming a distributor. */
export const ShareStatus = { waiting: 0, active: 1, eligible: 2, tasks: 3, refused: 4, removed: 5, closed: 6 } as const

export type ShareTask = 'one_consume' | 'total_consume' | 'buy_goods'

/** What counts for the task of buying goods: any, certain ones (also by any other number), or those of some categories. */
export const TaskGoods = { any: 1, certain: 2, ofCategories: 3 } as const

/** The distribution programme's rules, from the mall's configuration. */
export interface ShareSetting {
  pic_url_home_head?: string
  pic_url_status?: string
  is_show_share_level?: Flag
  /** "2" and "4": whoever applies fills in a form first. 5: nobody needs to apply. */
  share_condition?: number
  new_become_condition?: ShareTask[]
  /** What a single payment, and all payments together, must come to. */
  auto_share_val?: Money
  total_consume?: Money
  /** `TaskGoods` */
  share_goods_status?: number
  form_status?: number
  form?: FormField[]
  agree?: string
}

/** The programme's words and menus, which the mall can choose. */
export interface ShareWords {
  words?: Record<string, { name?: string; default?: string }>
  menus?: Record<string, { name?: string; icon?: string }>
  apply?: {
    apply_head_pic?: string
    apply_end_pic?: string
    apply_btn_title?: string
    apply_btn_background?: string
    apply_btn_color?: string
    apply_btn_round?: number | string
    share_apply_pact?: { name?: string; default?: string }
  }
}

export interface ShareCentre {
  /** `ShareStatus` */
  status: number | string
  /** A distributor's figures. */
  index?: {
    money: Money
    cash_money: Money
    order_money_un: Money
    total_money: Money
    order_money: Money
    total_cash: Money
    team_count: number
    level_name?: string
  }
  share?: { name: string; mobile: string; apply_at?: string; deleted_at?: string; reason?: string }
  name?: string
  is_show_parent_name?: Flag | boolean
  /** The condition that has been met. */
  becomeCondition?: ShareTask | ''
  /** How a tasked visitor becomes a distributor: at once, or by applying. */
  condition?: string
  order_price?: Money
  total_order_price?: Money
  percent?: number
  totalPercent?: number
  template_message?: string[]
  /** The plugins that pay further dividends. */
  setting?: { is_bonus?: Flag; form?: { entry_bonus?: string } }
  stock?: { is_stock?: Flag; form?: { entry_bonus?: string } }
  region?: { is_region?: Flag; form?: { entry_bonus?: string } }
}

/** The goods whose purchase makes somebody a distributor, or the categories. */
export interface ShareGoods {
  goods_list?: GoodsListItem[]
  comment_style?: RecommendStyle
  cat_list?: { label: string; value: number }[]
}

export interface ShareApplication {
  name?: string
  phone?: string
  form?: FormAnswer[]
}

export interface ShareMoney {
  list: { total_money: Money; money: Money; cash_money: Money; un_pay: Money }
  /** The programme's notes. */
  config?: { content?: string }
}

export interface ShareOrder {
  id: number
  order_no: string
  status: string
  avatar: string
  nickname: string
  share_status: string
  is_sale: Flag
  /** Nothing as long as none has been worked out. */
  share_money?: Money
  /** The activity that sold it. By this, `page_url` may be left out of the lines. */
  sign?: string
  detail: {
    /** The item's, unless that is in `goods_id`. */
    id: number
    goods_id?: number
    page_url?: string
    cover_pic: string
    name: string
    attr_list?: { attr_group_id?: number; attr_group_name: string; attr_name: string }[]
    num: number
  }[]
}

export interface ShareLevel {
  name: string
  /** What is told of it besides its conditions. */
  rule?: string
  condition_list?: { key: string; now?: Money; value: Money }[]
}

export interface TeamMember {
  id: number
  nickname: string
  avatar: string
  /** When this person came. */
  created_at?: string
  is_share: Flag
  order_count?: number
  order_price?: Money
}
