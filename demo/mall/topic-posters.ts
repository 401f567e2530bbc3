/*
 * Lays out the poster of an article on a sheet of 750 by 1334 and serves it for the mall's topics.
 * articlePoster works from a finished card and a route, so it knows nothing of where the article
 * is stored; the route goes only into the QR code. That lets articles of shops use the same
 * layout.
 */
import { $api } from '@/core/backend/api'
import type { TopicItem } from '@/core/records/topic'
import { serve, type Session } from '../frame'
import { findStory, topicCard } from './topics'
import { drawBox, drawPhoto, drawPill, drawText, posterLink, printPoster } from '../posters/posters'
import { qrPicture } from '../qr'

/** The poster of an article that is read at `route`. */
export function articlePoster({ title, abstract, tag, pic_url, read_number }: TopicItem, route: string, session: Session) {
  // The first picture becomes the large one, so an article needs at least one. Up to two more
  // stand below it, and the rest are left out.
  const [first, ...others] = pic_url.map((picture) => picture.pic_url)
  const colour = tag?.extra_attributes?.color ?? '#ff8831'
  const small = others.slice(0, 2)
  // Both layouts of the pictures end at the same height, which keeps the abstract at 892 clear of
  // them: 306 + 560 = 866 for a large picture alone, or 306 + 360 = 666 and then a row from 676 to
  // 866. Two small ones of 290 start at 80 and 380 and end at 670, the right edge of the text.
  return printPoster([
    drawBox({ x: 0, y: 0, w: 750, h: 1334 }, colour),
    drawBox({ x: 0, y: 0, w: 750, h: 1334 }, '#fff', 'opacity=".82"'),
    drawBox({ x: 40, y: 40, w: 670, h: 1254, r: 32 }, '#fff'),
    drawText(title, { x: 80, y: 84, size: 44, weight: 700, width: 590, lines: 2 }),
    tag ? drawPill(tag.name, { x: 80, y: 232, h: 44, size: 24, r: 10, fill: colour, colour: '#fff' }) : '',
    drawText(`${read_number}人浏览`, { x: tag ? 250 : 80, y: 237, size: 24, colour: '#999' }),
    drawPhoto(first!, { x: 80, y: 306, w: 590, h: small.length ? 360 : 560, r: 20 }, session),
    ...small.map((address, index) => drawPhoto(address, { x: 80 + index * 300, y: 676, w: small.length === 1 ? 590 : 290, h: 190, r: 20 }, session)),
    drawText(abstract, { x: 80, y: 892, size: 28, colour: '#666', width: 590, lines: 3, lineHeight: 1.6 }),
    drawBox({ x: 80, y: 1050, w: 590, h: 1 }, '#e6e6e6'),
    drawPhoto(qrPicture(posterLink(route, session)), { x: 70, y: 1076, w: 180, h: 180 }, session),
    drawText('长按识别小程序码', { x: 280, y: 1112, size: 32 }),
    drawText('查看更多精彩内容', { x: 280, y: 1168, size: 26, colour: '#999' }),
  ])
}

serve($api.topic.poster, ({ id }, session) => articlePoster(topicCard(findStory(id), session), `/pages/topic/topic?id=${id}`, session))
