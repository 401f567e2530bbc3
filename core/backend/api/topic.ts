import type { TopicDetail, TopicItem, TopicTag } from '@/core/records/topic'
import { post, record, route } from './route'

type Id = number | string

export const topic = {
  /** The tags by which topics can be filtered. */
  type: route<unknown, { list: TopicTag[] }>('topic/type'),
  list: route<{ page: number; keyword: string; tag_id: Id }, { list: TopicItem[] }>('topic/list'),
  detail: record<{ id: Id }, { detail: TopicDetail }>('topic/detail'),
  favorite: post<{ id: Id; is_favorite: 'love' | 'no_love' }>('topic/favorite'),
  poster: record<{ id: Id }, { pic_url: string }>('topic/poster'),
}
