import { $api } from '@/core/backend/api'
import { toCents } from '@/core/base/money'
import { timeOf, timeText } from '@/core/base/time'
import { SendBy } from '@/core/records/order'
import type { VipCardHome, VipMember } from '@/core/records/vip-card'
import { moveBalance } from '../account/balance'
import { giveCard } from '../account/cards'
import { giveCoupon } from '../account/coupons'
import { cards } from '../account/data/cards'
import { coupons } from '../account/data/coupons'
import { movePoints } from '../account/points'
import { member, people, visitor } from '../account/users'
import { example, refuse, serve, type Session } from '../frame'
import { goodsCard, shelves } from '../goods/goods'
import { categories } from '../goods/data/categories'
import { checkAnswered } from '../upload'
import { placeOnce } from '../orders/checkout'
import { addOrder, changeOrder, whenPaid } from '../orders/orders'
import { picture } from '../pictures'
import { drawBox, drawGround, drawPhoto, drawPortrait, drawText, posterLink, printPoster, sharer } from '../posters/posters'
import { qrPicture } from '../qr'
import { subCards, vipCard, vipSetting } from '../goods/data/vip-card'
import { memberships } from '../goods/membership'
import { dayOf, eveningOf } from '../periods'

const DAY = 86400_000
const rights = { discount: vipCard.discount, is_discount: true, is_free_delivery: vipCard.is_free_delivery }
const couponsOf = (ids: number[]) => ids.map((id) => coupons.find((one) => one.id === id)!)
const cardsOf = (ids: number[]) => ids.map((id) => cards.find((one) => one.id === id)!)

/** Somebody's membership, also one that is over. */
function membershipOf(session: Session) {
  const held = memberships(session).get(visitor(session)?.id ?? 0)
  if (!held) return { start_time: '', end_time: '' }
  const user: VipMember = {
    order: held.log.map(({ at, ...one }) => ({ ...one, created_at: timeText(at).slice(0, 16) })),
    image_discount: vipCard.discount,
    image_is_free_delivery: vipCard.is_free_delivery,
    expire: held.until < Date.now() ? -1 : Math.round((timeOf(dayOf(held.until)) - timeOf(dayOf(Date.now()))) / DAY),
  }
  return { user, start_time: dayOf(held.since), end_time: dayOf(held.until) }
}

serve($api.vip_card.index, (_, session): VipCardHome => ({
  list: vipSetting,
  card: {
    ...rights,
    detail: subCards.map(({ coupons, cards, ...sub }) => ({
      ...sub,
      vipCoupons: couponsOf(coupons).map(({ id, type, min_price = 0, ...one }) => ({ ...one, id, type: Number(type), min_price })),
      vipCards: cardsOf(cards).map(({ id, pic_url, name }) => ({ id, pic_url, name })),
      title: `${sub.name}使用说明`,
      content: `付款后立即生效，有效期${sub.expire_day}天。会员期内续费，时间接着往后算。`,
    })),
  },
  ...membershipOf(session),
}))

const cats = vipCard.type_info.cats.map((id) => ({ label: categories.find((one) => one.id === id)!.name, value: id }))

serve($api.vip_card.rights, (_, session) => {
  const goods = shelves(session).items.filter(({ id }) => vipCard.type_info.goods.includes(id)).map((item) => goodsCard(item, session))
  return { card: { is_free_delivery: vipCard.is_free_delivery, image_type_info_detail: { all: vipCard.type_info.all, cats, goods } } }
})

const findSub = (id: number | string) => subCards.find((one) => one.id === Number(id)) ?? refuse('会员卡已下架')

serve($api.vip_card.detail, ({ id }, session) => {
  const { coupons, cards, ...sub } = findSub(id)
  const { until = 0 } = memberships(session).get(member(session).id) ?? {}
  return {
    list: vipSetting,
    card: {
      ...sub,
      main: rights,
      type_info: vipCard.type_info,
      coupons: couponsOf(coupons).map(({ id, name }) => ({ id, name, send_num: 1 })),
      cards: cardsOf(cards).map(({ id, name }) => ({ id, name, send_num: 1 })),
    },
    end_time: until ? timeText(until) : '',
  }
})

