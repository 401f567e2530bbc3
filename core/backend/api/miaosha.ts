import type { ListPage } from '@/core/records/list'
import type { SeckillGoods, SeckillItem, SeckillSlots } from '@/core/records/miaosha'
import { record, route } from './route'

/** Seckill. */
export const miaosha = {
  /** Today's rounds. */
  time_list: route<unknown, SeckillSlots>('miaosha/time-list'),
  /** The goods of a round; `type` 1 one of today's, 2 the next day's first, whose `open_time` is 0. */
  goods: route<{ open_time: number | string; type: number; page: number }, ListPage<SeckillItem>>('miaosha/goods'),
  detail: record<{ id: number | string }, { goods: SeckillGoods }>('miaosha/detail'),
}
