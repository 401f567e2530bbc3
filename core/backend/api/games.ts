import type { Game, GameAnswer, GameRecord, GameSign } from '@/core/records/games'
import type { ListPage } from '@/core/records/list'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

const game = (sign: GameSign) => ({
  index: record<unknown, Game>(`${sign}/index`),
  /** Draws, once for each token; asked again with the same one it answers the same prize. */
  draw: post<{ token?: string }, GameAnswer>(`${sign}/draw`),
  prize: route<{ page: number }, ListPage<GameRecord>>(`${sign}/prize`),
  poster: record<unknown, DrawnPoster>(`${sign}/poster`),
  order_preview: post(`${sign}/order-preview`),
  order_submit: post(`${sign}/order-submit`),
})

/** Two games with the same rules: the nine-grid lottery and the scratch card. */
export const pond = game('pond')
export const scratch = game('scratch')
