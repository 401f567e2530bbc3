import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { offeredCard } from '@/components/goods-cards/offered-card'
import { BUY, CART, isOwnSale, purchaseArea, purchaseStep, type PurchaseMode } from '@/components/picker/purchase'
import { useSaleReminder } from '@/components/picker/use-sale-reminder'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { inform, $tips } from '@/core/base/dialogs'
import { $shareAppMessage, type ShareMessage } from '@/core/links/share'
import type { Goods, GoodsListItem, PluginSign, SkuRow } from '@/core/records/goods'
import type { ShopStatus } from '@/core/records/shop'
import { onLoad, onShow, onWake, usePage } from '@/core/screens/page'
import { useMallConfig } from '@/core/store/mall-config'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { useLoad, type Manner } from '@/core/use/load'

export interface GoodsPageOptions<Item extends Goods> {
  /** Fetches the item whose id the page's address names, as `id` or as `goods_id`; again also when the phone is looked at again. */
  load: (id: string, manner: Manner) => Promise<Item>
  /** The activity that sells it; "mch" and nothing are no activities. */
  sign?: PluginSign
  /**
   * An activity's own reason not to sell now, such as "活动已结束". It is asked again whenever something changes that it
   * reads, and closes a picker that is open. `mode` tells what was tapped: `CART`, `BUY`, or neither of them.
   */
  closed?: (goods: Item, mode: PurchaseMode) => string | undefined
  /** What the purchase button says once the item is on sale; until then it offers a reminder. */
  buyText?: string
  /** What a shared link keeps of the page's address besides the id. */
  sharedKeys?: string[]
}

/**
 * What every page has that shows one goods item for sale: the record, the shop's opening state, sharing, the
 * favourite mark, the chosen variant, and the one gate before the picker. `app-goods-page` draws it.
 */
export function useGoodsPage<Item extends Goods = Goods>({ load, sign = '', closed, buyText, sharedKeys = [] }: GoodsPageOptions<Item>) {
  /** A variant, with what the activity adds to it. */
  type Row = Item['attr'][number]

  const page = usePage()
  const user = useUser()
  const mallConfig = useMallConfig()
  const record = useLoad(async (manner) => {
    const item = await load(page.query.id ?? page.query.goods_id ?? '', manner)
    // Some back ends answer an item that is gone with nothing at all, or with an empty list.
    if (!item?.id) throw '商品不存在'
    if (!item.pic_url?.length && item.cover_pic) item.pic_url = [{ pic_url: item.cover_pic }]
    return item
  })
  const goods = computed(() => record.data)

  /** The card that was tapped, which stands in until the record has come. */
  const card = offeredCard(page)
  /** 0 until the shop has answered, 1 open, 2 closed. */
  const opening = ref(0)
  /** Each showing of the page asks anew whether the shop is open. */
  const visits = ref(0)
  const chosenVariant = shallowRef<Row | null>(null)
  const isPickerOpen = ref(false)

  const { buttonText, remind } = useSaleReminder(() => ({
    sell_time: goods.value?.sell_time ?? 0,
    goods_id: goods.value?.id ?? 0,
    template_message_list: goods.value?.template_message_list,
    buy_text: buyText,
  }))

  const share = computed((): ShareMessage => ({
    title: goods.value?.app_share_title || goods.value?.name || '',
    imageUrl: goods.value?.app_share_pic || goods.value?.pic_url?.[0]?.pic_url || '',
    desc: goods.value?.subtitle,
    path: page.route,
    // Nothing else of the address: a redemption code stays with its owner.
    params: Object.fromEntries(['id', 'goods_id', ...sharedKeys].map((key) => [key, page.query[key]])),
  }))

  /** Makes the item what the phone's share menu sends; with `hint` the shopper is shown the way. */
  const offerToShare = (hint = false) => void $shareAppMessage(share.value, hint)

  const activity = isOwnSale(sign) ? undefined : { closed: (mode: PurchaseMode) => closed?.(goods.value as Item, mode) }
  const stepTo = (mode?: PurchaseMode) => purchaseStep(goods.value!, mode, activity)

  function openPicker(mode?: PurchaseMode) {
    if (!goods.value) return
    const step = stepTo(mode)
    if (step === 'open') isPickerOpen.value = true
    else if (step === 'remind') remind()
    else $tips.showToast(step.refusal)
  }

  /** Why nothing can be chosen any more, though the picker is open. */
  const refusal = computed(() => {
    const step = isPickerOpen.value && goods.value && stepTo()
    return typeof step === 'object' ? step.refusal : undefined
  })
  watch(refusal, (reason) => {
    if (!reason) return
    isPickerOpen.value = false
    $tips.showToast(reason)
  })

  /** The mark follows the tap at once, and goes back when the back end does not follow. */
  const favorite = useAction(async () => {
    const item = goods.value!
    const was = item.favorite
    item.favorite = !was
    try {
      const url = was ? $api.user.favorite_remove : $api.user.favorite_add
      const { code, msg } = await $request({ url, data: { goods_id: item.id }, inPassing: true })
      if (code === 0) return
      item.favorite = was
      void inform(msg)
    } catch (reason) {
      item.favorite = was
      throw reason
    }
  })

  watch(() => goods.value?.id, (id) => id !== undefined && page.setTitle(goods.value!.name))
  // The phone's menu shares for the page on top, and the record may come while another one is.
  watch([() => goods.value?.id, page.isTop], ([id, isTop]) => id !== undefined && isTop && offerToShare())
  // Customer service sees what the shopper asks about.
  watch(goods, (goods) => goods && page.offer({ goods }))
  // Prices, rights and the favourite mark belong to the shopper who signs in or out.
  watch(() => user.accessToken, record.run)

  onLoad(record.run)
  // Whoever comes back, perhaps from a checkout that refused, finds the prices, variants and stock of now.
  onShow(() => void (visits.value++ && record.run()))
  onWake(() => record.isLoading || record.run())

  return reactive({
    sign,
    record,
    goods,
    card: card as GoodsListItem | undefined,
    opening,
    visits,
    chosenVariant,
    isPickerOpen,
    /** What can be done with the item now; the purchase bar shows it. */
    area: computed(() => goods.value && purchaseArea(goods.value, mallConfig.getSetting, activity)),
    buyText: buttonText,
    share,
    openPicker,
    buy: () => openPicker(BUY),
    addToCart: () => openPicker(CART),
    offerToShare,
    quickShare: (message: ShareMessage) => void $shareAppMessage(message, true),
    toggleFavorite: () => void favorite.run(),
    noteOpening: (status: ShopStatus) => void (opening.value = status.is_open),
    turnPicker: (isShown: boolean) => (isShown ? openPicker() : void (isPickerOpen.value = false)),
    refresh: () => void record.run(),
    noteVariant: ({ item }: { item: SkuRow | null }) => void (chosenVariant.value = item as Row | null),
    changeTime: (seconds: number) => void (goods.value && (goods.value.sell_time = seconds)),
    setCoupon(index: number) {
      const coupon = goods.value?.goods_coupon_center?.[index]
      if (coupon) coupon.is_receive = 1
    },
  })
}

export type GoodsPage = ReturnType<typeof useGoodsPage>
