import type { CheckoutPreviewMch, FormField } from '@/core/records/checkout'

type ShopForm = NonNullable<CheckoutPreviewMch['order_form']>

/** What merchants ask with every order, by shop. */
export const shopForms: Record<number, ShopForm> = {
  2: {
    status: 1,
    name: '交货约定',
    show_scroll: 1,
    value: [
      { key: 'date', label: '交货日期', is_required: 1, hint: '最晚哪天拿到' },
      { key: 'radio', label: '方便的时段', is_required: 1, list: ['上午', '下午', '傍晚'] },
      { key: 'checkbox', label: '需要准备', list: ['手提袋', '礼盒包装', '养护说明'] },
      { key: 'text', label: '称呼', hint: '怎么称呼您' },
      { key: 'img_upload', label: '参考图片', num: 2 },
    ],
  },
}

/** What some goods ask for; several goods can share a form. */
export const goodsForms: { id: number; name: string; goods: number[]; value: FormField[] }[] = [
  {
    id: 1,
    name: '附一张贺卡',
    goods: [405, 801, 802],
    value: [
      { key: 'text', label: '收礼人', is_required: 1, hint: '怎么称呼' },
      { key: 'textarea', label: '祝福', hint: '想说的话，我们手写在卡片上' },
    ],
  },
]
