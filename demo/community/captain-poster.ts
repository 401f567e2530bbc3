/*
 * Puts together the poster with which an activity is shared, and draws it. setupOf gathers the
 * choices, the captain, the goods and the QR code; the poster endpoint returns that as it is, and
 * poster_share calls it again to draw from the same data and to check the choices against it. The
 * drawing uses fixed coordinates on a ground 750 wide and 1040 high, with a white card inside, so
 * its parts depend on each other's positions.
 */
import { $api } from '@/core/backend/api'
import type { CommunityPosterSetup } from '@/core/records/community'
import { visitor } from '../account/users'
import { example, serve, type Session } from '../frame'
import { mallConfig } from '../config/mall'
import { artwork } from '../pictures'
import { cutToBox, drawBox, drawGround, drawPhoto, drawPortrait, drawText, posterLink, printPoster, sharer } from '../posters/posters'
import { qrPicture } from '../qr'
import { activityRecord, findActivity, goodsOf, pricedItem } from './activities'
import { captainOf, captainRecord } from './captains'

type Subject = { activity_id: string; middleman_id: string }

const picturesOf = (session: Session) => mallConfig(session).__wxapp_img.community!

/** What stands on the poster of an activity, with the captain to whom its code leads. */
function setupOf({ activity_id, middleman_id }: Subject, session: Session): Required<CommunityPosterSetup> & { config: { color: string[] } } {
  const activity = findActivity(activity_id, session)
  // Without a usable id the visitor stands in, if a captain. An id that is given but belongs to no
  // approved captain does not fall back to the visitor: the poster then names nobody and its link
  // carries 0.
  const captain = captainOf(Number(middleman_id) || visitor(session)?.id, session)
  const { avatar } = sharer(session)
  const page = `/plugins/community/activity/activity?id=${activity.id}&middleman_id=${captain?.user_id ?? 0}`
  return {
    config: {
      color: ['#ffd9c0', '#ffe699', '#c4ead3', '#c3def6', '#dcd0f5', '#fbcfd9'],
      activity_poster_style: ['1', '2', '3', '4'],
      image_bg: picturesOf(session).poster_bg!,
    },
    middleman: { ...captainRecord(captain, session), ...(!captain && { avatar, location: '' }) },
    activity: {
      ...activityRecord(activity, session, captain?.user_id),
      goods_list: goodsOf(activity, captain?.user_id, session).map((item) => {
        // The activity's price stands beside the item's own, which the poster strikes through.
        const { cover_pic, name, price } = pricedItem(activity, item)
        return { cover_pic, name, price, original_price: item.price }
      }),
      qrcode: qrPicture(posterLink(page, session)),
    },
  }
}

/** By style: the colour of its prices, and what stands in its head. */
const looks = [['#ff4f4c', '🧺'], ['#1b9a78', '🥬'], ['#f58a1f', '🍊'], ['#3d73e0', '🥚']] as const
type Goods = CommunityPosterSetup['activity']['goods_list'][number]

