import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { faultInGoods, isPricedByRow, newGoods } from '@/core/forms/goods-edit'
import { variantKey, variantRows } from '@/core/forms/specifications'
import { CouponFor } from '@/core/records/coupon'
import type { AttrGroup, SkuRow } from '@/core/records/goods'
import type { DetailBlock, GoodsChanges, GoodsEditForm, OfficeGoodsRow, SkuEditRow, Specifications } from '@/core/records/office-goods'
import type { Flag } from '@/core/records/order'
import { cards } from '../account/data/cards'
import { coupons } from '../account/data/coupons'
import { desk, safe } from '../desk'
import { keep, pageOf, refuse, serve, type Session } from '../frame'
import { chosenCats, findCat, nodesOf, treeOf, trees, treesFor, withAbove } from '../goods/categories'
import { freshServices, goods as makeGoods, goodsServices, priceSpan, type Item, type Limit } from '../goods/data/build'
import { retired, shelves } from '../goods/goods'
import { shops } from '../goods/shops'
import { checkPictures } from '../upload'
import { checkSeen } from '../seen'
import { serveOffice, shopOf } from '../staff/office'

/** What the back offices keep of an item besides what shoppers see. */
interface Book {
  isDeleted: boolean
  /** How a merchant's request to sell it stands: 0 none, 1 waits, 2 granted, 3 refused. */
  request: number
  /** What was last saved, but for what people have bought since. */
  form: Partial<GoodsEditForm>
  rows: Map<number, Pick<SkuEditRow, 'no' | 'bar_code' | 'weight'>>
}

const books = keep(() => ({
  items: new Map<number, Book>(),
  /** The items that came of a form, by its token. */
  made: new Map<string, number>(),
  /** Ids of new items, and of their groups, values and rows. */
  lastItem: 20_000,
  lastPart: 50_000_000,
  is_goods_audit: 1 as Flag,
}))

function bookOf(item: Item, session: Session): Book {
  const { items } = books(session)
  if (!items.has(item.id)) items.set(item.id, { isDeleted: false, request: 0, form: {}, rows: new Map() })
  return items.get(item.id)!
}

const goodsOf = (shop: number, session: Session) =>
  shelves(session).items.filter((item) => item.mch_id === shop && item.cats.length && !bookOf(item, session).isDeleted)

const findOwnGoods = (id: number | string, shop: number, session: Session) =>
  goodsOf(shop, session).find((item) => item.id === Number(id)) ?? refuse('商品不存在')

/** Whether goods lie in one of the mall's categories, or of a merchant's own. */
export const isFiledUnder = (cat: number, shop: number, session: Session) =>
  shelves(session).items.some((item) => (!shop || item.mch_id === shop) && item.cats.includes(cat) && !bookOf(item, session).isDeleted)

const postage = [{ id: 0, name: '按地区计费' }]
const delivery = [{ id: 1, name: '单笔满 59 元包邮，偏远地区除外' }]
const ecard_postage = [{ id: 1, name: '电影兑换码' }, { id: 2, name: '会员月卡兑换码' }]
const allServices = [...goodsServices, ...freshServices]
const flag = (holds: unknown): Flag => (holds ? 1 : 0)
const named = ({ id, name }: { id: number; name: string }) => ({ id, name })

function specificationsOf(item: Item, { rows }: Book): Specifications {
  const attr = item.attr.map(({ id, attr_list, price, stock }) => ({ no: '', bar_code: '', weight: '', ...rows.get(id), id, attr_list, price, stock }))
  return { attr_groups: item.attr_groups, attr }
}

