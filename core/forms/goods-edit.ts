import { readId } from '@/core/base/id'
import { isAmount } from '@/core/base/money'
import type { CategoryNode, GoodsChanges, GoodsEditForm, SkuEditRow } from '@/core/records/office-goods'
import { emptyRow, faultIn, identified, isWhole } from './specifications'
import { changedFields, seenUnder, withTyped } from './typed'

/** An item that somebody begins to describe. */
export const newGoods = (): GoodsEditForm => ({
  type: 'goods', ecard_id: 0, img: [], name: '', cats: [], mch_cats: [], unit: '件',
  set_attr: false, attr_default_name: '', goods_num: '', goods_no: '', bar_code: '', goods_weight: '', attr: null,
  cost_price: '', original_price: '', price: '',
  postage_id: -1, delivery_id: -1, min_number: 1,
  confine: false, limit_buy_first: true, confine_count: '', limit_buy_second: true, limit_buy_type: 'day', limit_buy_value: '',
  limit_buy_third: true, limit_buy_order: '',
  goods_detail: [], give_integral: '', forehead_integral: '', give_balance: '', goods_card: [], goods_coupon: [],
  is_default_services: true, services: [],
})

/** Categories with numbers for ids. The request layer leaves `value` as it comes, for in other records it is text. */
export const readCategories = (nodes: CategoryNode[]): CategoryNode[] =>
  nodes.map((node) => ({ ...node, value: readId(node.value), ...(node.children && { children: readCategories(node.children) }) }))

/** An item as the mall has it. What a back end leaves empty is as in a new one, but a description that is missing was made elsewhere. */
export function storedGoods(stored: Partial<GoodsEditForm> | undefined, isNew = false): GoodsEditForm {
  const blank = newGoods()
  const goods: GoodsEditForm = { ...blank, goods_detail: isNew ? [] : null, ...stored }
  // Some back ends write 1 for yes, which no switch would show as on.
  const flags = (Object.keys(blank) as (keyof GoodsEditForm)[]).filter((name) => typeof blank[name] === 'boolean')
  const { attr, cats, mch_cats } = goods
  return {
    ...goods,
    ...Object.fromEntries(flags.map((name) => [name, Boolean(goods[name])])),
    // 0 is no least number, as is 1.
    min_number: goods.min_number || 1,
    cats: readCategories(cats),
    mch_cats: readCategories(mch_cats),
    // An item without specifications may come with an empty list of them.
    attr: attr?.attr ? { ...attr, attr: attr.attr.map((row) => identified({ ...emptyRow, ...row }, attr.attr_groups)) } : null,
  }
}

/**
 * What has to be sent of an edited item: stock that was left alone has gone down meanwhile, and must not come back.
 * `earlier` is every state that the mall may hold: the one that was loaded, and those sent without an answer.
 */
export function changesIn(now: GoodsEditForm, ...earlier: GoodsEditForm[]): GoodsChanges {
  const changed = changedFields(now, ...earlier)
  if (!changed.attr) return changed as GoodsChanges
  const rowOf = (row: SkuEditRow) => {
    const states = earlier.map(({ attr }) => attr?.attr.find(({ id }) => id === row.id))
    return { ...changedFields(row, ...states), id: row.id, attr_list: row.attr_list }
  }
  return { ...changed, attr: { attr_groups: changed.attr.attr_groups, attr: changed.attr.attr.map(rowOf) } }
}

const rowIn = ({ attr }: GoodsEditForm, id: number) => attr?.attr.find((row) => row.id === id)

/** The item as it is stored by now, with what somebody has typed since they loaded it. Of each variant, only the typed fields count. */
export function overNews(typed: GoodsEditForm, before: GoodsEditForm, now: GoodsEditForm): GoodsEditForm {
  const form = withTyped(typed, before, now)
  if (!form.attr || form.attr === now.attr) return form
  const attr = form.attr.attr.map((row) => {
    const [was, is] = [rowIn(before, row.id), rowIn(now, row.id)]
    return was && is ? withTyped(row, was, is) : row
  })
  return { ...form, attr: { ...form.attr, attr } }
}

