import { $api, type Route } from '@/core/backend/api'
import type { PosterRoute } from '@/core/backend/api/poster'
import type { PosterSetup } from '@/core/records/poster'
import { fromBase64, type Query } from '@/core/screens/address'

type Pair = [setup: Route<any, PosterSetup>, draw: PosterRoute]

/** The routes that set up and draw the posters of the mall's goods pages. */
const pairs: Pair[] = [
  [$api.goods.poster, $api.poster.goods_new],
  [$api.pt.poster_config, $api.pt.poster_generate],
  [$api.book.poster_config, $api.book.poster_generate],
  [$api.advance.poster_config, $api.advance.poster_generate],
  [$api.weekly_buy.poster_config, $api.weekly_buy.poster_generate],
  [$api.bargain.poster_config, $api.bargain.poster_generate],
  [$api.integral_mall.poster, $api.integral_mall.poster_new],
  [$api.lottery.poster, $api.lottery.poster_new],
]

/** All that may stand behind a route. Anything else could name a second one, and some back ends would call that. */
const subject = /^(&(goods_id|pintuan_id)=\d+)*$/

const isOf = (route: string, address: string) => address.startsWith(route) && subject.test(address.slice(route.length))

/**
 * The pair of addresses that an address names in Base64. They are called in the visitor's name, and anybody can write a
 * link, so that any other than the goods pages' own is none.
 */
export function posterPair({ poster_config = '', poster_generate = '' }: Query): Pair | undefined {
  const [setup, draw] = [poster_config, poster_generate].map((text) => fromBase64(text) ?? '')
  return pairs.some(([first, second]) => isOf(first, setup!) && isOf(second, draw!)) ? [setup!, draw!] : undefined
}