/** An item as its editor reads it. */
function editForm(item: Item, session: Session): GoodsEditForm {
  const book = bookOf(item, session)
  const isDefault = item.services.length === goodsServices.length && item.services.every(({ name }, at) => name === goodsServices[at]!.name)
  const set_attr = book.form.set_attr ?? (item.attr.length > 1 || item.attr_groups.length > 1)
  const { coupon, card } = item.goods_marketing_award
  return structuredClone({
    ...newGoods(),
    delivery_id: item.goods_marketing.shipping ? delivery[0]!.id : -1,
    postage_id: item.type === 'goods' ? postage[0]!.id : -1,
    ecard_id: item.type === 'ecard' ? ecard_postage[0]!.id : 0,
    confine: Boolean(item.limit_buy?.status),
    limit_buy_first: !item.limit_buy?.status,
    confine_count: item.limit_buy?.rest_number ?? '',
    goods_detail: item.detail ? null : [],
    ...book.form,
    type: item.type,
    img: item.pic_url,
    name: item.name,
    cats: chosenCats(item.cats, treeOf(0, session)),
    mch_cats: item.mch_id ? chosenCats(item.cats, treeOf(item.mch_id, session)) : [],
    unit: item.unit,
    set_attr,
    attr: set_attr ? specificationsOf(item, book) : null,
    attr_default_name: set_attr ? '' : (item.attr[0]?.attr_list[0]?.attr_name ?? ''),
    goods_num: item.goods_num,
    original_price: item.original_price,
    price: item.price,
    min_number: item.min_number,
    goods_card: card?.map(({ id, name, num }) => ({ id, name, num })) ?? [],
    goods_coupon: coupon?.map(({ id, name, num }) => ({ id, name, num })) ?? [],
    give_integral: item.give_integral ?? '',
    give_balance: item.give_balance ?? '',
    forehead_integral: item.forehead_integral ?? (item.mch_id ? '' : '10%'),
    is_default_services: isDefault,
    services: isDefault ? [] : item.services.map(({ name }) => name),
  })
}

const blocksToHtml = (blocks: DetailBlock[]) =>
  blocks
    .map(({ type, text = '', pic_url = '' }) => {
      if (type === 'line') return '<hr>'
      return type === 'text' ? `<p>${safe(text).replaceAll('\n', '<br>')}</p>` : `<p><img src="${safe(pic_url)}" style="width:100%"></p>`
    })
    .join('')

const picturesIn = ({ img, attr, goods_detail }: GoodsEditForm) =>
  [...img, ...(attr?.attr_groups.flatMap(({ attr_list }) => attr_list) ?? []), ...(goods_detail ?? [])].map(({ pic_url }) => pic_url)

/** The points, balance, vouchers and codes are the mall's own: no merchant gives them away. */
const MALL_ONLY = ['ecard_id', 'give_integral', 'forehead_integral', 'give_balance', 'goods_card', 'goods_coupon'] as const

function readChanges(text: string, shop: number): GoodsChanges {
  const sent = JSON.parse(text) as GoodsChanges
  if (shop) for (const field of MALL_ONLY) delete sent[field]
  return sent
}

/** What was sent, with the fields that were left alone as they stand now, and each combination of values once. */
function merged(sent: GoodsChanges, now: GoodsEditForm): GoodsEditForm {
  const empty = { price: '', stock: '', no: '', bar_code: '', weight: '' }
  const stored = new Map(now.attr?.attr.map((row) => [row.id, row]))
  const rows = sent.attr?.attr.map((row) => ({ ...empty, ...stored.get(row.id), ...row })) ?? []
  const attr = sent.attr && { ...sent.attr, attr: variantRows(sent.attr.attr_groups, rows) }
  return { ...now, ...sent, attr: attr === undefined ? now.attr : attr }
}

/** Refuses what was typed over an older state: colleagues change prices, and whatever people buy is no longer in stock. */
function checkChanges(seen: string | undefined, sent: GoodsChanges, now: GoodsEditForm) {
  const { attr, ...fields } = JSON.parse(seen || '{}') as GoodsChanges
  checkSeen(JSON.stringify(fields), now, ({ price, goods_num }) => `商品刚刚有变动，售价￥${price}，库存${goods_num}`, sent)
  for (const { id, attr_list, ...row } of attr?.attr ?? []) {
    const [stored, wanted] = [now, sent].map((one) => one.attr?.attr.find((other) => other.id === id))
    const name = attr_list.map(({ attr_name }) => attr_name).join('，')
    if (stored) checkSeen(JSON.stringify(row), stored, ({ price, stock }) => `${name}刚刚有变动，售价￥${price}，库存${stock}`, wanted)
  }
}

