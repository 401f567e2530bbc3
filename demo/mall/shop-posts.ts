/*
 * Answers requests for the articles of merchant shops: their tags, lists, single articles and
 * posters. postCard gives a post the shape of a mall topic through articleCard and adds the shop's
 * number, so list, article and poster show the same fields. Requests for one article go through
 * postOf first, which ties the post to the shop asked for. The read counts lie in `reads` by
 * session, and only opening an article raises them.
 */
import { $api } from '@/core/backend/api'
import { example, isFound, keep, pageOf, refuse, serve, type Session } from '../frame'
import { posterLink } from '../posters/posters'
import { qrPicture } from '../qr'
import { articlePoster } from './topic-posters'
import { posts, postTags, type Post } from './data/shop-posts'
import { findShop } from '../goods/shops'
import { articleBody, articleCard } from './topics'

/** How often each post was read. */
const reads = keep(() => new Map(posts.map(({ id, read }) => [id, read])))

const postCard = (post: Post, session: Session) =>
  ({ ...articleCard(post, postTags.find(({ id }) => id === post.tag), reads(session).get(post.id)!, session), mch_id: post.mch_id })

/**
 * Both numbers must fit: a post that exists but belongs to another shop gets the same refusal as
 * one that doesn't exist. The ids arrive as text, hence Number before the strict comparison.
 */
const postOf = ({ id, mch_id }: { id: string; mch_id: string }, session: Session) => {
  const shop = findShop(mch_id, session)
  return posts.find((post) => post.id === Number(id) && post.mch_id === shop.mch_id) ?? refuse('内容不存在或已删除')
}
const pageOfPost = ({ id, mch_id }: Post) => `/plugins/mch/shop/weitao-detail?id=${id}&mch_id=${mch_id}`

serve($api.mch.diy_tags, ({ mch_id }) => ({ list: postTags.filter((tag) => tag.mch_id === Number(mch_id)).map(({ id, name }) => ({ id, name })) }))

serve($api.mch.weitao_list, ({ mch_id, page, keyword, tag_id }, session) => {
  const shop = findShop(mch_id, session)
  const found = posts.filter(
    (post) => post.mch_id === shop.mch_id && (!tag_id || post.tag === Number(tag_id)) && isFound(keyword, post.title, post.abstract),
  )
  return { list: pageOf(found, page, 5).list.map((post) => postCard(post, session)) }
})

serve($api.mch.weitao_detail, (asked, session) => {
  const post = postOf(asked, session)
  // Counted before the card is built, so readers find their own visit in the number: 10 stored
  // reads are shown as 11. The map is filled from the same `posts`, so a found post has its entry.
  reads(session).set(post.id, reads(session).get(post.id)! + 1)
  return {
    detail: { ...postCard(post, session), detail: articleBody(post, session), qr_code_url: qrPicture(posterLink(pageOfPost(post), session)) },
  }
})

serve($api.mch.weitao_poster, (asked, session) => {
  const post = postOf(asked, session)
  return articlePoster(postCard(post, session), pageOfPost(post), session)
})

example('/plugins/mch/shop/weitao', { mch_id: 1 })
example('/plugins/mch/shop/weitao-detail', { id: 1, mch_id: 1 })
