import { reactive, ref } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips, confirm } from '@/core/base/dialogs'
import type { GiftUserOrder } from '@/core/records/gift'
import { usePage } from '@/core/screens/page'
import { useAction } from '@/core/use/action'
import { changeFrom } from '@/core/use/late-changes'
import type { GiftAction } from './rules'
import { shareGift } from './share-gift'

/** What receivers do with a gift, from its row or its own page. `address` is the route that asks where it goes. */
export function useGiftActions(address: string, tab: number, received: (gift: GiftUserOrder) => unknown) {
  const page = usePage()
  /** The gift whose link is about to be sent, while the sheet for it is open. */
  const showsShare = ref(false)
  let passed: GiftUserOrder | undefined

  const receipt = useAction(async (gift: GiftUserOrder) => {
    if (!(await confirm('确认已经收到礼物了吗？'))) return
    // A row of the list may not tell its order; the gift itself does.
    const { giftOrder } = gift.giftOrder?.length ? gift : await fetchData({ url: $api.gift.user_detail, data: { id: gift.id }, inPassing: true })
    if (!giftOrder?.length) return $tips.showToast('没有查到这份礼物的订单，请稍后再试')
    await changeFrom(page, () => fetchData({ url: $api.order.confirm, method: 'post', data: { id: giftOrder[0]!.order_id } }))
    $tips.showToast({ title: '已确认收货', icon: 'success' })
    await received(gift)
  })

  const acts: Record<GiftAction, (gift: GiftUserOrder) => unknown> = {
    pass(gift) {
      passed = gift
      showsShare.value = true
    },
    address: ({ id }) => page.open(address, { id, status: tab }),
    pay: () => page.open('/pages/order/index/index', { status: 1 }),
    receipt: receipt.run,
  }
  return reactive({
    showsShare,
    act: (action: GiftAction, gift: GiftUserOrder) => void acts[action](gift),
    offerToShare: (hint: boolean) => passed && shareGift(passed, passed.giftLog.bless_word, hint),
  })
}
