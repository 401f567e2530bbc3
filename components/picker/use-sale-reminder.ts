import { computed, toValue, type MaybeRefOrGetter } from 'vue'
import { $goodsRemind } from '@/core/use/goods-remind'

/** What the sale-start reminder needs to know of its page. */
export interface RemindParams {
  /** Seconds until the sale starts. */
  sell_time: number
  goods_id: number
  template_message_list?: string[]
  buy_text?: string
}

/** With fewer seconds than these left until the sale, a reminder would come too late. */
const REMIND_BEFORE = 300

function remindText(sellTime: number, buyText = '立即购买'): string {
  if (sellTime > REMIND_BEFORE) return '开售提醒我'
  return sellTime > 0 ? '即将开售' : buyText
}

/** The buy button of goods that are not on sale yet: its words, and what a tap does until then. */
export function useSaleReminder(params: MaybeRefOrGetter<RemindParams>) {
  const buttonText = computed(() => remindText(toValue(params).sell_time, toValue(params).buy_text))
  function remind() {
    const { sell_time, template_message_list, goods_id } = toValue(params)
    if (sell_time >= REMIND_BEFORE) void $goodsRemind(template_message_list, goods_id)
  }
  return { buttonText, remind }
}