const cover = picture({ of: '👑', bg: 'cream' })

serve($api.vip_card.submit, ({ id, price, order_form, token }, session) => {
  const sub = findSub(id)
  const user = member(session)
  return placeOnce({ token, form_data: `${id} ${order_form}` }, session, () => {
    if (price !== undefined && price !== sub.price) refuse('价格有变动，请确认后重新提交')
    const answers = JSON.parse(order_form || '[]')
    checkAnswered(answers, session)
    for (const [at, { label, is_required }] of vipSetting.order_form!.entries()) if (is_required && !answers[at]?.value) refuse(`请填写${label}`)
    const name = `${vipSetting.name} ${sub.name}`
    const sum = { total_price: sub.price, total_original_price: sub.price }
    const goods_info = { name, pic_url: cover, num: 1, ...sum, attr_list: [], page_url: '/plugins/vip_card/index/index', goods_attr: { pic_url: cover, name } }
    return [
      addOrder(session, {
        user_id: user.id,
        sign: 'vip_card',
        send_type: SendBy.automatic,
        is_comment: 1,
        mobile: user.mobile,
        order_form: answers,
        vip_card_id: sub.id,
        detail: [{ id: 0, num: 1, goods_type: 'goods', attr_list: [], total_original_price: sub.price, goods_info }],
        goods_num: 1,
        total_goods_original_price: sub.price,
        total_goods_price: sub.price,
        total_pay_price: sub.price,
      }),
    ]
  })
})

/** A membership that still runs goes on from its end. */
whenPaid((bought, session) => {
  for (const order of bought) {
    const { vip_card_id, user_id } = order
    const sub = subCards.find(({ id }) => id === vip_card_id)
    if (!sub) continue
    const held = memberships(session).get(user_id)
    const now = Date.now()
    const runs = held && held.until > now
    memberships(session).set(user_id, {
      since: runs ? held.since : now,
      until: eveningOf((runs ? held.until : now) + sub.expire_day * DAY),
      log: [{ detail_name: sub.name, expire: sub.expire_day, at: now }, ...(held?.log ?? [])],
    })
    const user = people(session).accounts.find(({ id }) => id === user_id)!
    movePoints(user, sub.send_integral_num, `开通超级会员${sub.name}赠送`, session)
    moveBalance(user, toCents(sub.send_balance), `开通超级会员${sub.name}赠送`, session)
    for (const coupon of couponsOf(sub.coupons)) giveCoupon(user_id, coupon, session)
    for (const card of cardsOf(sub.cards)) giveCard(user_id, card, session)
    changeOrder(order, { is_sale: 1 })
  }
})

serve($api.vip_card.poster, (_, session) => {
  const { nickname, avatar } = sharer(session)
  return printPoster([
    drawGround('#3a3331'),
    drawPortrait(avatar, 315, 110, 120, session),
    drawText(nickname, { x: 375, y: 250, size: 30, colour: '#fbdec7', isCentred: true }),
    drawText('邀请你成为超级会员', { x: 375, y: 310, size: 48, weight: 700, colour: '#fbdec7', isCentred: true }),
    drawPhoto(cover, { x: 225, y: 420, w: 300, h: 300, r: 24 }, session),
    drawText(`指定商品${vipCard.discount}折  自营包邮`, { x: 375, y: 760, size: 32, colour: '#c9a78e', isCentred: true }),
    drawBox({ x: 235, y: 860, w: 280, h: 280, r: 24 }, '#fff'),
    drawPhoto(qrPicture(posterLink('/plugins/vip_card/index/index', session)), { x: 255, y: 880, w: 240, h: 240 }, session),
    drawText('长按识别二维码查看', { x: 375, y: 1170, size: 26, colour: '#c9a78e', isCentred: true }),
  ])
})

example('/plugins/vip_card/buy/buy', { id: 3 })
