import { RefundType, type RefundLine } from '@/core/records/refund'

interface Kind {
  /** Its number on the page that offers the kinds; it is stored under another, its `type`. */
  choice: 1 | 2 | 3
  type: RefundType
  text: string
  explanation: string
  causes: string[]
}

const unwanted = ['不想要了', '商品破损', '质量问题', '与描述不符', '发错或漏发', '其他']

export const refundKinds: Kind[] = [
  {
    choice: 1, type: RefundType.money, text: '仅退款（无需退货）', explanation: '没收到货，或与卖家协商同意无需退货只退款',
    causes: ['不想要了', '一直没有送到', '快递显示签收但没收到', '商品破损', '质量问题', '发错或漏发', '其他'],
  },
  { choice: 2, type: RefundType.return, text: '退货退款', explanation: '退还货物并且退款', causes: unwanted },
  { choice: 3, type: RefundType.exchange, text: '换货', explanation: '已收到货，需要更换已收到的货物', causes: ['尺码或规格不合适', ...unwanted.slice(1)] },
]

/** What can be asked for a line. Gifts are only exchanged, and periodic purchases never. */
export const kindsFor = ({ order, sign, is_confirm }: Pick<RefundLine, 'order' | 'sign' | 'is_confirm'>) =>
  refundKinds.filter(({ type }) => (type === RefundType.exchange ? is_confirm === 1 && sign !== 'weekly_buy' : order.sign !== 'gift'))