/** One or two items stand upright, more of them beside their pictures in two columns. */
function drawGoods(list: Goods[], accent: string, session: Session): Promise<string>[] {
  // A single item takes the whole width of 602; from two on there are two columns of 293 with a
  // gap of 16.
  const columns = list.length === 1 ? 1 : 2
  const rows = Math.ceil(list.length / 2)
  // The rows share a height of 428: one row has 428, two have 206 each, three have 132. Six items
  // are the most that fit, as a fourth row would leave 95 for pictures 120 high.
  const [w, h] = [(602 - 16 * (columns - 1)) / columns, (428 - 16 * (rows - 1)) / rows]
  return list.map(async ({ cover_pic, name, price, original_price }, at) => {
    // Fills row by row. The fifth of five items has index 4 and so stands at x 74, y 352 + 2 * 148
    // = 648.
    const [x, y] = [74 + (at % 2) * (w + 16), 352 + Math.floor(at / 2) * (h + 16)]
    const [now, before] = [{ size: 28, weight: 600, colour: accent }, { size: 20, colour: '#999', more: 'text-decoration="line-through"' }]
    if (list.length <= 2) {
      // Picture and texts are centred on the middle of the column; the picture's 280 just fit into
      // 293.
      const middle = x + w / 2
      return [
        await drawPhoto(cover_pic, { x: middle - 140, y, w: 280, h: 280, r: 12 }, session),
        drawText(name, { x: middle, y: y + 288, size: 24, width: w, isCentred: true }),
        drawText(`￥${price}`, { x: middle, y: y + 322, isCentred: true, ...now }),
        drawText(`￥${original_price}`, { x: middle, y: y + 362, isCentred: true, ...before }),
      ].join('')
    }
    // Centres the picture in its row, which leaves 6 above and below with three rows. The texts
    // are placed from the same top.
    const top = y + (h - 120) / 2
    return [
      await drawPhoto(cover_pic, { x, y: top, w: 120, h: 120, r: 12 }, session),
      drawText(name, { x: x + 134, y: top - 4, size: 24, width: w - 134, lines: 2, lineHeight: 1.3 }),
      drawText(`￥${price}`, { x: x + 134, y: top + 58, ...now }),
      drawText(`￥${original_price}`, { x: x + 134, y: top + 94, ...before }),
    ].join('')
  })
}

serve($api.community.poster, setupOf)

serve($api.community.poster_share, ({ color, style, type, ...subject }, session) => {
  const { config, middleman: captain, activity } = setupOf(subject, session)
  // Choices arrive from outside and count only where they are on offer.
  const chosen = config.activity_poster_style.includes(style) ? Number(style) : 1
  // Styles count from 1 and looks from 0, so style 3 takes the third entry, the orange one.
  const [accent, thing] = looks[chosen - 1]!
  const { province, city, district, location, detail } = captain
  // Where city and province have the same name it is printed once. Without a captain all three are
  // empty, and the sentence on the poster leaves the place out.
  const address = `${city === province ? '' : province}${city}${district}`
  // Style 1 has the code on the right, from 516 to 676, with the text starting at 74. The others
  // have the code on the left, ending at 234, and the text from 258.
  const [codeX, textX] = chosen === 1 ? [516, 74] : [74, 258]
  const told = [`结束时间：${activity.end_at}`]
  // Replaces the single line by three: captain, end time, address. The spread is read before
  // splice empties the list, so the end time survives in the middle.
  if (captain.id) told.splice(0, 1, `团长：${captain.nickname}`, ...told, `提货地址：${address}${detail}`)
  const card = { x: 50, y: 40, w: 650, h: 960, r: 24 }
  // A colour that isn't offered gives way to the first one.
  const plain = drawGround(config.color.find((one) => one === color) ?? config.color[0]!, false, 1040)
  // Listed from back to front: ground, card, head, then what stands on them.
  return printPoster(
    [
      Number(type) === 3 ? drawPhoto(config.image_bg, { x: 0, y: 0, w: 750, h: 1040 }, session) : plain,
      drawBox(card, '#fff'),
      drawPhoto(picturesOf(session)[`style${chosen}`]!, { x: 50, y: 40, w: 650, h: 200 }, session).then((head) => cutToBox(card, head)),
      drawPhoto(artwork(thing), { x: 515, y: 55, w: 150, h: 150 }, session, 'contain'),
      drawPortrait(captain.avatar, 74, 262, 72, session),
      drawText(`我${address && `在${address}${location}`}发现了一个超划算的团购！`, { x: 162, y: 258, size: 24, width: 514, lines: 2, lineHeight: 1.6 }),
      ...drawGoods(activity.goods_list.slice(0, 6), accent, session),
      '<path d="M74 800H676" stroke="#ddd" stroke-width="2" stroke-dasharray="8 8"/>',
      drawPhoto(activity.qrcode, { x: codeX, y: 822, w: 160, h: 160 }, session),
      ...told.map((text, at) => drawText(text, { x: textX, y: 822 + at * 42, size: 24, width: 418, lines: 2 })),
    ],
    1040,
  )
})

example('/plugins/community/poster/poster', { activity_id: 1, middleman_id: 7 })
