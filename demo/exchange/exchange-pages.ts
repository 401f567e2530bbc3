/*
 * Answers the gift card requests of the shop: redeeming a code, the records and rewards of
 * redeemed cards, the cards somebody holds, and giving a card away by link or poster. The cards
 * themselves live in the session's `giftCardsHeld`, and the handlers here shape them for the
 * pages. A card can be reached in three ways, each with its own rule: by code for whoever redeemed
 * it, by id for its holder or giver, and by token for whoever opens the gift link.
 */
import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { RedeemStatus, type ExchangeReward, type ExchangeSetting, type GivenGiftCard } from '@/core/records/exchange'
import { coupons } from '../account/data/coupons'
import { behindLink, DEAD_LINK, faceOf, giftOf, nameOf, takeGift } from '../account/giving'
import { member, visitor } from '../account/users'
import { example, pageOf, refuse, serve, tell, type Session } from '../frame'
import { findGoods, recallVariant } from '../goods/goods'
import { pictureOf } from '../orders/cart'
import { picture } from '../pictures'
import { drawBox, drawGround, drawPhoto, drawPortrait, drawText, posterLink, printPoster, sharer } from '../posters/posters'
import { qrPicture } from '../qr'
import { cardsOf, giftCardsHeld, giftCardStatus, newCode, redeem, rewardsOf, type HeldGiftCard, type Reward } from './cards'

const setting: ExchangeSetting = {
  is_rules: 1,
  rules: `<h3>怎样兑换</h3><p>在“兑换礼品”里输入兑换码，或者扫描卡片上的二维码，点击“兑换”。</p>
<p>积分、余额和优惠券立刻到账；实物礼品在“兑换记录”里领取，填写收货地址后免费寄出。</p>
<h3>请注意</h3><p>每个兑换码只能使用一次，从购买之日起一年内有效。</p><p>兑换码等于现金，请不要告诉陌生人。转赠礼品卡请用“赠送”，不要直接发兑换码。</p>`,
  is_to_gift: 1,
  to_gift_pic: picture({ of: '🎁', view: 'icon', w: 100, h: 100 }),
  is_to_exchange: 1,
  to_exchange_pic: picture({ of: '🎟️', view: 'icon', w: 100, h: 100 }),
}
serve($api.exchange.setting, () => setting)

/**
 * Only goods can be left over, since points, balance and coupons count as claimed from the moment
 * of redeeming.
 */
const rewardsLeft = (card: HeldGiftCard, session: Session) => rewardsOf(card, session).filter(({ isClaimed }) => !isClaimed).length

// The default keeps `redeem` from calling `replace` on undefined, so a request without a code gets
// the ordinary refusal.
serve($api.exchange.redeem, ({ code = '' }, session) => {
  const card = redeem(code, member(session), session)
  const waiting = rewardsLeft(card, session)
  return { code: card.code, msg: '兑换成功', other: waiting ? `${waiting}项礼品待领取，请到兑换记录里领取` : '已经存入您的账户' }
})

/**
 * Looks at who redeemed the card, not at who holds it: a code typed in from somebody else's card
 * appears in the records of the one who typed it.
 */
const redeemedBy = (userId: number, session: Session) =>
  giftCardsHeld(session).filter(({ redeemed }) => redeemed?.user_id === userId).toSorted((a, b) => b.redeemed!.at - a.redeemed!.at)

serve($api.exchange.log, ({ page }, session) => {
  const { list, pagination } = pageOf(redeemedBy(member(session).id, session), page)
  return {
    list: list.map((card) => {
      const last_num = rewardsLeft(card, session)
      return { code: card.code, status: last_num ? RedeemStatus.open : RedeemStatus.claimed, last_num, r_raffled_at: timeText(card.redeemed!.at) }
    }),
    pagination,
  }
})

/**
 * The first three kinds need only a name, a picture and a worth. Goods also carry the variant and
 * the token with which the checkout claims them.
 */
function shownReward({ type, value, token, isClaimed }: Reward & { isClaimed: boolean }, id: number, session: Session): ExchangeReward {
  const one = (name: string, of: string, worth: string) => ({ id, type, name, pic_url: picture({ of, bg: 'cream' }), worth, is_claimed: isClaimed ? (1 as const) : (0 as const) })
  if (type === 'integral') return one('积分', '🪙', `${value}积分`)
  if (type === 'balance') return one('余额', '💰', `${toYuan(value)}元`)
  if (type === 'coupon') return one(coupons.find((coupon) => coupon.id === value)!.name, '🎟️', '×1')
  // The worth of a goods reward is a variant's id, and its thousands are the item's id: 205000
  // leads to item 205.
  const { item, row } = recallVariant(Math.floor(value / 1000), value, session)
  const attr = row.attr_list.map(({ attr_id, attr_group_id }) => ({ attr_id, attr_group_id }))
  return { ...one(item.name, '🎁', '×1'), pic_url: pictureOf(item, row), goods: { id: item.id, attr, attr_id: row.id, num: 1, token } }
}

