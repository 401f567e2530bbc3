import type { Flag } from '@/core/records/order'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { MonthDay, PeriodRecord, WeeklyGoods } from '@/core/records/weekly-buy'
import type { DrawnPoster } from './poster'
import { post, record, route, type Changed } from './route'

type Id = number | string
type Issue = { id: Id; week_number: Id }

/** Periodic purchases. */
export const weekly_buy = {
  detail: record<{ id: Id }, { detail: WeeklyGoods }>('weekly_buy/detail'),
  /** The days of a month on which an item is delivered; with `is_view` 1 `date` explains them, otherwise one can be chosen. */
  days: route<{ id: Id; week_key?: string; is_view?: Flag | string }, { days: MonthDay[]; date: string }>('weekly_buy/days'),
  rules: route<unknown, { rules: string }>('weekly_buy/rules'),
  poster_config: record<{ goods_id?: Id }, PosterSetup>('weekly_buy/poster-config'),
  poster_generate: record<{ goods_id?: Id } & PosterChoice, DrawnPoster>('weekly_buy/poster-generate'),
  /** One issue of an order. `admin` 1 asks as the shop, for any buyer's. */
  issue: record<Issue & { admin?: Flag }, PeriodRecord>('weekly_buy/issue'),
  /** The issue has arrived. */
  confirm: post<Issue, Changed<PeriodRecord>>('weekly_buy/confirm'),
  /** 1 puts an issue off to the end of the cycle, 0 takes that back. */
  delay: post<Issue & { is_delay: Flag }, Changed<PeriodRecord>>('weekly_buy/delay'),
  order_preview: post('weekly_buy/order-preview'),
  order_submit: post('weekly_buy/order-submit'),
}
