import { $api } from '@/core/backend/api'
import { toCents } from '@/core/base/money'
import { variantKey } from '@/core/forms/specifications'
import type { WholesaleRow } from '@/core/records/wholesale'
import { member } from '../account/users'
import { example, keep, refuse, serve, takeOnce, tell } from '../frame'
import { sellsAs } from '../goods/activities'
import type { Item } from '../goods/data/build'
import { addShelf, findGoods, goodsCard, goodsRecord } from '../goods/goods'
import { cartOf, putIntoCart } from '../orders/cart'
import { sellBy } from '../orders/checkout'
import { wholesaleOffers, type Offer } from './data/wholesale'
import { roundItem, updateRoundItem } from './rounds'

const PAGE = '/plugins/wholesale/goods/goods'
/** Its goods have ids from here on. */
const IDS = 3_000_000

const always = () => ({ number: 1, from: 0, until: Infinity })
const priceOf = ({ type, discount }: Offer) => (usual: number) =>
  type ? Math.max(0, usual - toCents(discount)) : Math.round((usual * Number(discount)) / 10)

const shelf = keep(() => new Map<number, Item>())
const offerOf = (id: number | string) => wholesaleOffers.find(({ goods_id }) => goods_id === Number(id) - IDS)

addShelf((id, session) => {
  const offer = offerOf(id)
  if (!offer) return undefined
  const kept = shelf(session)
  const { goods_id, rise_num, stock, sold, more } = offer
  const usual = findGoods(goods_id, session)
  const terms = { goods_id, stock, sold, priced: priceOf(offer), more: { min_number: 1, rise_num, limit_buy: undefined, ...more } }
  if (!kept.has(id)) kept.set(id, roundItem(usual, id, terms, { sign: 'wholesale', page: PAGE, goods_id, period: always }))
  return updateRoundItem(kept.get(id)!, usual, terms)
})

sellsAs('wholesale', (session) =>
  wholesaleOffers.flatMap(({ goods_id }) => {
    const item = findGoods(IDS + goods_id, session)
    return item.is_finish_sell ? [] : { ...goodsCard(item, session), sign: 'wholesale' }
  }),
)

serve($api.wholesale.detail, ({ id }, session) => {
  const { goods_id, rise_num, type, discount } = offerOf(id) ?? refuse('批发商品不存在')
  const goods = goodsRecord(findGoods(id, session), session)
  // The page takes the discount off the usual prices.
  const attrs = findGoods(goods_id, session).attr
  const usual = new Map(attrs.map((row) => [variantKey(row), row.price]))
  const attr = goods.attr.map((row) => {
    const price = usual.get(variantKey(row)) ?? attrs[0]!.price
    return { ...row, price, price_member: price }
  })
  return { goods: { ...goods, attr, wholesaleGoods: { rise_num, type, discount } } }
})

serve($api.wholesale.cart, ({ attr, token }, session) => {
  const user = member(session)
  takeOnce(token, session, () => {
    const cart = cartOf(user.id, session)
    const before = structuredClone(cart)
    try {
      const rows: WholesaleRow[] = JSON.parse(attr).toReversed()
      for (const { id, goods_id, number } of rows) putIntoCart(user.id, goods_id, id, Number(number), session)
    } catch (reason) {
      cart.splice(0, cart.length, ...before)
      throw reason
    }
  })
  return tell('添加成功')
})

sellBy('wholesale', {
  uses({ lines }) {
    if (lines.some(({ item }) => item.offer?.sign !== 'wholesale')) refuse('这些商品不能批发')
    return undefined
  },
  order: () => ({ sign: 'wholesale' }),
})

example(PAGE, { id: IDS + 501 })
