import type { BookGoods } from '@/core/records/book'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

/** Reservations. */
export const book = {
  /** An item, with the stores where it can be booked, the nearest first. */
  detail: route<{ goods_id: number | string; latitude: number; longitude: number }, { list: BookGoods }>('book/detail'),
  poster_config: record<{ goods_id?: number | string }, PosterSetup>('book/poster-config'),
  poster_generate: record<{ goods_id?: number | string } & PosterChoice, DrawnPoster>('book/poster-generate'),
  order_preview: post('book/order-preview'),
  order_submit: post('book/order-submit'),
}
