import type { ListPage } from '@/core/records/list'
import type { LotteryHall, LotteryItem, LotteryPage, LotteryRecord, LotteryResult, LuckyCodes } from '@/core/records/lottery'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { DrawnPoster } from './poster'
import { post, record, route, type Changed } from './route'

type Id = number | string

/** Goods that are drawn among all who hold a lucky code. */
export const lottery = {
  index: route<unknown, LotteryHall>('lottery/index'),
  list: route<{ page: number }, ListPage<LotteryItem>>('lottery/list'),
  detail: record<{ lottery_id: Id }, LotteryPage>('lottery/detail'),
  /** Takes part, once; whose link led here gets another code. */
  join: post<{ lottery_id: Id; invite_user_id?: Id }, Changed<LotteryPage>>('lottery/join'),
  /** `type` 1 running, 2 won, 3 not won. */
  prize: route<{ type: number; page: number }, ListPage<LotteryRecord>>('lottery/prize'),
  lucky_code: record<{ lottery_id: Id }, LuckyCodes>('lottery/lucky-code'),
  result: record<{ lottery_id: Id }, LotteryResult>('lottery/result'),
  rules: route<unknown, { rule: string }>('lottery/rules'),
  poster: record<{ goods_id?: Id }, PosterSetup>('lottery/poster'),
  poster_new: record<{ goods_id?: Id } & PosterChoice, DrawnPoster>('lottery/poster-new'),
  order_preview: post('lottery/order-preview'),
  order_submit: post('lottery/order-submit'),
}