/** Gives ids to what is new; rows keep theirs as long as they mean the same values. */
function storeVariants({ attr_groups, attr }: Specifications, item: Item, session: Session) {
  const book = bookOf(item, session)
  const ids = new Map<number, number>()
  const idOf = (id: number) => {
    if (id > 0) return id
    if (!ids.has(id)) ids.set(id, ++books(session).lastPart)
    return ids.get(id)!
  }
  const gone = retired(session)
  const past = [...gone.filter(({ goods_id }) => goods_id === item.id), ...item.attr]
  const known = new Map(past.map((row) => [variantKey(row), row]))
  item.attr_groups = attr_groups.map(({ attr_group_id, attr_group_name, attr_list }): AttrGroup => ({
    attr_group_id: idOf(attr_group_id),
    attr_group_name,
    attr_list: attr_list.map(({ attr_id, attr_name, pic_url = '' }) => ({ attr_id: idOf(attr_id), attr_name, pic_url })),
  }))
  item.attr = attr.map(({ attr_list, price, stock, no, bar_code, weight }): SkuRow => {
    const values = attr_list.map((value) => ({ ...value, attr_group_id: idOf(value.attr_group_id), attr_id: idOf(value.attr_id) }))
    const row = known.get(variantKey({ attr_list: values }))
      ?? { id: ++books(session).lastPart, goods_id: item.id, stock: 0, price: 0, attr_list: [] }
    book.rows.set(row.id, { no, bar_code, weight })
    const yuan = toYuan(Math.round(Number(price) * 100))
    const price_member = item.member_rate ? toYuan(Math.round(Number(price) * item.member_rate)) : yuan
    return Object.assign(row, { attr_list: values, price: yuan, price_member, stock: Number(stock) })
  })
  const left = past.filter((row) => !item.attr.includes(row)).map((row) => Object.assign(row, { stock: 0 }))
  gone.splice(0, gone.length, ...gone.filter(({ goods_id }) => goods_id !== item.id), ...left)
}

/** The one variant of an item without specifications. */
function single(form: GoodsEditForm, item: Item): Specifications {
  const known = item.attr.length === 1 && item.attr_groups.length === 1 ? item.attr_groups[0] : undefined
  const value = { attr_id: known?.attr_list[0]?.attr_id ?? -2, attr_name: form.attr_default_name || '默认' }
  const group = { attr_group_id: known?.attr_group_id ?? -1, attr_group_name: known?.attr_group_name ?? '规格' }
  const { price, goods_num: stock, goods_no: no, bar_code, goods_weight: weight } = form
  const attr_list = [{ ...group, ...value }]
  return { attr_groups: [{ ...group, attr_list: [value] }], attr: [{ id: 0, attr_list, price, stock, no, bar_code, weight }] }
}

function variantsOf(form: GoodsEditForm, item: Item): Specifications {
  if (!form.set_attr || !form.attr) return single(form, item)
  if (isPricedByRow(form)) return form.attr
  const risen = toCents(form.price) - toCents(item.price)
  return { ...form.attr, attr: form.attr.attr.map((row) => ({ ...row, price: toYuan(toCents(row.price) + risen) })) }
}

function limitsOf(form: GoodsEditForm): Limit[] {
  if (!form.confine) return []
  const period = { day: '每天', week: '每周', month: '每月' }[form.limit_buy_type]
  const limits: [isOff: boolean, number: number | string, span: Limit['span'], words: string][] = [
    [form.limit_buy_first, form.confine_count, 'life', '每人'],
    [form.limit_buy_second, form.limit_buy_value, form.limit_buy_type, `每人${period}`],
    [form.limit_buy_third, form.limit_buy_order, 'order', '每单'],
  ]
  return limits.flatMap(([isOff, number, span, words]) =>
    isOff ? [] : { number: Number(number), span, text: `该商品${words}限购${number}${form.unit}` },
  )
}

const amountWords = (value: string, before: string, what: string) => (value.endsWith('%') ? `成交价${value}的${what}` : `${value}${before}${what}`)
const isGiven = (value: string) => parseFloat(value) > 0

