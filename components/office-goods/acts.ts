import type { OfficeGoodsRow } from '@/core/records/office-goods'

/** What can be done to an item in the list. */
export type GoodsAct = 'edit' | 'down' | 'up' | 'apply' | 'delete'

const DOWN = 'M12 4v12M7 11.5l5 5 5-5M5 20h14'
const looks: Record<GoodsAct, { name: string; path: string; isTurned?: boolean }> = {
  edit: { name: '编辑', path: 'M5 19h3.500L19 8.500 15.500 5 5 15.500ZM13 7.500l3.500 3.500' },
  down: { name: '下架', path: DOWN },
  up: { name: '上架', path: DOWN, isTurned: true },
  apply: { name: '申请上架', path: DOWN, isTurned: true },
  delete: { name: '删除', path: 'M5 7h14M9.500 7V4.500h5V7M7 7l.8 12.500h8.400L17 7M10.500 10.500v5.500M13.500 10.500v5.500' },
}

export const actQuestions: Record<Exclude<GoodsAct, 'edit'>, { text: string; done: string }> = {
  down: { text: '是否下架该商品', done: '已下架' },
  up: { text: '是否上架该商品', done: '已上架' },
  apply: { text: '是否申请上架该商品', done: '已提交申请' },
  delete: { text: '是否删除该商品', done: '已删除' },
}

/** Where the mall looks at merchants' goods first, they can only ask, and not while an earlier request waits. */
export function actsFor({ status, mch_goods }: Pick<OfficeGoodsRow, 'status' | 'mch_goods'>, isOwner: boolean, isAudited: boolean) {
  const mayAsk = [0, 3].includes(Number(mch_goods?.status))
  const change = Number(status) === 1 ? 'down' : isOwner || !isAudited ? 'up' : mayAsk ? 'apply' : undefined
  const acts: GoodsAct[] = change ? ['edit', change, 'delete'] : ['edit', 'delete']
  return acts.map((act) => ({ act, ...looks[act] }))
}
