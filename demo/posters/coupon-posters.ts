import { $api } from '@/core/backend/api'
import type { CouponSubject } from '@/core/backend/api/poster'
import { CouponTerm, CouponType } from '@/core/records/coupon'
import type { CouponPoster } from '@/core/records/poster'
import { ownCardToGive } from '../account/cards'
import { ownCouponToGive } from '../account/coupon-pages'
import { scopeText } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { example, refuse, serve, type Received, type Session } from '../frame'
import { artwork } from '../pictures'
import { drawBox, drawGround, drawPhoto, drawPill, drawPortrait, drawPrice, drawText, posterLink, printPoster, sharer } from './posters'
import { qrPicture } from '../qr'

type Subject = Received<CouponSubject>

/** The paper of these posters: a ticket, a present and the place of the code. */
async function paper(thing: string, colour: string, session: Session): Promise<string> {
  const { pic_url } = await printPoster([
    drawGround(colour, true),
    '<circle cx="375" cy="1180" r="610" fill="#fff" opacity=".16"/>',
    drawBox({ x: 40, y: 323, w: 670, h: 235, r: 24 }, '#fff'),
    drawPhoto(artwork(thing), { x: 255, y: 600, w: 240, h: 240 }, session, 'contain'),
    '<circle cx="375" cy="1077" r="136" fill="#fff"/>',
    drawText('长按识别二维码领取', { x: 375, y: 1240, size: 26, colour: '#fff', isCentred: true }),
  ])
  return pic_url
}

async function posterOf({ coupon_id, user_coupon_id, card_id }: Subject, session: Session): Promise<CouponPoster> {
  const { nickname, avatar } = sharer(session)
  const code = (route: string) => qrPicture(posterLink(route, session))
  if (Number(coupon_id) > 0) {
    // The shopper's own coupon is given away, one of the mall's only recommended.
    const coupon = user_coupon_id ? ownCouponToGive(user_coupon_id, session) : (coupons.find(({ id }) => id === Number(coupon_id)) ?? refuse('优惠券不存在'))
    const { type, discount, sub_price, min_price, discount_limit, expire_type, expire_day, begin_time, end_time } = coupon
    return {
      poster_bg: await paper('🎁', '#ee5a48', session),
      nickname, avatar, type, discount, sub_price, min_price, discount_limit, expire_type, expire_day,
      begin_time: begin_time?.slice(0, 10),
      end_time: end_time?.slice(0, 10),
      appoint_type: scopeText(coupon),
      qrcode: code(user_coupon_id ? `/pages/coupon/give/give?token=${coupon.token}` : `/pages/coupon/details/details?id=${coupon.id}`),
    }
  }
  const { name, pic_url, token } = ownCardToGive(card_id!, session)
  return { poster_bg: await paper('🎟️', '#4b7fb5', session), nickname, avatar, name, pic_url, qrcode: code(`/pages/card/give/give?token=${token}`) }
}

/** The poster as the page shows it, where it is 600 wide. */
async function drawCouponPoster(info: CouponPoster, session: Session) {
  const isRate = Number(info.type) === CouponType.rate
  const terms = [Number(info.min_price) ? `满${info.min_price}可用` : '无门槛使用', Number(info.discount_limit) ? `优惠上限:￥${info.discount_limit}` : '', info.appoint_type ?? ''].filter(Boolean)
  const top = 441 - (34 + (terms.length - 1) * 42) / 2
  const validity = Number(info.expire_type) === CouponTerm.dates ? `${info.begin_time} - ${info.end_time}` : `领取后${info.expire_day}天内有效`
  const content = info.name
    ? [
        drawPortrait(info.pic_url!, 76, 381, 120, session),
        drawText(info.name, { x: 220, y: info.name.length > 9 ? 394 : 418, size: 34, colour: '#555', width: 330, lines: 2 }),
      ]
    : [
        drawPrice(String(isRate ? info.discount : info.sub_price), { x: 143, y: 468, width: 200, behind: isRate ? '折' : '', isCentred: true }),
        ...terms.map((line, index) => drawText(line, { x: 286, y: top + index * 42, size: index ? 30 : 34, colour: index ? '#666' : '#353535', width: 390, lineHeight: 1.2 })),
        drawPill(`有效期：${validity}`, { x: 375, y: 884, h: 50, size: 25, fill: '#0000004d', colour: '#fff', isCentred: true, width: 640 }),
      ]
  return printPoster([
    drawPhoto(info.poster_bg, { x: 0, y: 0, w: 750, h: 1334 }, session),
    drawPortrait(info.avatar, 310, 66, 130, session),
    drawText(info.nickname, { x: 375, y: 221, size: 30, colour: '#fff', isCentred: true }),
    ...content,
    drawPhoto(info.qrcode, { x: 289, y: 990, w: 172, h: 172 }, session),
  ])
}

serve($api.poster.coupon, posterOf)
serve($api.poster.coupon_new, async (subject, session) => drawCouponPoster(await posterOf(subject, session), session))
example('/pages/poster/poster', { coupon_id: 3 })
