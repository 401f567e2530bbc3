/*
 * Serves the mall's topics and builds the cards and article bodies that shops' articles share. The
 * stories themselves are fixed data; what changes, the reads and the shoppers who keep a topic,
 * lies in `shelf` by session. That map is filled from the same stories, so looking up a found
 * story there succeeds. articleCard and articleBody take a story without its tag, because callers
 * look the tag up in their own list. An opened topic is its card, its body and the closing `more`
 * block together.
 */
import { $api } from '@/core/backend/api'
import type { DiyBlock, GoodsBlock } from '@/core/records/diy'
import type { TopicItem } from '@/core/records/topic'
import { member, visitor } from '../account/users'
import { example, isFound, keep, pageOf, refuse, serve, tell, type Session } from '../frame'
import { findGoods, goodsCard } from '../goods/goods'
import { forVisitor } from '../goods/member-price'
import { picture } from '../pictures'
import { posterLink } from '../posters/posters'
import { qrPicture } from '../qr'
import { stories, tags, type Story } from './data/topics'

/** How often each topic was read, and who keeps it. */
const shelf = keep(() => new Map(stories.map(({ id, read }) => [id, { read, lovers: new Set(id === 2 ? [1] : []) }])))

/**
 * Accepts numbers and text alike, and refuses when nothing fits, so callers needn't check for
 * undefined.
 */
export const findStory = (id: number | string) => stories.find((story) => story.id === Number(id)) ?? refuse('专题不存在或已删除')

/** An article of the mall or of a shop as lists show it. */
export function articleCard(
  { id, title, abstract, layout, proportion, shots, goods }: Omit<Story, 'tag'>,
  tag: { name: string; color: string } | undefined,
  read_number: number,
  session: Session,
): TopicItem {
  // In layout 1 the proportion sets the height for a width of 1308: 1 gives a square, 2 gives 872
  // (three to two), 3 gives 654 (two to one). A missing proportion counts as 3. Other layouts get
  // squares of 750. A shot that names its own w or h wins, since it is spread after the size.
  const size = layout === 1 ? { w: 1308, h: { 1: 1308, 2: 872, 3: 654 }[proportion ?? 3] } : { w: 750, h: 750 }
  return {
    id, title, abstract, proportion,
    tag: tag && { name: tag.name, extra_attributes: { color: tag.color } },
    layout_type: layout,
    pic_url: shots.map((look) => ({ pic_url: picture({ ...size, ...look }) })),
    goods_list: goods.map((one) => {
      // The goods pass through forVisitor with the session before their prices are read, so build
      // cards for each request and don't share them between sessions. Only these five fields go
      // out.
      const { id, name, cover_pic, price, original_price } = forVisitor(findGoods(one, session), session)
      return { id, name, cover_pic, price, original_price }
    }),
    read_number,
  }
}

export const topicCard = (story: Story, session: Session) =>
  articleCard(story, tags.find((one) => one.id === story.tag), shelf(session).get(story.id)!.read, session)

/** The topics that a shopper keeps, newest first. */
export const lovedTopics = (userId: number, session: Session) =>
  stories.filter(({ id }) => shelf(session).get(id)!.lovers.has(userId)).map((story) => topicCard(story, session))

/**
 * A part that isn't text describes a picture. Text that starts with '# ' becomes a heading without
 * those two characters: '# Tea' gives a heading 'Tea'. The space counts, so '#Tea' stays an
 * ordinary paragraph.
 */
const paragraph = (part: Story['text'][number]) => {
  if (typeof part !== 'string') return `<p style="margin:14px 0"><img src="${picture(part)}" style="border-radius:8px"></p>`
  return part.startsWith('# ')
    ? `<h2 style="margin:22px 0 6px;font-size:18px">${part.slice(2)}</h2>`
    : `<p style="margin:8px 0;font-size:16px;line-height:1.9;color:#444444">${part}</p>`
}

