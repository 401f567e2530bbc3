import type { Goods, Money, SkuValue } from './goods'

/** So many items for one price. */
export interface PickActivity {
  id: number
  rule_price: Money
  rule_num: number
}

/** What the home page shows above the goods; without an activity `activity` is an empty record. */
export interface PickHome {
  activity: PickActivity | Record<string, never>
  /** The colours of the line that tells the rule. */
  form?: { bg?: { color: string }; text?: { color: string } }
  /** The banner. */
  background: string
  /** Pieces that the shopper has gathered. */
  storage: number
  rules?: string
}

export interface PickGoods extends Goods {
  pick_activity?: PickActivity
}

/** A variant that was gathered. */
export interface PoolRow {
  id: number
  /** The activity under which it was gathered. */
  pick_activity_id: number
  /** The item, where `goods` doesn't tell it. */
  goods_id?: number
  goods: { id?: number; name: string; cover_pic: string }
  attrs: { id: number; pic_url: string; price: Money; stock: number; attr: SkuValue[] }
  num: number
}