/** Writes a checked record into the shelves, where shoppers see it at once. */
function writeGoods(form: GoodsEditForm, sent: GoodsChanges, item: Item, session: Session) {
  const has = (...fields: (keyof GoodsEditForm)[]) => fields.some((field) => field in sent)
  const book = bookOf(item, session)
  book.form = { ...book.form, ...(sent as Partial<GoodsEditForm>) }
  const { type, name, unit, img } = form
  Object.assign(item, { type, name: name.trim(), unit, pic_url: img, cover_pic: img[0]!.pic_url, min_number: Number(form.min_number) })
  item.original_price = form.original_price === '' ? '' : toYuan(Math.round(Number(form.original_price) * 100))
  if (has('cats', 'mch_cats')) item.cats = withAbove([...form.cats, ...form.mch_cats].map(({ value }) => value), treesFor(item.mch_id, session))
  if (has('set_attr', 'attr', 'attr_default_name', 'price', 'goods_num', 'goods_no', 'bar_code', 'goods_weight')) {
    storeVariants(variantsOf(form, item), item, session)
    Object.assign(item, priceSpan(item.attr), { goods_num: item.attr.reduce((sum, row) => sum + row.stock, 0) })
  }
  if (form.goods_detail && has('goods_detail')) item.detail = blocksToHtml(form.goods_detail)
  if (has('confine', 'limit_buy_first', 'confine_count', 'limit_buy_second', 'limit_buy_type', 'limit_buy_value', 'limit_buy_third', 'limit_buy_order')) {
    item.limits = limitsOf(form)
    const tightest = item.limits.toSorted((a, b) => a.number - b.number)[0]
    item.limit_buy = tightest && { status: 1, rest_number: tightest.number, text: tightest.text, msg: tightest.text.replace('该商品', '') }
  }
  if (has('is_default_services', 'services')) {
    item.services = form.is_default_services ? goodsServices : allServices.filter((one) => form.services.includes(one.name))
  }
  if (has('delivery_id')) item.goods_marketing = { ...item.goods_marketing, shipping: delivery.find(({ id }) => id === form.delivery_id)?.name ?? '' }
  for (const field of ['give_integral', 'give_balance', 'forehead_integral'] as const) if (has(field)) item[field] = form[field]
  if (has('goods_card', 'goods_coupon', 'give_integral', 'give_balance')) {
    item.goods_marketing_award = {
      integral: isGiven(form.give_integral) ? { title: '积分', value: amountWords(form.give_integral, '', '积分') } : undefined,
      balance: isGiven(form.give_balance) ? { title: '余额', value: amountWords(form.give_balance, '元', '余额') } : undefined,
      coupon: form.goods_coupon.flatMap(({ id, num }) => {
        const { name, type, discount, sub_price, min_price } = coupons.find((one) => one.id === id) ?? refuse('优惠券不存在')
        return { id, name, type: Number(type), discount, sub_price, min_price, num }
      }),
      card: form.goods_card.flatMap(({ id, num }) => {
        const { name, pic_url } = cards.find((one) => one.id === id) ?? refuse('卡券不存在')
        return { id, name, pic_url, num }
      }),
    }
  }
}

const isAudited = (shop: number, session: Session) => shop > 0 && books(session).is_goods_audit === 1

function setStatus(item: Item, status: number, shop: number, session: Session) {
  const book = bookOf(item, session)
  if (status && item.is_finish_sell && isAudited(shop, session) && book.request !== 2) refuse('商品需要商城审核后才能上架')
  item.is_finish_sell = !status
  // The mall grants a request only until the item is taken off sale.
  if (!status) book.request = 0
}

function rowOf(item: Item, session: Session): OfficeGoodsRow {
  const { id, name, cover_pic, price, goods_num: goods_stock, is_finish_sell } = item
  const mch_goods = { status: bookOf(item, session).request }
  return { id, name, cover_pic, goodsWarehouse: { cover_pic }, price, goods_stock, status: flag(!is_finish_sell), mch_goods }
}

serveOffice((api) => api.goods_list, ({ status, keyword = '', page }, session, shop) => {
  const word = keyword.trim().toLowerCase()
  const found = goodsOf(shop, session).filter(
    (item) => Number(!item.is_finish_sell) === Number(status) && item.name.toLowerCase().includes(word),
  )
  const { list, pagination } = pageOf(found.toSorted((a, b) => b.id - a.id), page)
  return {
    list: list.map((item) => rowOf(item, session)),
    pagination,
    is_goods_audit: flag(isAudited(shop, session)),
  }
})

serveOffice((api) => api.goods_edit, ({ id }, session, shop) => {
  const item = Number(id) ? findOwnGoods(id, shop, session) : undefined
  const form = item ? editForm(item, session) : undefined
  return {
    form,
    status: flag(item && !item.is_finish_sell),
    is_ecard: flag(!shop),
    is_form_goods: flag(item?.type === 'form-goods'),
    has_cats: flag(trees(session).mall.length),
    has_mch_cats: flag(shop && nodesOf(shop, session).length),
    mch_id: shop,
    postage,
    delivery,
    service: allServices.map(({ name }) => ({ name })),
    ...(!shop && {
      ecard_postage,
      card: cards.map(named),
      coupon: coupons.filter(({ appoint_type }) => Number(appoint_type) <= CouponFor.mall).map(named),
    }),
  }
})

