import type { AttrGroup, FormConfig, Goods, GoodsMarketing, GoodsMarketingAward, GoodsParam, PluginSign, SkuRow } from '@/core/records/goods'
import { picture, type Picture } from '../../pictures'

/** An activity that sells an item under an id of its own, with its own price and stock. */
export interface Offer {
  sign: PluginSign
  /** The page that sells it. */
  page: string
  /** The mall's own item, from which the activity's one is made. */
  goods_id: number
  /** The round of the activity in which it can be bought. */
  period: () => { number: number; from: number; until: number }
  /** The item can lie in the cart before its round begins. */
  isCartOpen?: boolean
}

/** What only some goods have. */
type Special = 'goods_stock' | 'limit_buy' | 'form_config' | 'goods_activity' | 'extra_quick_share'

/** A goods item as the mall keeps it; what depends on the visitor or the clock is added when it is asked for. */
export interface Item extends Required<Omit<Goods, Special | keyof FormConfig>>, Pick<Goods, Special> {
  goods_marketing: GoodsMarketing
  goods_marketing_award: GoodsMarketingAward
  attr: SkuRow[]
  form_config?: FormConfig
  /** All categories in which it lies, those above its own included. */
  cats: number[]
  /** The sale starts so many seconds after the mall was started; 0 for goods on sale. */
  sale_in: number
  /** What members pay, in per cent; 0 for no member prices. */
  member_rate: number
  /** Stands in the list of new goods; higher is newer. */
  added: number
  offer?: Offer
  /** The fewest pieces in one order, all variants together. The cart takes fewer. */
  rise_num?: number
  /** How many a buyer can have, all told or in a time. */
  limits?: Limit[]
  /** Points and balance that come with each piece, and how much of it points can pay; with "%" a share of its price. */
  give_integral?: string
  give_balance?: string
  forehead_integral?: string
}

/** Whether an item is booked for days. Each day has as many places as there are pieces in stock. */
export const isBooked = ({ form_config }: Item) => form_config?.form_mode_type === 'calendar'

export interface Limit {
  number: number
  /** "order" looks at one order alone, "life" at all that the buyer has ever had. */
  span: 'order' | 'day' | 'week' | 'month' | 'life'
  text: string
}

type Look = Pick<Picture, 'hue' | 'vivid' | 'light' | 'bg'>

interface Recipe {
  id: number
  /** The merchant shop that sells it; without one it is the mall's own. */
  shop?: number
  cats: number[]
  name: string
  subtitle: string
  /** Yuan, of the cheapest variant. */
  price: number
  /** The list price. Many owners have none, and leave it at 0. */
  was?: number
  unit?: string
  sales: number
  /** What the photos show; `beside` joins it on one of them. */
  of: string
  beside?: string[]
  look?: Look
  /** Colours, each with its own photo. */
  colours?: Record<string, Look>
  /** Further choices; the number is added to the price. */
  choices?: Record<string, Record<string, number>>
  /** In stock, for each variant; the function gets the variant's values. */
  stock?: number | ((...values: string[]) => number)
  /** The description: paragraphs, between which the photos stand. */
  story: string[]
  params?: Record<string, string>
  member_rate?: number
  sale_in?: number
  more?: Partial<Item>
}

const yuan = (amount: number) => amount.toFixed(2)

export const goodsServices = [
  { name: '正品保障', remark: '每件商品都经过验收，假一赔十。' },
  { name: '七天无理由退换', remark: '签收后七天内，商品完好即可退换。' },
  { name: '极速退款', remark: '退货寄出后，退款最快当天到账。' },
]
export const freshServices = [
  { name: '坏果包赔', remark: '签收后 24 小时内拍照联系客服，按损坏比例赔付。' },
  { name: '产地直发', remark: '下单后由产地打包，减少中途停留。' },
]

/** Every variant: one value of each group, in the groups' order. */
function variants(groups: AttrGroup[]): SkuRow['attr_list'][] {
  return groups.reduce<SkuRow['attr_list'][]>(
    (rows, { attr_list, ...group }) =>
      rows.flatMap((row) => attr_list.map(({ attr_id, attr_name }) => [...row, { ...group, attr_id, attr_name }])),
    [[]],
  )
}

export const photo = (address: string) => `<p><img src="${address}" style="width:100%"></p>`

