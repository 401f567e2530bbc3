import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import type { SpendingSummary, SummaryPictures } from '@/core/records/footprint'
import type { Money } from '@/core/records/goods'
import { Cancelling } from '@/core/records/order'
import { member, people, type Account } from '../account/users'
import { serve, type Session } from '../frame'
import { mallConfig } from '../config/mall'
import { paint } from '../media'
import { dayOf } from '../periods'
import { artwork } from '../pictures'
import { drawBox, drawPhoto, drawText, posterLink, printPoster } from '../posters/posters'
import { qrPicture } from '../qr'
import { stillPaid } from './after-sale'
import { ordersOf, type BookedOrder } from './orders'

const DAY = 86400_000
const daysTo = (day: string) => Date.parse(day) / DAY

/** What somebody has paid for by the end of a day, and kept. */
const boughtBy = (user: Account, last: string, session: Session) =>
  ordersOf(user.id, session).filter((order) => order.is_pay === 1 && order.cancel_status !== Cancelling.done && order.created_at.slice(0, 10) <= last)

const sum = (bought: BookedOrder[], amount: (order: BookedOrder) => Money) => bought.reduce((all, order) => all + toCents(amount(order)), 0)
const spent = (bought: BookedOrder[]) => bought.reduce((all, order) => all + stillPaid(order), 0)

function summaryOf(user: Account, session: Session): SpendingSummary {
  const yesterday = dayOf(Date.now() - DAY)
  const bought = boughtBy(user, yesterday, session)
  const withCoupon = bought.filter((order) => Number(order.coupon_discount_price) > 0)
  const { accounts } = people(session)
  const below = accounts.filter((one) => spent(boughtBy(one, yesterday, session)) < spent(bought))
  return {
    day: 1 + daysTo(dayOf(Date.now())) - daysTo(dayOf(user.joinedAt)),
    yesterday,
    pay_price: toYuan(spent(bought)),
    pay_num: bought.reduce((all, order) => all + order.goods_num, 0),
    highest_price: toYuan(Math.max(0, ...bought.map((order) => spent([order])))),
    coupon_num: withCoupon.length,
    coupon_discount_price: toYuan(sum(withCoupon, (order) => order.coupon_discount_price)),
    member_discount_price: toYuan(sum(bought, (order) => order.member_deduction_price_count)),
    percentageRate: Math.round((below.length / accounts.length) * 100),
  }
}

/** Each card's ground, from its upper colour to its lower one. */
const grounds: Record<string, [from: string, to: string]> = {
  open_bg: ['#ff9a6c', '#f2444b'],
  day_bg: ['#5fb7ff', '#3a6df0'],
  total_bg: ['#ff8d7a', '#e5405e'],
  buy_bg: ['#3fc9a0', '#14876f'],
  high_bg: ['#ffb457', '#f0692c'],
  coupon_bg: ['#ff8fb0', '#d9417f'],
  member_bg: ['#a58bff', '#6445d4'],
}
const drawings: Record<string, string[]> = {
  index: ['🛍️', '🎁', '🧾'],
  day_icon: ['📅', '☀️', '🌱'],
  total: ['💰', '💳', '🪙'],
  buy: ['🛒', '🍊', '🎧'],
  high_icon: ['🏆', '✨', '⭐'],
  coupon_icon: ['🎫', '✂️', '🏷️'],
  member_icon: ['👑', '💎', '🎈'],
  rate_icon: ['🚀', '🌟', '☁️'],
}
const address = (name: string) => `/demo-media/summary/${name}.svg`
const pictures = Object.fromEntries([...Object.keys(grounds), ...Object.keys(drawings)].map((name) => [name, address(name)])) as SummaryPictures

const drawGround = ([from, to]: [string, string]) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 750 1300" preserveAspectRatio="xMidYMid slice">
<linearGradient id="g" x2=".3" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient><path fill="url(#g)" d="M0 0h750v1300H0z"/>
<g fill="#fff"><circle cx="690" cy="90" r="210" opacity=".1"/><circle cx="40" cy="560" r="130" opacity=".07"/><ellipse cx="375" cy="1290" rx="560" ry="260" opacity=".14"/></g></svg>`

const thing = (emoji: string, x: number, y: number, size: number, turn = 0) =>
  `<image href="${artwork(emoji)}" x="${x}" y="${y}" width="${size}" height="${size}" transform="rotate(${turn} ${x + size / 2} ${y + size / 2})"/>`
const drawThings = ([main, left, right]: string[], title = '') => `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="${title ? 760 : 480}" viewBox="0 ${title ? -280 : 0} 600 ${title ? 760 : 480}">
<ellipse cx="300" cy="440" rx="190" ry="26" opacity=".16"/>${thing(left!, 20, 60, 130, -14)}${thing(right!, 455, 120, 120, 12)}${thing(main!, 130, 90, 340)}
${title && `<g fill="#fff" font-family="PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif" text-anchor="middle"><text x="300" y="-160" font-size="84" font-weight="700" letter-spacing="6">${title}</text><text x="300" y="-84" font-size="34" opacity=".85">看看这些日子买了什么、省了多少</text></g>`}</svg>`

paint((url, response) => {
  const [, name = ''] = /^\/demo-media\/summary\/(\w+)\.svg$/.exec(url.pathname) ?? []
  const drawn = Object.hasOwn(grounds, name) ? drawGround(grounds[name]!) : Object.hasOwn(drawings, name) && drawThings(drawings[name]!, name === 'index' ? '我的账单' : '')
  if (!drawn) return false
  response.setHeader('content-type', 'image/svg+xml')
  response.setHeader('cache-control', 'max-age=3600')
  response.end(drawn)
  return true
})

serve($api.footprint.summary, (_, session) => ({ summary: summaryOf(member(session), session), pictures }))

serve($api.footprint.poster, (_, session) => {
  const user = member(session)
  const { day, pay_num, percentageRate } = summaryOf(user, session)
  const { name } = mallConfig(session).mall
  const line = (text: string, figure: string, y: number) =>
    drawText(text, { x: 375, y, size: 30, colour: '#666', isCentred: true }) + drawText(figure, { x: 375, y: y + 46, size: 64, colour: '#f2444b', weight: 700, isCentred: true })
  // What somebody has spent is nobody else's business.
  return printPoster([
    drawBox({ x: 0, y: 0, w: 750, h: 1334 }, '#f2444b'),
    drawBox({ x: 40, y: 40, w: 670, h: 1254, r: 32 }, '#fff'),
    drawPhoto(artwork('🛍️'), { x: 265, y: 80, w: 220, h: 220 }, session, 'contain'),
    drawText(`${user.nickname}的${name}账单`, { x: 375, y: 320, size: 40, weight: 700, width: 600, isCentred: true }),
    line('来到这里的第', `${day} 天`, 430),
    line('一共带回家', `${pay_num} 件`, 610),
    line('消费力度高于', `${percentageRate}% 的客户`, 790),
    drawBox({ x: 80, y: 990, w: 590, h: 1 }, '#e6e6e6'),
    drawPhoto(qrPicture(posterLink('/pages/index/index', session)), { x: 80, y: 1040, w: 200, h: 200 }, session),
    drawText('长按识别，一起来逛逛', { x: 310, y: 1084, size: 32 }),
    drawText(name, { x: 310, y: 1144, size: 26, colour: '#999' }),
  ])
})
