import { $api } from '@/core/backend/api'
import type { FootprintDay, FootprintGoods } from '@/core/records/footprint'
import { rememberedOf, type Footprint } from '../account/remembered'
import { member } from '../account/users'
import { serve, type Session } from '../frame'
import { dayOf } from '../periods'
import { activityGoods } from './activities'
import { findGoods, goodsCard } from './goods'

const PAGE = 7

function footprintRecord({ goods_id, sign }: Footprint, session: Session): FootprintGoods {
  const item = findGoods(goods_id, session)
  const { page_url = '', price = '' } = activityGoods(sign, session).find(({ id }) => id === goods_id) ?? goodsCard(item, session)
  const { cover_pic, name, goods_num, is_negotiable } = item
  return { goods_id, goodsWarehouse: { cover_pic, name }, page_url, goods_stock: goods_num, price, is_negotiable, sign }
}

serve($api.footprint.list, ({ start, end }, session) => {
  const days = new Map<string, FootprintDay>()
  for (const print of rememberedOf(member(session).id, session).footprints) {
    const date = dayOf(print.at)
    if (date < start || date > end) continue
    const day = days.get(date) ?? { date, goods: [] }
    days.set(date, day)
    day.goods.push(footprintRecord(print, session))
  }
  return { list: [...days.values()].slice(0, PAGE) }
})

serve($api.footprint.remove, ({ date, goods_id, sign = '' }, session) => {
  const remembered = rememberedOf(member(session).id, session)
  remembered.footprints = remembered.footprints.filter((one) => one.goods_id !== Number(goods_id) || one.sign !== sign || dayOf(one.at) !== date)
})
