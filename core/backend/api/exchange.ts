import type { ExchangeReward, ExchangeSetting, GiftCard, GivenGiftCard, OwnedGiftCard, RedeemedCode, RedeemResult } from '@/core/records/exchange'
import type { ListPage } from '@/core/records/list'
import type { DrawnPoster } from './poster'
import { post, record, route, type Changed } from './route'

type Id = number | string

/** Gift cards, and the codes by which goods are had for them. */
export const exchange = {
  setting: route<unknown, ExchangeSetting>('exchange/setting'),
  /** Redeems a code, once. */
  redeem: post<{ code: string }, Changed<RedeemResult>>('exchange/redeem'),
  log: route<{ page: number }, ListPage<RedeemedCode>>('exchange/log'),
  rewards: route<{ code: string }, { list: ExchangeReward[] }>('exchange/rewards'),
  exchange_preview: post('exchange/exchange-preview'),
  exchange_submit: post('exchange/exchange-submit'),

  /** The gift cards that somebody holds. */
  cards: route<{ page: number }, ListPage<OwnedGiftCard>>('exchange/cards'),
  card: record<{ id: Id }, GiftCard>('exchange/card'),
  /** What a link gives away, and taking it. */
  given: record<{ token: string }, GivenGiftCard>('exchange/given'),
  receive: post<{ token: string }, GivenGiftCard | null>('exchange/receive'),
  poster: record<{ id: Id }, DrawnPoster>('exchange/poster'),
}
