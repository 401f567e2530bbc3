/*
 * Serves the two poster routes of goods: one tells the front end what a poster will say and which
 * choices it offers, the other draws it. Both build the same PosterInfo from the asked item and
 * the sharer, so the preview and the picture agree. The draw route then picks a ground and a
 * layout, whose parts printPoster waits for and stacks in list order. Activities reuse the pair
 * through servePosters and lay their own page, prices and sign over the item's.
 */
import { $api, type Route } from '@/core/backend/api'
import type { DrawnPoster } from '@/core/backend/api/poster'
import type { PosterChoice, PosterInfo, PosterSetup } from '@/core/records/poster'
import { atHost, example, serve, type Received, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import { findGoods, goodsPage } from '../goods/goods'
import { mallConfig } from '../config/mall'
import { cutToBox, drawBox, drawGround, drawPhoto, drawPill, drawPortrait, drawPrice, drawText, posterLink, printPoster, sharer, textWidth, type Box } from './posters'
import { qrPicture } from '../qr'

/**
 * The choices on offer, sent to the front end as they stand here. An image_style is also the
 * number of pictures it takes, and the setup route cuts that list by count, so it must run upwards
 * from '1'. The first colour is the fallback for an unknown one.
 */
const config = {
  color: ['#d8443c', '#c9643c', '#a8763e', '#4f8063', '#2f7d85', '#3f6fa8', '#6a5aa6', '#b04a72', '#3b4048'],
  image_style: ['1', '2', '3', '4', '5'],
  poster_style: ['1', '2', '3', '4'],
}

/** What stands on the poster of an item, or with other words and another link on that of anything else. */
const posterInfo = (item: Item, session: Session, more: Partial<PosterInfo> = {}): PosterInfo => {
  const { nickname, avatar } = sharer(session)
  return {
    nickname,
    avatar,
    goods_name: item.name,
    remark: '长按识别二维码查看',
    qr_code: qrPicture(posterLink(goodsPage(item), session)),
    multi_map: item.pic_url.map(({ pic_url }) => pic_url),
    sign: item.offer?.sign ?? '',
    is_negotiable: item.is_negotiable,
    negotiable_text: mallConfig(session).mall.setting.negotiable_text,
    min_price: item.price_min,
    max_price: item.price_max,
    ...more,
  }
}

/** Where the pictures stand, in columns of sixths and two rows. */
const cells: Record<number, [x: number, y: number, w: number, h: number][]> = {
  1: [[0, 0, 6, 2]],
  2: [[0, 0, 3, 2], [3, 0, 3, 2]],
  3: [[0, 0, 3, 2], [3, 0, 3, 1], [3, 1, 3, 1]],
  4: [[0, 0, 3, 1], [3, 0, 3, 1], [0, 1, 3, 1], [3, 1, 3, 1]],
  5: [[0, 0, 3, 1], [3, 0, 3, 1], [0, 1, 2, 1], [2, 1, 2, 1], [4, 1, 2, 1]],
}
const GAP = 6

async function drawPictures({ multi_map }: PosterInfo, { typesetting }: PosterChoice, box: Box, session: Session) {
  // Adding one GAP to the box before dividing lets each cell give up a GAP at its right and lower
  // edge and still end flush. With w 702 a column is 118, so two halves are 348 wide, at 24 and
  // 378, and the second ends at 726, the box's own edge.
  const [column, row] = [(box.w + GAP) / 6, (box.h + GAP) / 2]
  // An unknown arrangement falls back to one picture. Cells without a picture are dropped, which
  // keeps the index within multi_map; pictures beyond the cells are left out.
  const drawn = (cells[Number(typesetting)] ?? cells[1]!).slice(0, multi_map.length).map(([x, y, w, h], index) =>
    drawPhoto(multi_map[index]!, { x: box.x + x * column, y: box.y + y * row, w: w * column - GAP, h: h * row - GAP }, session),
  )
  // The white box lies beneath, so it shows through the gaps and in cells that stay empty.
  return drawBox(box, '#fff') + (await Promise.all(drawn)).join('')
}

/**
 * Words set before the price, by the sign of the activity. A sign that is not listed gets no
 * label.
 */
const labels: Partial<Record<string, (info: PosterInfo) => string>> = {
  pintuan: ({ people_num }) => String(people_num),
  integral_mall: ({ integral_num }) => `${integral_num}积分+`,
  step: ({ currency, unit }) => `${currency}${unit}+`,
  bargain: () => '最低',
  flash_sale: () => '抢购价',
}
/**
 * Gives the price text and its label, ready to spread into drawPrice. A negotiable item comes
 * first and shows words alone; drawPrice adds "￥" only to digits, dots and dashes, so such words
 * stay without it.
 */
function priceOf(info: PosterInfo) {
  if (Number(info.is_negotiable) === 1) return { text: info.negotiable_text || '价格面议' }
  // These activities show one price. Where it is missing, or the sign is another, the range below
  // takes over.
  const single = { step: info.price, lottery: info.price, bargain: info.bargain_min_price, flash_sale: info.min_price }[String(info.sign)]
  const ends = [info.min_price, info.max_price].filter((end) => end !== undefined)
  // Ends are compared as numbers, so '9.90' and 9.9 print once, while 88 and 128 give "88-128".
  // With neither end known the text is empty.
  const text = single ?? (Number(ends[0]) === Number(ends.at(-1)) ? ends[0] : ends.join('-'))
  return { text: String(text ?? ''), label: labels[info.sign ?? '']?.(info) }
}

const GIFT = '分享给你一件好物'

/**
 * Parts come lowest first and may still be loading. A slow picture keeps its place in the list, so
 * it cannot end up above what should cover it.
 */
type Layout = (info: PosterInfo, choice: PosterChoice, session: Session) => (string | Promise<string>)[]

const layouts: Record<number, Layout> = {
  // The card and the pictures share one clip, which rounds the pictures' upper corners only: they
  // end at 927, the card at 1238. The clip needs finished markup, hence the then.
  1: (info, choice, session) => [
    drawPortrait(info.avatar, 24, 96, 90, session),
    drawPill(info.nickname, { x: 138, y: 114, h: 54 }),
    drawPictures(info, choice, { x: 24, y: 225, w: 702, h: 702 }, session).then((drawn) =>
      cutToBox({ x: 24, y: 225, w: 702, h: 1013, r: 16 }, drawBox({ x: 24, y: 225, w: 702, h: 1013 }, '#fff'), drawn),
    ),
    drawText(info.goods_name, { x: 52, y: 955, size: 34, width: 400, lines: 2 }),
    drawPrice(priceOf(info).text, { ...priceOf(info), x: 52, y: 1145, width: 400 }),
    drawText(info.remark, { x: 52, y: 1159, size: 28, colour: '#999' }),
    drawPhoto(info.qr_code, { x: 468, y: 968, w: 230, h: 230 }, session),
  ],
  // The card starts at 694 and covers the lowest 56 units of the pictures, so it must follow them.
  // The wide space after the remark makes room in the pill for the arrow: nine signs of 24 from
  // 114 end at 330, and the arrow stands at 336.
  2: (info, choice, session) => [
    drawPictures(info, choice, { x: 0, y: 0, w: 750, h: 750 }, session),
    drawBox({ x: 24, y: 694, w: 702, h: 616, r: 16 }, '#fff'),
    drawText(info.goods_name, { x: 50, y: 730, size: 34, width: 650, lines: 2 }),
    drawPrice(priceOf(info).text, { ...priceOf(info), x: 50, y: 910, width: 650 }),
    '<path d="M50 980H700" stroke="#ddd" stroke-width="2" stroke-dasharray="10 8"/>',
    drawPortrait(info.avatar, 90, 1078, 96, session),
    drawText(info.nickname, { x: 212, y: 1105, size: 30, width: 210 }),
    drawPill(`${info.remark}　`, { x: 90, y: 1206, h: 52, r: 20 }),
    drawPhoto('/static/image/poster/three-arrow.png', { x: 120 + textWidth(info.remark, 24), y: 1225, w: 17, h: 15 }, session, 'contain'),
    drawPhoto(info.qr_code, { x: 430, y: 1052, w: 230, h: 230 }, session),
  ],
  // The heart follows the words by 12 units, measured with textWidth. Its text and size must match
  // those of the drawText before it, or the heart drifts.
  3: (info, choice, session) => [
    drawPortrait(info.avatar, 35, 40, 97, session),
    drawText(`${info.nickname}  ${GIFT}`, { x: 162, y: 70, size: 26, colour: '#fff' }),
    drawPhoto('/static/image/poster/three-love.png', { x: 174 + textWidth(`${info.nickname}  ${GIFT}`, 26), y: 77, w: 24, h: 24 }, session),
    drawPictures(info, choice, { x: 35, y: 175, w: 680, h: 680 }, session),
    drawText(info.goods_name, { x: 375, y: 883, size: 34, colour: '#fff', width: 600, isCentred: true }),
    drawPrice(priceOf(info).text, { ...priceOf(info), x: 375, y: 1001, width: 680, colour: '#fff', isCentred: true }),
    '<path d="M24 1056.5H726" stroke="#fff" stroke-opacity=".4"/>',
    drawPhoto(info.qr_code, { x: 130, y: 1080, w: 230, h: 230, r: 8 }, session),
    drawText(info.remark, { x: 390, y: 1177, size: 26, colour: '#fff' }),
  ],
  // The white disc is 110 wide and the portrait 100, which leaves a ring of 5 around it. The large
  // card must come before the words and pictures that stand on it.
  4: (info, choice, session) => [
    drawBox({ x: 30, y: 19, w: 110, h: 110, r: 55 }, '#fff'),
    drawPortrait(info.avatar, 35, 24, 100, session),
    drawPill(info.nickname, { x: 151, y: 47, h: 54 }),
    drawBox({ x: 24, y: 148, w: 702, h: 1150, r: 16 }, '#fff'),
    drawText(info.goods_name, { x: 52, y: 176, size: 34, width: 646, lines: 2 }),
    drawPrice(priceOf(info).text, { ...priceOf(info), x: 52, y: 338, width: 646 }),
    drawPictures(info, choice, { x: 50, y: 396, w: 650, h: 650 }, session),
    drawPhoto(info.qr_code, { x: 300, y: 1078, w: 150, h: 150 }, session),
    drawText(info.remark, { x: 375, y: 1250, size: 24, colour: '#999', isCentred: true, lineHeight: 1 }),
  ],
}

/** Draws a poster as the shopper chose it. Choices arrive from outside and count only where they are on offer. */
function drawPoster(info: PosterInfo, { color, style, typesetting, type }: Received<PosterChoice>, session: Session) {
  // drawGround writes the colour into the markup unescaped, so it is taken from the list and not
  // from the request.
  const colour = config.color.find((one) => one === color) ?? config.color[0]!
  const layout = layouts[Number(style)] ?? layouts[1]!
  return printPoster([drawGround(colour, Number(type) === 2), ...layout(info, { typesetting }, session)])
}

type Goods = { goods_id?: number | string }

/** Answers the pair of routes that sets up and draws a poster of goods. An activity puts its own page and prices on it. */
export function servePosters<Asked extends Goods>(
  setup: Route<Asked, PosterSetup>,
  draw: Route<Asked & PosterChoice, DrawnPoster>,
  more: (item: Item, session: Session, asked: Received<Asked>) => Partial<PosterInfo> & { page?: string } = () => ({}),
) {
  function infoFor(asked: Received<Asked>, session: Session) {
    const item = findGoods(asked.goods_id ?? 0, session)
    // The page only feeds the code and is taken out here, so that it does not travel on as part of
    // the info.
    const { page = goodsPage(item), ...own } = more(item, session, asked)
    // The activity's own values go last and win, even over the code made here.
    return posterInfo(item, session, { qr_code: qrPicture(posterLink(page, session)), ...own })
  }
  serve(setup, (asked, session) => {
    const info = infoFor(asked, session)
    // No arrangement is on offer that the pictures would not fill.
    return { config: { ...config, image_style: config.image_style.slice(0, info.multi_map.length) }, info }
  })
  // The info is built afresh from the item; of the request, only the choices and what identifies
  // the goods shape the picture.
  serve(draw, (asked, session) => drawPoster(infoFor(asked, session), asked, session))
}
servePosters($api.goods.poster, $api.poster.goods_new)

example('/pages/poster/goods', ({ host }) => {
  // The whole address is encoded, item included. goods_id is joined with "&", so atHost must
  // return an address that already has a query.
  const encoded = (route: string) => Buffer.from(`${atHost(route, host)}&goods_id=301`).toString('base64')
  return { poster_config: encoded($api.goods.poster), poster_generate: encoded($api.poster.goods_new) }
})
