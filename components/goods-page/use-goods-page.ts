import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { offeredCard } from '@/components/cards/offered-card'
import { BUY, purchaseStep, type PurchaseMode } from '@/components/picker/purchase'
import { useGoods } from '@/components/picker/use-goods'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { inform, $tips } from '@/core/device/dialogs'
import { $shareAppMessage, type ShareMessage } from '@/core/links/share'
import type { Goods, GoodsListItem, SkuRow } from '@/core/records/goods'
import type { ShopStatus } from '@/core/records/shop'
import { onLoad, onShow, usePage } from '@/core/screens/page'
import { useUser } from '@/core/store/user'
import { useAction, wasTold } from '@/core/use/action'
import { useLoad } from '@/core/use/load'

export interface GoodsPageOptions<Item extends Goods> {
  load: () => Promise<Item>
  /** An activity's own reason not to sell now, such as "活动已结束"; the picker then stays closed. */
  closed?: (goods: Item) => string | undefined
}

/**
 * What every page has that shows one goods item for sale: the record, the shop's opening state, sharing, the
 * favourite mark, the chosen variant, and the one gate before the picker. `app-goods-page` draws it.
 */
export function useGoodsPage<Item extends Goods = Goods>({ load, closed }: GoodsPageOptions<Item>) {
  const page = usePage()
  const user = useUser()
  const record = useLoad(load)
  const goods = computed(() => record.data)

  /** The card that was tapped, which stands in until the record has come. */
  const card = offeredCard(page)
  /** 0 until the shop has answered, 1 open, 2 closed. */
  const is_open = ref(0)
  /** Each showing of the page asks anew whether the shop is open. */
  const visits = ref(0)
  const checked = shallowRef<SkuRow | null>(null)
  const attrShow = ref(false)

  const { rightRemindText, rightTip } = useGoods(() => ({
    sell_time: goods.value?.sell_time ?? 0,
    goods_id: goods.value?.id ?? 0,
    template_message_list: goods.value?.template_message_list,
  }))

  const share = computed((): ShareMessage => ({
    title: goods.value?.app_share_title || goods.value?.name || '',
    imageUrl: goods.value?.app_share_pic || goods.value?.pic_url?.[0]?.pic_url || '',
    desc: goods.value?.subtitle,
    path: page.route,
    // Nothing else of the address: a redemption code stays with its owner.
    params: { id: page.query.id, mch_id: page.query.mch_id },
  }))

  /** Makes the item what the phone's share menu sends; with `hint` the shopper is shown the way. */
  const hShareAppMessage = (hint = false) => void $shareAppMessage(share.value, hint)

  function clickAttr(mode?: PurchaseMode) {
    if (!goods.value) return
    const step = purchaseStep(goods.value, mode, closed?.(goods.value as Item))
    if (step === 'open') attrShow.value = true
    else if (step === 'remind') rightTip()
    else $tips.showToast(step.refusal)
  }

  /** The mark follows the tap at once, and goes back when the back end does not follow. */
  const favourite = useAction(async () => {
    const item = goods.value!
    const was = item.favorite
    item.favorite = !was
    try {
      const url = was ? $api.user.favorite_remove : $api.user.favorite_add
      const { code, msg } = await $request({ url, method: 'post', data: { goods_id: item.id } })
      if (code === 0) return
      item.favorite = was
      void inform(msg)
    } catch (reason) {
      item.favorite = was
      if (!wasTold(reason)) throw reason
    }
  })

  watch(() => goods.value?.id, (id) => {
    if (id === undefined) return
    page.setTitle(goods.value!.name)
    hShareAppMessage()
  })
  // Prices, rights and the favourite mark belong to the shopper who signs in or out.
  watch(() => user.accessToken, record.run)

  onLoad(record.run)
  onShow(() => void visits.value++)

  return reactive({
    record,
    goods,
    card: card as GoodsListItem | undefined,
    is_open,
    visits,
    checked,
    attrShow,
    buyText: rightRemindText,
    share,
    clickAttr,
    buy: () => clickAttr(BUY),
    hShareAppMessage,
    quickShare: (message: ShareMessage) => void $shareAppMessage(message, true),
    setFavorite: () => void favourite.run(),
    getMall: (status: ShopStatus) => void (is_open.value = Number(status.is_open)),
    showAttr: (isShown: boolean) => void (attrShow.value = isShown),
    check: ({ item }: { item: SkuRow | null }) => void (checked.value = item),
    changeTime: (seconds: number) => void (goods.value && (goods.value.sell_time = seconds)),
    setCoupon(index: number) {
      const coupon = goods.value?.goods_coupon_center[index]
      if (coupon) coupon.is_receive = 1
    },
  })
}

export type GoodsPage = ReturnType<typeof useGoodsPage>