/** What somebody has seen of the item under what they typed before the phone loaded the page anew; elsewhere it is as it is by now. */
export function goodsUnder(typed: GoodsEditForm, before: GoodsEditForm, now: GoodsEditForm): GoodsEditForm {
  const seen = seenUnder(typed, before, now)
  if (!typed.attr || !now.attr) return seen
  const attr = now.attr.attr.map((row) => {
    const [own, was] = [rowIn(typed, row.id), rowIn(before, row.id)]
    return own && was ? seenUnder(own, was, row) : row
  })
  return { ...seen, attr: { ...now.attr, attr } }
}

/** Whether each variant is given its own price. Those of other kinds have no page for that and move with the item's price. */
export const isPricedByRow = ({ type, set_attr }: GoodsEditForm) => type === 'goods' && set_attr

/** The most that all limits together leave one buyer. */
function mostForOne(form: GoodsEditForm): number {
  const life = form.limit_buy_first ? Infinity : Number(form.confine_count)
  const period = form.limit_buy_second ? Infinity : Number(form.limit_buy_value)
  const order = form.limit_buy_third ? Infinity : Number(form.limit_buy_order)
  return form.confine ? Math.min(life, period, order) : Infinity
}

const isCount = (value: number | string) => isWhole(value) && Number(value) > 0
const isShare = (value: string) => /^(\d{1,8}(\.\d{1,2})?%?)?$/.test(value.trim())

/** Checks in the order of the form: whether something is wrong, and what to say then. */
const checks: [isWrong: (form: GoodsEditForm) => boolean, message: string][] = [
  [({ type, ecard_id }) => type === 'ecard' && !ecard_id, '请选择卡密'],
  [({ img }) => !img.length, '请上传商品图片'],
  [({ name }) => !name.trim(), '请输入商品名称'],
  [({ cats }) => !cats.length, '请选择商品分类'],
  [({ unit }) => !unit.trim(), '请输入商品单位'],
  [({ set_attr, attr }) => set_attr && !attr, '请设置商品规格'],
  [({ cost_price }) => cost_price !== '' && !isAmount(String(cost_price)), '成本价应为最多两位小数的金额'],
  [({ original_price }) => original_price !== '' && !isAmount(String(original_price)), '原价应为最多两位小数的金额'],
  [(form) => !isPricedByRow(form) && form.price === '', '请输入售价'],
  [(form) => !isPricedByRow(form) && !isAmount(String(form.price)), '售价应为最多两位小数的金额'],
  [({ set_attr, goods_num }) => !set_attr && goods_num === '', '请输入库存'],
  [({ set_attr, goods_num }) => !set_attr && !isWhole(goods_num), '库存应为整数'],
  [({ set_attr, goods_weight }) => !set_attr && goods_weight !== '' && !(Number(goods_weight) >= 0), '重量应为数字'],
  [({ min_number }) => !isCount(min_number), '起售数量至少为1'],
  [({ confine, limit_buy_first, confine_count }) => confine && !limit_buy_first && !isCount(confine_count), '请输入终身限购数量'],
  [({ confine, limit_buy_second, limit_buy_type }) => confine && !limit_buy_second && !limit_buy_type, '请选择周期'],
  [({ confine, limit_buy_second, limit_buy_value }) => confine && !limit_buy_second && !isCount(limit_buy_value), '请输入周期限购数量'],
  [({ confine, limit_buy_third, limit_buy_order }) => confine && !limit_buy_third && !isCount(limit_buy_order), '请输入订单限购数量'],
  [(form) => Number(form.min_number) > mostForOne(form), '起售数量不能超过限购数量'],
  [({ give_integral }) => !isShare(give_integral), '积分赠送应为数量或百分比，如 10 或 10%'],
  [({ forehead_integral }) => !isShare(forehead_integral), '积分抵扣应为数量或百分比，如 10 或 10%'],
  [({ give_balance }) => !isShare(give_balance), '余额赠送应为数量或百分比，如 10 或 10%'],
  [({ give_balance }) => give_balance.includes('%') && parseFloat(give_balance) > 100, '余额赠送的比例不能超过100%'],
  [({ goods_card, goods_coupon }) => [...goods_card, ...goods_coupon].some(({ num }) => !isCount(num) || num > 999), '卡券和优惠券每种赠送1到999张'],
]

/** What keeps an item from being saved. */
export const faultInGoods = (form: GoodsEditForm) =>
  checks.find(([isWrong]) => isWrong(form))?.[1] ?? (form.set_attr && form.attr ? faultIn(form.attr) : undefined)
