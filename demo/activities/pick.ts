import { $api } from '@/core/backend/api'
import { toCents } from '@/core/base/money'
import type { GoodsListItem, SkuRow } from '@/core/records/goods'
import type { PickActivity, PoolRow } from '@/core/records/pick'
import { member, visitor } from '../account/users'
import { example, keep, refuse, serve, takeOnce, tell, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import { findGoods, findVariant, goodsCard, goodsRecord, recallVariant } from '../goods/goods'
import { sum, type BillLine, type ShopBill } from '../orders/bill'
import { pictureOf, whyNot } from '../orders/cart'
import { sellBy } from '../orders/checkout'
import { picture } from '../pictures'

const PAGE = '/plugins/pick/detail/detail'

const activity: PickActivity = { id: 2, rule_price: '79.00', rule_num: 3 }
const goods = [101, 204, 803, 806, 106, 103]

interface Gathered {
  id: number
  user_id: number
  pick_activity_id: number
  goods_id: number
  row_id: number
  num: number
}

/** The demo's shopper has something left over from an earlier activity. */
const pools = keep((): Gathered[] => [
  { id: 2, user_id: 1, pick_activity_id: 2, goods_id: 101, row_id: 101000, num: 1 },
  { id: 1, user_id: 1, pick_activity_id: 1, goods_id: 401, row_id: 401000, num: 1 },
])
const poolOf = (userId: number, session: Session) => pools(session).filter(({ user_id }) => user_id === userId)
const piecesOf = (rows: { num: number }[]) => sum(rows, ({ num }) => num)

sellsAs('pick', (session) =>
  goods.flatMap((id): GoodsListItem | [] => {
    const { rule_price, rule_num } = activity
    const item = findGoods(id, session)
    return item.is_finish_sell ? [] : { ...goodsCard(item, session), sign: 'pick', page_url: `${PAGE}?goods_id=${id}`, rule_price, rule_num, is_level: 0, level_show: 0 }
  }),
)

serve($api.pick.index, (_, session) => {
  const user = visitor(session)
  return {
    activity,
    form: { bg: { color: '#fff1dc' }, text: { color: '#a0571b' } },
    background: picture({ of: ['🍊', '🍫', '🧩'], bg: 'butter', w: 1500, h: 560, title: '随心挑三件', subtitle: '一个价，全带走' }),
    storage: user ? piecesOf(poolOf(user.id, session).filter(({ pick_activity_id }) => pick_activity_id === activity.id)) : 0,
    rules: `<p>活动商品任选 ${activity.rule_num} 件，共 ${Number(activity.rule_price)} 元，同一件商品也可以选多件。</p><p>件数是 ${activity.rule_num} 的倍数时就能结算。</p>`,
  }
})

serve($api.pick.detail, ({ id }, session) => {
  if (!goods.includes(Number(id))) refuse('这件商品没有参加任选活动')
  return { goods: { ...goodsRecord(findGoods(id, session), session, 'pick'), level_show: 0, pick_activity: activity } }
})

function poolRecord({ goods_id, row_id, id, pick_activity_id, num }: Gathered, session: Session): PoolRow {
  const { item, row } = recallVariant(goods_id, row_id, session)
  const stock = whyNot(item, session) ? 0 : row.stock
  return {
    id, pick_activity_id, num,
    goods: { id: item.id, name: item.name, cover_pic: item.cover_pic },
    attrs: { id: row.id, pic_url: pictureOf(item, row), price: row.price, stock, attr: row.attr_list },
  }
}

serve($api.pick.pond, ({ pick_activity_id }, session) => ({
  activity: !pick_activity_id || Number(pick_activity_id) === activity.id ? activity : undefined,
  pond: poolOf(member(session).id, session).map((row) => poolRecord(row, session)),
}))

function checkNumber(num: number, stock: number) {
  if (!Number.isInteger(num) || num < 1) refuse('请选择数量')
  if (num > stock) refuse('库存不足')
}

/** What somebody has gathered of a variant for the activity that is under way. */
const gatheredOf = (userId: number, rowId: number, session: Session) =>
  poolOf(userId, session).find(({ row_id, pick_activity_id }) => row_id === rowId && pick_activity_id === activity.id)

/** Puts pieces into a pool, or takes them out with a negative number. */
function gather(user_id: number, { goods_id, id: row_id }: SkuRow, num: number, session: Session) {
  const all = pools(session)
  const same = gatheredOf(user_id, row_id, session)
  if (same) same.num += num
  else all.unshift({ id: 1 + Math.max(0, ...all.map((one) => one.id)), user_id, pick_activity_id: activity.id, goods_id, row_id, num })
  if (same && !same.num) leavePool([same], session)
}

serve($api.pick.add, ({ goods_id, attr, num, token }, session) => {
  const user = member(session)
  takeOnce(token, session, () => {
    const { item, row } = findVariant(goods_id, attr, session)
    const obstacle = goods.includes(item.id) ? whyNot(item, session) : '这件商品没有参加任选活动'
    if (obstacle) refuse(obstacle)
    checkNumber(Number(num), row.stock - (gatheredOf(user.id, row.id, session)?.num ?? 0))
    gather(user.id, row, Number(num), session)
  })
  return tell('已加入凑单池')
})

serve($api.pick.edit, ({ id, num }, session) => {
  const mine = poolOf(member(session).id, session).find((one) => one.id === Number(id)) ?? refuse('这件商品已经不在凑单池里')
  checkNumber(Number(num), findVariant(mine.goods_id, mine.row_id, session).row.stock)
  mine.num = Number(num)
})

function leavePool(gone: Gathered[], session: Session) {
  const all = pools(session)
  all.splice(0, all.length, ...all.filter((one) => !gone.includes(one)))
}
serve($api.pick.delete, ({ ids }, session) => {
  const wanted: number[] = JSON.parse(ids)
  leavePool(poolOf(member(session).id, session).filter(({ id }) => wanted.includes(id)), session)
})

/** Each line's share of the sets' price; together they make it to the cent. */
function shareOf(line: ShopBill['lines'][number], { lines }: ShopBill) {
  const total = (toCents(activity.rule_price) * piecesOf(lines)) / activity.rule_num
  const before = piecesOf(lines.slice(0, lines.indexOf(line)))
  const upTo = (pieces: number) => Math.round((total * pieces) / piecesOf(lines))
  return upTo(before + line.num) - upTo(before)
}

sellBy('pick', {
  isCounted: true,
  price: shareOf,
  uses({ entry, lines }, buyer, session) {
    if (Number(entry.pick_activity_id) !== activity.id) refuse('此活动已过期，无法购买')
    if (lines.some(({ item }) => !goods.includes(item.id))) refuse('有商品没有参加任选活动')
    if (piecesOf(lines) % activity.rule_num) refuse(`选购商品数须是${activity.rule_num}的倍数`)
    const move = (sign: 1 | -1) => {
      for (const { row, num } of lines) gather(buyer.id, row, sign * num, session)
    }
    // The pieces may have been ordered on another phone meanwhile.
    const isGathered = ({ row }: BillLine) =>
      sum(lines, (one) => (one.row === row ? one.num : 0)) <= (gatheredOf(buyer.id, row.id, session)?.num ?? 0)
    if (!lines.every(isGathered)) refuse('凑单池有变动，可能已经下单，请返回重新选择')
    return { take: () => move(-1), giveBack: () => move(1) }
  },
  preview: ({ lines }) => ({
    rows: [{ name: `${Number(activity.rule_price)}元任选${activity.rule_num}件`, text: `${piecesOf(lines) / activity.rule_num}组` }],
  }),
  order: () => ({ sign: 'pick' }),
})

example(PAGE, { goods_id: 204 })
