import { endText } from '@/components/community/texts'
import type { CaptainGoods, CommunityActivity } from '@/core/records/community'

/** A list of goods for the neighbours' chat, below which they write what they want. */
export function chatText(activity: Pick<CommunityActivity, 'title' | 'end_at'>, list: CaptainGoods[]): string {
  const end = endText(activity)
  const onSale = list.filter((goods) => goods.switch === 1 && goods.goods_stock > 0)
  return [
    `【${activity.title}】`,
    ...(end ? [`${end.slice(5, 16)} 截单`] : []),
    ...onSale.map(({ name, min_price }, at) => `${at + 1}. ${name} ￥${min_price}`),
    '—— 接龙 ——',
    '1. ',
  ].join('\n')
}
