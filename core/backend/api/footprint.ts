import type { FootprintDay, Summary } from '@/core/records/footprint'
import type { ListPage } from '@/core/records/list'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

export const footprint = {
  /** What was looked at from one day to another, both included, the latest day first. A page holds whole days. */
  list: route<{ start: string; end: string }, ListPage<FootprintDay>>('footprint/list'),
  remove: post<{ date: string; goods_id: number | string; sign?: string }>('footprint/remove'),
  summary: route<unknown, Summary>('footprint/summary'),
  poster: record<unknown, DrawnPoster>('footprint/poster'),
}
