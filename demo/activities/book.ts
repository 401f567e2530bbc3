import { $api } from '@/core/backend/api'
import type { BookGoods } from '@/core/records/book'
import type { GoodsListItem } from '@/core/records/goods'
import { SendBy } from '@/core/records/order'
import { example, keep, refuse, serve, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import type { Item } from '../goods/data/build'
import { addShelf, findGoods, goodsCard, goodsRecord } from '../goods/goods'
import { stores } from '../config/stores'
import { storesOf } from '../orders/delivery'
import { sellBy } from '../orders/checkout'
import { servePosters } from '../posters/goods-posters'
import { bookableServices } from './data/book'

const PAGE = '/plugins/book/goods/goods'
const CAMP = 807

const always = () => ({ number: 1, from: 0, until: Infinity })
const services = keep(() =>
  structuredClone(bookableServices).map((item): Item => ({ ...item, offer: { sign: 'booking', page: PAGE, goods_id: item.id, period: always } })),
)
addShelf((id, session) => services(session).find((item) => item.id === id))

const bookable = (session: Session): Item[] => [...services(session), findGoods(CAMP, session)]
const findBookable = (id: number | string, session: Session) => bookable(session).find((item) => item.id === Number(id)) ?? refuse('这件商品不能预约')

sellsAs('booking', (session) =>
  bookable(session).map((item): GoodsListItem => ({ ...goodsCard(item, session), sign: 'booking', page_url: `${PAGE}?goods_id=${item.id}` })),
)

serve($api.book.detail, ({ goods_id, latitude, longitude }, session) => {
  const item = findBookable(goods_id, session)
  const away = (store: { latitude: string; longitude: string }) =>
    Math.hypot(Number(store.latitude) - Number(latitude), Number(store.longitude) - Number(longitude))
  const near = storesOf(item.mch_id, [item]).toSorted((a, b) => away(a) - away(b))
  const list: BookGoods = {
    ...goodsRecord(item, session, 'booking'),
    goods_id: item.id,
    store: near.map(({ id }) => stores.find((one) => one.id === id)!).map(({ id, name, address, time }) => ({ id, name, address, time })),
    // The form is the mall's own; here nothing but the days is asked for.
    form_config: item.form_config && { ...item.form_config, customization_status: 0 },
  }
  return { list }
})
servePosters($api.book.poster_config, $api.book.poster_generate, ({ id }) => ({ page: `${PAGE}?goods_id=${id}`, sign: 'booking' }))

sellBy('booking', {
  sendTypes: [SendBy.pickup],
  takesForms: true,
  uses({ lines }, _, session) {
    for (const { item } of lines) findBookable(item.id, session)
    return undefined
  },
  order: () => ({ sign: 'booking' }),
})

example(PAGE, { goods_id: 9201 })
