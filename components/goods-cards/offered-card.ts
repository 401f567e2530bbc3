import { goodsPage } from '@/core/activities'
import { sendEarly } from '@/core/backend/call'
import { goodsCall } from '@/core/backend/first-calls'
import { afterPictures, atRest } from '@/core/base/painted'
import type { Goods, GoodsListItem } from '@/core/records/goods'
import { readAddress } from '@/core/screens/address'
import { prepareScreen } from '@/core/screens/files'
import type { Page } from '@/core/screens/page'
import { topPage } from '@/core/screens/stack'
import { useUser } from '@/core/store/user'
import { isForMembers } from './goods-texts'

let isPrepared = false

const GOODS = '/pages/goods/goods'

/** Fetches the goods page once a page with goods has come and nothing scrolls. */
export function prepareGoodsPage() {
  if (isPrepared) return
  isPrepared = true
  afterPictures(() => void atRest().then(() => prepareScreen(GOODS)))
}

/** Lends the tapped card to the page that it opens, which shows it at once, and asks for its record while the page's code comes. */
export function offerCard(card: GoodsListItem) {
  const page = topPage.value
  if (page) page.lent = { ...page.lent, card }
  const { route, query } = readAddress(goodsPage(card))
  if (route !== GOODS) return
  const { url, data } = goodsCall(query)
  const { accessToken: token, tempParentId: inviter } = useUser()
  void sendEarly(url, data, { token, inviter }).catch(() => {})
}

/** The card of the item that this page is opened for, if one was tapped. */
export function offeredCard(page: Page): GoodsListItem | undefined {
  const card = page.offered<GoodsListItem>('card')
  return card && String(card.id) === (page.query.id ?? page.query.goods_id) ? card : undefined
}

/** As much of a goods record as its card tells. */
export function goodsOfCard({ cover_pic, level_price, is_negotiable, sales, ...card }: GoodsListItem): Partial<Goods> {
  const { name, subtitle, price, original_price, unit, is_sales } = card
  return {
    name, subtitle, price, original_price, unit, is_sales,
    sales: sales as number,
    pic_url: [{ pic_url: cover_pic }],
    level_show: isForMembers(card) ? 1 : 0,
    is_negotiable: is_negotiable ?? 0,
    ...(level_price !== undefined && { price_member_min: level_price, price_member_max: level_price }),
  }
}