serve($api.exchange.rewards, ({ code }, session) => {
  const card = redeemedBy(member(session).id, session).find((one) => one.code === code) ?? refuse('没有找到这次兑换')
  // The id is merely the reward's place in this card's list, counted from 0.
  return { list: rewardsOf(card, session).map((reward, id) => shownReward(reward, id, session)) }
})

serve($api.exchange.cards, ({ page }, session) => {
  const { list, pagination } = pageOf(cardsOf(member(session).id, session), page)
  return {
    list: list.map((card) => {
      const { name, cover_pic } = findGoods(card.goods_id, session)
      return { id: card.id, name, cover_pic, created_at: timeText(card.at), status: giftCardStatus(card) }
    }),
    pagination,
  }
})

/**
 * `cardsOf` leaves out cards the member has given away, so these are refused here too.
 */
const ownCard = (id: number | string, session: Session) =>
  cardsOf(member(session).id, session).find((card) => card.id === Number(id)) ?? refuse('礼品卡不存在')

serve($api.exchange.card, ({ id }, session) => {
  const userId = member(session).id
  // Cards the member gave away are looked for first, because `ownCard` would refuse them. The
  // giver may still open such a card, but only to see who has it.
  const card = giftCardsHeld(session).find((one) => one.id === Number(id) && giftOf(one, userId)) ?? ownCard(id, session)
  const gift = giftOf(card, userId)
  // A card given away reads as expired for its giver, whatever its real status is. Code and token
  // are then left empty, so the giver can neither redeem it nor pass it on again.
  const status = gift ? 'expired' : giftCardStatus(card)
  const goods = findGoods(card.goods_id, session)
  return {
    goods: { id: goods.id, name: goods.name, video_url: goods.video_url, detail: goods.detail, pic_list: goods.pic_url },
    code: gift ? '' : card.code,
    status,
    token: status === 'unused' ? card.token : '',
    receive_user_name: gift && nameOf(gift.to, session),
  }
})

const findGift = (token: string, session: Session) => behindLink(giftCardsHeld(session), token) ?? refuse(DEAD_LINK)

function givenGiftCard(token: string, session: Session): GivenGiftCard {
  const { thing, giver, taker } = findGift(token, session)
  const { name, cover_pic } = findGoods(thing.goods_id, session)
  // The taker is checked first, so a card that was taken and later redeemed still reads 已被领走. An
  // empty string means that the card can still be taken.
  const lapsed = taker ? '已被领走' : giftCardStatus(thing) === 'unused' ? '' : '已失效'
  // The card's id is told only to the one who holds it now; everybody else, including a visitor
  // who is not signed in, gets 0.
  return { name, cover_pic, ...faceOf(giver, session), card_id: thing.user_id === visitor(session)?.id ? thing.id : 0, lapsed }
}
serve($api.exchange.given, ({ token }, session) => givenGiftCard(token, session))

serve($api.exchange.receive, ({ token }, session) => {
  const user = member(session)
  const gift = findGift(token, session)
  // Once there is a taker, the card's status no longer matters here and `takeGift` decides. The
  // new holder may have redeemed the card in the meantime.
  if (!gift.taker && giftCardStatus(gift.thing) !== 'unused') refuse('这张礼品卡已经用掉或过期了')
  // The giver may have noted the old code, so the card gets a new one as it changes hands. This
  // happens only when `takeGift` reports a transfer; otherwise the holder's code stays as it is.
  if (takeGift(gift, user)) gift.thing.code = newCode()
  // The gift is read again after the transfer, so the answer already holds the card's id for its
  // new holder.
  return tell('领取成功，已放入您的礼品卡', givenGiftCard(token, session))
})

serve($api.exchange.poster, ({ id }, session) => {
  const card = ownCard(id, session)
  const { name, cover_pic } = findGoods(card.goods_id, session)
  const { nickname, avatar } = sharer(session)
  // Everything is centred on x = 375: the portrait by 315 + 120 / 2, the photo by 125 + 500 / 2.
  // The QR picture sits 15 inside its white box on each side. It carries the gift link with the
  // token, never the code.
  return printPoster([
    drawGround('#d8443c', true),
    drawPortrait(avatar, 315, 80, 120, session),
    drawText(`${nickname} 送你一张礼品卡`, { x: 375, y: 220, size: 34, colour: '#fff', isCentred: true }),
    drawPhoto(cover_pic, { x: 125, y: 310, w: 500, h: 500, r: 24 }, session),
    drawText(name, { x: 375, y: 840, size: 34, colour: '#fff', width: 600, isCentred: true }),
    drawBox({ x: 245, y: 930, w: 260, h: 260, r: 20 }, '#fff'),
    drawPhoto(qrPicture(posterLink(`/plugins/exchange/gift/gift?token=${card.token}`, session)), { x: 260, y: 945, w: 230, h: 230 }, session),
    drawText('长按识别二维码领取', { x: 375, y: 1220, size: 26, colour: '#fff', isCentred: true }),
  ])
})

example('/plugins/exchange/gift/gift', { id: 1 })
example('/plugins/exchange/goods/goods', { id: 9101 })
// This seeded card was already redeemed by user 1, so the page has a reward to show.
example('/plugins/exchange/detail/detail', { code: 'TEA2468' })
