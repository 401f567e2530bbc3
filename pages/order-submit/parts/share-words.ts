import type { PayResult } from '@/core/records/checkout'

type Settings = Record<string, any>

/** The condition that the buyer met: words, and an amount that stands out. */
export function conditionOf(
  condition: PayResult['becomeCondition'],
  { auto_share_val, total_consume, share_goods_status }: Settings,
): { text: string; amount?: string } {
  if (condition === 'one_consume') return { text: '您单次消费满', amount: `￥${auto_share_val ?? 0}` }
  if (condition === 'total_consume') return { text: '您累计消费满', amount: `￥${total_consume ?? 0}` }
  if (condition !== 'buy_goods') return { text: '' }
  return { text: { 2: '您已购买指定商品', 3: '您已购买指定分类商品' }[Number(share_goods_status)] ?? '' }
}

export const isAutomatic = ({ share_condition }: Settings) => share_condition === 5

/** What the buyer has become or may become. */
export function outcomeOf(settings: Settings, custom: Settings): string {
  const { is_condition, share_goods_status } = settings
  // 1: any goods count, and `conditionOf` has no words for them.
  const startsAnew = is_condition === 0 || share_goods_status === 1
  const word = custom.words?.share_name
  return `${startsAnew ? '您' : ''}${isAutomatic(settings) ? '已自动成为' : '可申请成为'}${word?.name || word?.default || '分销商'}`
}