/** The text of an article, and the goods that it tells of. */
export function articleBody({ text, goods, video }: Omit<Story, 'tag'>, session: Session): DiyBlock[] {
  // Follows the order in which the article names its goods.
  const list = goods.map((id) => goodsCard(findGoods(id, session), session))
  const shop: GoodsBlock = {
    list, listStyle: list.length === 2 ? 2 : -1, goodsStyle: 1, textStyle: 1, fill: 1,
    showGoodsName: true, showGoodsPrice: true, isUnderLinePrice: true,
    showBuyBtn: true, buyBtn: 'text', buyBtnText: '去看看', buyBtnStyle: 3, buttonColor: '#ff4544',
    backgroundColor: '#f7f7f7', c_padding_top: 24, c_padding_lr: 24, c_padding_bottom: 24, c_border_top: 16, c_border_bottom: 16,
  }
  // The order here is the order on the page: text, film, goods. A story without a film or without
  // goods gets no such block at all, not an empty one.
  return [
    { id: 'image-text', data: { content: text.map(paragraph).join(''), bg: '' } },
    ...(video ? [{ id: 'video', data: { pic_url: picture({ of: '🍵', bg: 'sage', view: 'close', w: 1404, h: 790 }), url: video, hasAuto: 0, hasCycle: 0, c_padding_top: 12, c_padding_lr: 24, c_padding_bottom: 32, c_border_top: 16, c_border_bottom: 16 } }] : []),
    ...(list.length ? [{ id: 'mch-goods', data: shop }] : []),
  ]
}

/** Leads on from the end of an article. */
const more: DiyBlock = {
  id: 'rubik',
  data: {
    style: 0,
    height: 212,
    list: [{ pic_url: picture({ of: '📖', bg: 'cream', w: 1500, h: 424, title: '更多好读的', subtitle: '每周二，一篇新的' }) }],
    hotspot: [{ left: 0, top: 0, width: 750, height: 212, link: { value: '/pages/topic/list', open_type: 'navigate' } }],
  },
}

serve($api.topic.type, () => ({ list: tags.map(({ id, name }) => ({ id, name })) }))

serve($api.topic.list, ({ page, keyword, tag_id }, session) => {
  // A missing tag_id lets all tags through. The page is cut out before the cards are made, so
  // pictures and prices are worked out for the stories of that page only.
  const found = stories.filter(({ tag, title, abstract }) => (!tag_id || tag === Number(tag_id)) && isFound(keyword, title, abstract))
  return { list: pageOf(found, page, 5).list.map((story) => topicCard(story, session)) }
})

serve($api.topic.detail, ({ id }, session) => {
  const story = findStory(id)
  // This is the object in the map itself, so the increment below is stored without a set. It has
  // to come before topicCard, which reads the count again from the shelf.
  const kept = shelf(session).get(story.id)!
  kept.read++
  // Reading needs no account: without a visitor, is_favorite is 0.
  const user = visitor(session)
  return {
    detail: {
      ...topicCard(story, session),
      is_favorite: user && kept.lovers.has(user.id) ? 1 : 0,
      detail: [...articleBody(story, session), more],
      qr_code_url: qrPicture(posterLink(`/pages/topic/topic?id=${story.id}`, session)),
    },
  }
})

serve($api.topic.favorite, ({ id, is_favorite }, session) => {
  // An unknown topic is refused here, before the shopper is looked up or anything changes.
  const { lovers } = shelf(session).get(findStory(id).id)!
  const { id: userId } = member(session)
  // Only 'love' adds; any other value removes. Since the lovers are a Set, sending the same wish
  // twice changes nothing further.
  if (is_favorite === 'love') lovers.add(userId)
  else lovers.delete(userId)
  return tell(is_favorite === 'love' ? '收藏成功' : '取消收藏成功')
})

example('/pages/topic/topic', { id: 1 })
