import type { Route } from '@/core/backend/api'
import { checkoutKinds, type CheckoutSign } from '@/core/backend/api/checkouts'
import { readId } from '@/core/base/id'
import type { CheckoutAttr, CheckoutGoodsLine, CheckoutMch, ToldBefore, WonGoods } from '@/core/records/checkout'
import type { AttrGroup, GoodsSpecification, Money, SkuRow } from '@/core/records/goods'
import { readJson, unescapeValue, type Query, type QueryValue } from '@/core/screens/address'
import type { Page } from '@/core/screens/page'

/**
 * The road to the checkout. Every page that sells something writes its hand-off here, and the checkout reads it
 * here, so that neither has to know how it looks in an address.
 */
export const CHECKOUT = '/pages/order-submit/order-submit'
export const GOODS_FORM = '/pages/goods/goods-form'

export interface Purchase {
  /** One entry for each shop. */
  mch_list: CheckoutMch[]
  /** An activity's own routes; they come together. */
  preview_url?: Route
  submit_url?: Route
  /** The activity's sign. */
  plugin?: string
  /** JSON text of booked dates. */
  date?: string
}

/** A goods line with its values under one name, whichever its writer used. */
export type ReadGoodsLine = Omit<CheckoutGoodsLine, 'attr' | 'attrs'> & { attrs: CheckoutAttr[] }
export interface ReadPurchase extends Omit<Purchase, 'mch_list'> {
  mch_list: (Omit<CheckoutMch, 'goods_list'> & { goods_list: ReadGoodsLine[] })[]
}

/**
 * One variant of one shop, as the picker hands it over. Where an activity knows by an id of its own what is bought, its
 * records may tell less of the goods.
 */
export function purchaseOf(
  goods: Partial<Pick<GoodsSpecification, 'id' | 'mch_id'>> | undefined,
  row: Partial<SkuRow> | undefined,
  number: number,
): CheckoutMch {
  return {
    mch_id: readId(goods?.mch_id),
    goods_list: [
      {
        id: goods?.id ?? row?.goods_id ?? 0,
        attrs: (row?.attr_list ?? []).map(({ attr_id, attr_group_id }) => ({ attr_id, attr_group_id })),
        num: number,
        cat_id: 0,
        goods_attr_id: row?.id ?? 0,
      },
    ],
  }
}

/** What is bought in an activity's own way, with the routes and the sign that belong to it. */
function purchaseAs(sign: CheckoutSign, shop: CheckoutMch): Purchase {
  const { preview, submit } = checkoutKinds[sign]
  return { mch_list: [shop], preview_url: preview, submit_url: submit, plugin: sign }
}

/**
 * The query of the checkout; open it with `page.open(CHECKOUT, checkoutQuery(purchase))`, or with `buyAs`. The keys keep their
 * order for whoever reads the address as text: with a day, that comes first, and the goods behind the routes.
 */
export function checkoutQuery({ mch_list, preview_url, submit_url, plugin, date }: Purchase): Record<string, QueryValue> {
  const list = JSON.stringify(mch_list)
  return date ? { date, preview_url, submit_url, mch_list: list, plugin } : { mch_list: list, preview_url, submit_url, plugin }
}

/** Leads to the checkout with what is bought in an activity's own way. */
export function buyAs(page: Page, sign: CheckoutSign, shop: CheckoutMch, told?: ToldBefore) {
  if (told) page.offer({ told })
  page.open(CHECKOUT, checkoutQuery(purchaseAs(sign, shop)))
}

/** The checkout's query for an item that was won; `reward_log_id` names the win that the order redeems. */
export const prizeQuery = (sign: CheckoutSign, { id, attr, attr_id }: WonGoods, reward_log_id: number) =>
  checkoutQuery(purchaseAs(sign, { mch_id: 0, goods_list: [{ id, attr, num: 1, cat_id: 0, goods_attr_id: attr_id }], reward_log_id }))

/** The query of the form that is filled in before some goods are bought. */
export function goodsFormQuery(
  shop: CheckoutMch,
  goods: { id: number; attr_groups: AttrGroup[] },
  chosen: { number: number; price: Money; date: string },
): Record<string, QueryValue> {
  return {
    goods_id: goods.id,
    stock: chosen.number,
    price: chosen.price,
    date: chosen.date,
    mch_list: JSON.stringify([shop]),
    attr_groups: JSON.stringify(goods.attr_groups),
  }
}

const listOf = <T>(value: unknown): T[] => (Array.isArray(value) ? value : []).filter((one) => one && typeof one === 'object')
const valuesOf = (value: unknown) => listOf<CheckoutAttr>(typeof value === 'string' ? readJson(value) : value)

function readLine({ attr, attrs, ...line }: CheckoutGoodsLine): ReadGoodsLine {
  return { ...line, attrs: valuesOf(attrs ?? attr) }
}

/** Reads what a page was handed; whatever cannot be read is left out, down to an empty list. */
export function readPurchase(query: Query): ReadPurchase {
  const shops = listOf<CheckoutMch>(readJson(query.mch_list))
  const { preview_url, submit_url } = query
  return {
    mch_list: shops.map((shop) => ({
      ...shop,
      mch_id: readId(shop.mch_id),
      goods_list: listOf<CheckoutGoodsLine>(shop.goods_list).map(readLine),
    })),
    ...(preview_url && submit_url && { preview_url: unescapeValue(preview_url) as Route, submit_url: unescapeValue(submit_url) as Route }),
    plugin: query.plugin || undefined,
    date: query.date || undefined,
  }
}