serveOffice((api) => api.goods_save, ({ id, token, status, form: text, seen }, session, shop) => {
  const { made } = books(session)
  const at = Number(id) || made.get(`${shop}-${token}`)
  const known = at ? findOwnGoods(at, shop, session) : undefined
  const sent = readChanges(text, shop)
  const now = known ? editForm(known, session) : newGoods()
  const form = merged(sent, now)
  if (known && form.type !== known.type) refuse('商品类型不能修改')
  if (known) checkChanges(seen, sent, now)
  const fault = faultInGoods(form)
  if (fault) refuse(fault)
  checkPictures(picturesIn(form), session, picturesIn(now))
  // A category may have been deleted while the form was open.
  if (form.cats.some(({ value }) => !findCat(value, session))) refuse('选择的商品分类已被删除，请重新选择')

  let item = known
  if (!item) {
    const blank = makeGoods({ id: ++books(session).lastItem, shop, cats: [], name: '', subtitle: '', price: 0, sales: 0, of: '📦', story: [''] })
    const express = form.type === 'ecard' ? '自动发货，无需物流' : '快递，预计 3 天内送达'
    item = { ...blank, added: blank.id, detail: '', express, is_finish_sell: true }
    writeGoods(form, form, item, session)
    shelves(session).items.push(item)
    made.set(`${shop}-${token}`, item.id)
  } else writeGoods(form, sent, item, session)

  const wanted = status === undefined ? undefined : Number(status)
  const book = bookOf(item, session)
  const has_applied = wanted === 1 && isAudited(shop, session) && item.is_finish_sell && book.request !== 2
  if (has_applied) book.request = 1
  else if (wanted !== undefined) setStatus(item, wanted, shop, session)
  return { ...rowOf(item, session), has_applied: flag(has_applied) }
})

serveOffice((api) => api.goods_switch, ({ id, status }, session, shop) => setStatus(findOwnGoods(id, shop, session), Number(status), shop, session))

// The item stays in the books, because orders and carts still name it. Deleting it once more is no failure, as an answer
// may get lost.
serveOffice((api) => api.goods_destroy, ({ id }, session, shop) => {
  const item = shelves(session).items.find((one) => one.id === Number(id) && one.mch_id === shop) ?? refuse('商品不存在')
  item.is_finish_sell = true
  bookOf(item, session).isDeleted = true
})

serve($api.mch.goods_apply, ({ id }, session) => {
  const item = findOwnGoods(id, shopOf(session), session)
  const book = bookOf(item, session)
  if (!item.is_finish_sell) refuse('商品已经在出售')
  if (book.request === 1) return
  book.request = 1
})

desk(
  '商家商品审核',
  (session) => {
    const waiting = shelves(session).items.filter((item) => item.mch_id && bookOf(item, session).request === 1 && !bookOf(item, session).isDeleted)
    const shopName = (id: number) => shops(session).find(({ mch_id }) => mch_id === id)?.name ?? ''
    const rows = waiting.map(
      ({ id, name, mch_id }) =>
        `<tr><td>${safe(name)}<br><small>${safe(shopName(mch_id))}</small><td><button name="grant" value="${id}">通过</button> <button name="deny" value="${id}">拒绝</button>`,
    )
    const audit = books(session).is_goods_audit
    return `${rows.length ? `<table>${rows.join('')}</table>` : '<p>没有等待审核的商品</p>'}<p><button name="audit" value="${audit ? 0 : 1}">${audit ? '不再审核' : '开始审核'}商家商品</button>`
  },
  ({ audit, grant, deny }, session) => {
    if (audit !== undefined) {
      books(session).is_goods_audit = Number(audit) ? 1 : 0
      return Number(audit) ? '商家商品需要审核后上架' : '商家可以直接上架商品'
    }
    const item = shelves(session).items.find(({ id }) => id === Number(grant ?? deny)) ?? refuse('商品不存在')
    const book = bookOf(item, session)
    if (book.request !== 1) refuse('这个申请已经处理过了')
    book.request = grant ? 2 : 3
    if (grant) item.is_finish_sell = false
    return `${item.name}：${grant ? '已上架' : '已拒绝'}（${timeText().slice(11, 16)}）`
  },
)
