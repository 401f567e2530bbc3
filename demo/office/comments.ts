import { $api } from '@/core/backend/api'
import { example, pageOf, refuse, type Session } from '../frame'
import { chosenReviews, reviews, shelves, topFirst } from '../goods/goods'
import { checkSeen } from '../seen'
import { serveOwner } from '../staff/office'

/** What buyers say of all goods, the merchants' as well, the newest first. */
function reviewsIn(session: Session) {
  return shelves(session)
    .items.flatMap((item) => (reviews(session).get(item.id) ?? []).map((review) => ({ item, review })))
    .toSorted((a, b) => b.review.time.localeCompare(a.review.time))
}
const reviewOf = (id: string, session: Session) => reviewsIn(session).find(({ review }) => review.id === Number(id)) ?? refuse('评论不存在')

serveOwner($api.app_admin.comment_list, ({ score, is_reply, page }, session) => {
  const { top, hidden } = chosenReviews(session)
  const all = reviewsIn(session)
  const found = all.map(({ review }) => review).filter((one) => one.score === Number(score) && Boolean(one.reply_content) === (is_reply === '1'))
  const { list, pagination } = pageOf(topFirst(found, session), page)
  const rows = list.map(({ id, nickname, score, reply_content }) => {
    const { cover_pic, name } = all.find(({ review }) => review.id === id)!.item
    return { id, cover_pic, name, nickname, score, reply_content, is_top: top.has(id) ? 1 : 0, is_show: hidden.has(id) ? 0 : 1 } as const
  })
  return { list: rows, pagination }
})

serveOwner($api.app_admin.comment_detail, ({ id }, session) => {
  const { item, review } = reviewOf(id, session)
  const { score, content, pic_url, reply_content, attr_name } = review
  const attr_list = attr_name ? attr_name.split('，').map((text) => text.split('：')).map(([group = '', name = '']) => ({ attr_group_name: group, attr_name: name })) : []
  return {
    cover_pic: item.cover_pic, goods_name: item.name, attr_list, score: String(score), content, pic_url, reply_content,
    is_show: chosenReviews(session).hidden.has(review.id) ? 0 : 1,
  } as const
})

/** Puts a review among those that the mall has chosen, or takes it out. */
function mark(kind: 'top' | 'hidden', id: string, isOn: boolean, session: Session) {
  const { review } = reviewOf(id, session)
  const chosen = chosenReviews(session)[kind]
  if (isOn) chosen.add(review.id)
  else chosen.delete(review.id)
}
serveOwner($api.app_admin.comment_top, ({ id, is_top }, session) => mark('top', id, is_top === '1', session))
serveOwner($api.app_admin.comment_show, ({ id, is_show }, session) => mark('hidden', id, is_show === '0', session))

serveOwner($api.app_admin.comment_reply, ({ id, seen, reply_content }, session) => {
  const { review } = reviewOf(id, session)
  checkSeen(seen, review, (now) => `刚刚已经有人回复：${now.reply_content.slice(0, 40)}`, { reply_content })
  review.reply_content = reply_content.trim() || refuse('请输入回复内容')
})

example('/pages/app_admin/comment-detail/comment-detail', { id: 10100 })
