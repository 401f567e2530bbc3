import { $api } from '@/core/backend/api'
import { example, pageOf, refuse, serve } from '../frame'
import { fullReduce } from './data/goods'
import { goodsCard, shelves } from './goods'

serve($api.full_reduce.goods, ({ activity_id, keyword = '', page }, session) => {
  if (activity_id && Number(activity_id) !== fullReduce.id) refuse('活动已结束')
  const word = keyword.toLowerCase()
  const found = shelves(session).items.filter(
    ({ goods_activity, name, subtitle }) => goods_activity?.full_reduce?.id === fullReduce.id && `${name}${subtitle}`.toLowerCase().includes(word),
  )
  return { ...pageOf(found.map((item) => goodsCard(item, session)), page), full_reduce: fullReduce }
})

example('/pages/full_reduce/index/index', { activity_id: fullReduce.id })
example('/pages/full_reduce/search/search', { activity_id: fullReduce.id })
