import type { WonGoods } from './checkout'

/** Games of chance that spend draws. */
export type GameSign = 'pond' | 'scratch'

export interface GameSetting {
  bg_pic: string
  /** Points for a draw once no free one is left. */
  deplete_integral_num: number
  /** Rich text. */
  rule?: string
}

/** A back end may leave out a count that is 0. */
export interface GameChances {
  /** How many draws the shopper's points allow. */
  oppty?: number
  /** How many of these draws are free. They are used first. */
  free_oppty?: number
}

export interface GamePrize {
  id: number
  name: string
  pic_url: string
}

export interface Game extends GameChances {
  setting: GameSetting
  /** What can be won; the nine-grid lottery shows its eight prizes clockwise from the upper left. */
  list: GamePrize[]
  logs: { id: number; create_time: string; user: string; name: string }[]
}

/** A prize without an `id` is found on the grid by its name. */
export type DrawnPrize = Pick<GamePrize, 'name'> & Partial<GamePrize>

/** What the back end has drawn, and the chances that are left. */
export interface GameDraw extends GameChances {
  prize: DrawnPrize
  /** False for "better luck next time", which would read as a prize without it. */
  is_win?: boolean
}

/** How a draw is answered; the prize comes by either name. */
export type GameAnswer = Omit<GameDraw, 'prize'> & { prize?: DrawnPrize; list?: DrawnPrize }

/** Something that was won. */
export interface GameRecord {
  id: number
  name: string
  created_at: string
  /** 4: redeemed by the shopper, others are sent. */
  type: number
  /** Whether the prize has reached the shopper: 0 or 1 in the nine-grid lottery, 1 or 2 with the scratch card. */
  status: number
  /** Of type 4: what the checkout needs. Without it, the mall's customer service hands the prize over. */
  goods?: WonGoods
}
