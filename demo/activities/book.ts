import { $api } from '@/core/backend/api'
import type { BookGoods } from '@/core/records/book'
import type { GoodsListItem } from '@/core/records/goods'
import type { SelectDate } from '@/core/records/order'
import { example, keep, refuse, serve, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import type { Item } from '../goods/data/build'
import { addShelf, card, findGoods, goodsRecord } from '../goods/goods'
import { stores } from '../mall/stores'
import { isBooked, storesOf } from '../orders/delivery'
import { sellBy } from '../orders/checkout'
import { orders } from '../orders/orders'
import { servePosters } from '../posters/goods-posters'
import { PLACES, services as data } from './data/book'

const PAGE = '/plugins/book/goods/goods'
const CAMP = 807

const always = () => ({ number: 1, from: 0, until: Infinity })
const services = keep(() =>
  structuredClone(data).map((item): Item => ({ ...item, offer: { sign: 'booking', page: PAGE, goods_id: item.id, period: always } })),
)
addShelf((id, session) => services(session).find((item) => item.id === id))

const bookable = (session: Session): Item[] => [...services(session), findGoods(CAMP, session)]
const find = (id: number | string, session: Session) => bookable(session).find((item) => item.id === Number(id)) ?? refuse('这件商品不能预约')

sellsAs('booking', (session) =>
  bookable(session).map((item): GoodsListItem => ({ ...card(item, session), sign: 'booking', page_url: `${PAGE}?goods_id=${item.id}` })),
)

serve($api.book.detail, ({ goods_id, latitude, longitude }, session) => {
  const item = find(goods_id, session)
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

/** The days of a booking, nights without that of leaving. */
const daysOf = ({ new_before, new_after, day }: SelectDate) => {
  const from = Date.parse(new_before ?? '')
  return Array.from({ length: Math.max(1, Number(day)) }, (_, at) => new Date(from + at * 86400_000)).flatMap((one) =>
    from && new_after ? one.toISOString().slice(0, 10) : [],
  )
}

sellBy('booking', {
  sendTypes: [1],
  takesForms: true,
  uses({ lines }, _, session) {
    for (const { item, row, num, booked } of lines) {
      find(item.id, session)
      if (!isBooked(item) || !booked) continue
      for (const day of daysOf(booked)) {
        const taken = orders(session)
          .filter(({ cancel_status, select_date }) => cancel_status !== 1 && select_date && daysOf(select_date).includes(day))
          .flatMap((order) => order.taken.filter(({ row_id }) => row_id === row.id))
          .reduce((sum, one) => sum + one.num, num)
        if (taken > PLACES) refuse(`${day} 已经约满，请换一天`)
      }
    }
    return undefined
  },
  order: () => ({ sign: 'booking' }),
})

example(PAGE, { goods_id: 9201 })