export function goods(recipe: Recipe): Item {
  const { id, of, beside, look = {}, colours, choices, stock = 86, member_rate = 0, price, more } = recipe
  const shots: Picture[] = [{ of }, { of, view: 'pair' }, { of, view: 'close' }]
  if (beside) shots.splice(1, 0, { of: [...beside, of] })
  const firstColour = Object.values(colours ?? {})[0]
  const photos = shots.map((shot) => picture({ ...look, ...firstColour, ...shot }))
  const inColour = Object.values(colours ?? {}).map((colour) => picture({ of, ...look, ...colour }))
  const cover = photos[0]!

  const extra = { ...(colours && { 颜色: Object.fromEntries(Object.keys(colours).map((name) => [name, 0])) }), ...choices }
  const offered = Object.entries(Object.keys(extra).length ? extra : { 规格: { 默认: 0 } })
  const attr_groups = offered.map(([attr_group_name, values], group): AttrGroup => ({
    attr_group_id: id * 10 + group,
    attr_group_name,
    attr_list: Object.keys(values).map((attr_name, value) => ({
      attr_id: id * 1000 + group * 100 + value,
      attr_name,
      pic_url: group ? '' : (inColour[value] ?? ''),
    })),
  }))
  const attr = variants(attr_groups).map((attr_list, index): SkuRow => {
    const names = attr_list.map((value) => value.attr_name!)
    const cost = names.reduce((sum, name, group) => sum + offered[group]![1][name]!, price)
    return {
      id: id * 1000 + index,
      goods_id: id,
      stock: typeof stock === 'number' ? stock : stock(...names),
      price: yuan(cost),
      price_member: yuan(member_rate ? (cost * member_rate) / 100 : cost),
      attr_list,
    }
  })

  const fresh = recipe.cats.some((cat) => cat < 20)
  const [opening, ...rest] = recipe.story
  const param_content: GoodsParam[] = Object.entries(recipe.params ?? {}).map(([label, value]) => ({ label, value }))
  const item: Item = {
    id,
    mch_id: recipe.shop ?? 0,
    type: 'goods',
    cats: recipe.cats,
    name: recipe.name,
    subtitle: recipe.subtitle,
    cover_pic: cover,
    pic_url: [...new Set([...photos, ...inColour])].slice(0, 6).map((pic_url) => ({ pic_url })),
    video_url: '',
    ...priceSpan(attr),
    original_price: yuan(recipe.was ?? 0),
    level_show: member_rate ? 1 : 0,
    member_rate,
    share: 0,
    is_negotiable: 0,
    goods_num: attr.reduce((sum, row) => sum + row.stock, 0),
    min_number: 1,
    unit: recipe.unit ?? '件',
    sell_time: 0,
    sale_in: recipe.sale_in ?? 0,
    added: id % 100,
    buy_goods_auth: true,
    template_message_list: [],
    attr_groups,
    attr,
    sales: recipe.sales,
    is_sales: 1,
    favorite: false,
    is_finish_sell: false,
    detail: [
      `<p style="font-size:16px;font-weight:bold;text-align:center">${recipe.name}</p>`,
      `<p>${opening}</p>`,
      photo(photos[0]!),
      ...rest.flatMap((text, index) => [`<p>${text}</p>`, photo(photos[(index + 1) % photos.length]!)]),
      '<p style="color:#999999">图片为实物风格示意，颜色因屏幕而略有差别，请以收到的商品为准。</p>',
    ].join(''),
    services: fresh ? [...freshServices, goodsServices[0]!] : goodsServices,
    guarantee_title: fresh ? '新鲜到家' : '安心购',
    guarantee_pic: '',
    param_name: '商品参数',
    param_content,
    goods_coupon_center: [],
    goods_marketing: { limit: '', shipping: '单笔满 59 元包邮，偏远地区除外', pickup: '' },
    goods_marketing_award: { coupon: [], card: [] },
    express: fresh ? '冷链快递，预计 48 小时内送达' : '快递，预计 3 天内送达',
    vip_card_appoint: { is_vip_card_user: 0 },
    plugin_extra: {},
    app_share_title: '',
    app_share_pic: '',
    is_video_number: 0,
  }
  return Object.assign(item, more)
}

/** The prices of an item follow from its variants. */
export function priceSpan(rows: SkuRow[]) {
  const ends = (prices: number[]) => [yuan(Math.min(...prices)), yuan(Math.max(...prices))] as const
  const [price_min, price_max] = ends(rows.map((row) => Number(row.price)))
  const [price_member_min, price_member_max] = ends(rows.map((row) => Number(row.price_member ?? row.price)))
  return { price: price_min, price_min, price_max, price_member_min, price_member_max }
}
