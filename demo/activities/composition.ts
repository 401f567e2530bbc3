import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import type { BundledGoods, BundledItem } from '@/core/records/composition'
import { BundleType, type GoodsListItem } from '@/core/records/goods'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import { bundleCard, bundlePlans, type BundlePlan } from '../goods/data/bundles'
import { findGoods, goodsCard, sellsInBundles, specification } from '../goods/goods'
import { sum, type ShopBill } from '../orders/bill'
import { whyNot } from '../orders/cart'
import { orderedLine, previewLine, sellBy } from '../orders/checkout'

const PAGE = '/plugins/composition/detail/detail'

const canBeHad = (id: number, session: Session) => {
  const item = findGoods(id, session)
  return !whyNot(item, session) && item.goods_num > 0
}
/** A bundle is sold while all goods that belong to it can be had, and at least one of those to choose from. */
function isSold({ hosts, goods }: BundlePlan, session: Session) {
  const had = ([id]: BundlePlan['goods'][number]) => canBeHad(id, session)
  return hosts.every(had) && (hosts.length ? goods.some(had) : goods.every(had))
}

/** The bundles on sale, with what can be had of them. */
const sold = (session: Session) =>
  bundlePlans.filter((plan) => isSold(plan, session)).map((plan) => ({ ...plan, goods: plan.goods.filter(([id]) => canBeHad(id, session)) }))
const shownCard = (plan: BundlePlan, session: Session) => bundleCard(plan, (id) => findGoods(id, session))

const holds = ({ hosts, goods }: BundlePlan, goodsId: number) => [...hosts, ...goods].some(([id]) => id === goodsId)
sellsInBundles((item, session) => sold(session).filter((plan) => holds(plan, item.id)).map((plan) => shownCard(plan, session)))

function bundledItem(id: number, session: Session): BundledItem {
  const { name, cover_pic, price_min, price_max } = findGoods(id, session)
  return { id, goods_id: id, name, cover_pic, min_price: price_min, max_price: price_max }
}

function bundledGoods([id, off]: BundlePlan['goods'][number], session: Session): BundledGoods {
  const item = findGoods(id, session)
  const attr = item.attr.map((row) => {
    const price = toYuan(Math.max(0, toCents(row.price) - off))
    return { ...row, price, price_member: price, usual_price: row.price }
  })
  const lowest = toYuan(Math.min(...attr.map(({ price }) => toCents(price))))
  return { ...specification(item, session), ...bundledItem(id, session), attr, price: lowest, price_min: lowest, level_show: 0 }
}

sellsAs('composition', (session) =>
  sold(session).map((plan): GoodsListItem => {
    const { id, name, type, host_list, goods_list, min_composition_price: price } = shownCard(plan, session)
    const pictures = [...host_list, ...goods_list]
    return {
      ...goodsCard(findGoods(pictures[0]!.id, session), session),
      id,
      sign: 'composition',
      composition_id: id,
      cover_pic_list: pictures.map(({ cover_pic }) => cover_pic),
      tag: type === BundleType.fixed ? '固定套餐' : '搭配套餐',
      name,
      subtitle: '',
      page_url: `${PAGE}?composition_id=${id}`,
      price,
      price_content: `￥${price}`,
      original_price: undefined,
      is_level: 0,
      level_show: 0,
      vip_card_appoint: undefined,
    }
  }),
)

serve($api.composition.index, () => ({
  activity_bg: 'statics/img/plugins/composition-banner.png',
  rules: [
    '<p>固定套餐里的商品一起购买，每件都按套餐价计算。</p>',
    '<p>搭配套餐先买主商品，再从搭配商品里任选一件或几件。</p>',
    '<p>套餐里的商品可以单独申请售后，退款按套餐里的价格计算。</p>',
  ].join(''),
}))

serve($api.composition.list, ({ keyword = '', page }, session) => {
  const word = keyword.trim().toLowerCase()
  const isMeant = ({ name, hosts, goods }: BundlePlan) =>
    [name, ...[...hosts, ...goods].map(([id]) => findGoods(id, session).name)].some((text) => text.toLowerCase().includes(word))
  const { list, pagination } = pageOf(sold(session).filter(isMeant), page)
  const items = (parts: BundlePlan['goods']) => parts.map(([id]) => bundledItem(id, session))
  return { list: list.map((plan) => ({ ...shownCard(plan, session), host_list: items(plan.hosts), goods_list: items(plan.goods) })), pagination }
})

serve($api.composition.detail, ({ goods_id, composition_id }, session) => {
  const all = sold(session)
  const plan = all.find(({ id }) => id === Number(composition_id))
  const items = (parts: BundlePlan['goods']) => parts.map((part) => bundledGoods(part, session))
  return {
    detail: plan ? { ...shownCard(plan, session), host_list: items(plan.hosts), goods_list: items(plan.goods) } : undefined,
    other: all.filter((one) => one !== plan && holds(one, Number(goods_id))).map((one) => shownCard(one, session)),
  }
})

/** The bundle that is bought, and what it takes off each item. */
function planOf({ entry, lines }: ShopBill, session: Session) {
  const plan = sold(session).find(({ id }) => id === Number(entry.composition_id)) ?? refuse('您选购的套餐已下架')
  const ids = lines.map(({ item }) => item.id)
  const has = ([id]: BundlePlan['goods'][number]) => ids.includes(id)
  const isWhole = plan.hosts.length ? plan.hosts.every(has) && plan.goods.some(has) : plan.goods.every(has)
  const offs = new Map([...plan.hosts, ...plan.goods])
  if (!isWhole || new Set(ids).size < ids.length || lines.some(({ item, num }) => num !== 1 || !offs.has(item.id))) refuse('套餐内容有变动，请重新选择')
  return { type: plan.hosts.length ? BundleType.matching : BundleType.fixed, offs }
}
const costOf = ({ lines }: ShopBill) => toYuan(sum(lines, ({ total }) => total))
const usualPrice = ({ row, num }: ShopBill['lines'][number]) => toCents(row.price) * num

sellBy('composition', {
  isCounted: true,
  price: (line, shop, session) => Math.max(0, usualPrice(line) - planOf(shop, session).offs.get(line.item.id)!),
  preview(shop, session) {
    const { type } = planOf(shop, session)
    const composition_price = toYuan(sum(shop.lines, (line) => usualPrice(line) - line.total))
    const goods_list = shop.lines.map(previewLine)
    return { goods_list: undefined, composition_list: [{ type, goods_list, total_price: costOf(shop), composition_price }] }
  },
  order(shop, session) {
    const goods_list = shop.lines.map((line) => ({ ...orderedLine(line, shop).goods_info, total_original_price: toYuan(usualPrice(line)) }))
    return { sign: 'composition', composition_list: [{ type: planOf(shop, session).type, total_price: costOf(shop), goods_list }] }
  },
})

example(PAGE, { goods_id: 302, composition_id: 1 })
