import type { Article, ArticleLine } from '@/core/records/article'
import { record, route } from './route'

export const article = {
  list: route<{ page: number }, { list: ArticleLine[]; pagination: { page_count: number } }>('article/list'),
  detail: record<{ id: number | string }, Article>('article/detail'),
}
