/** A figure that a list can be sorted by, with its two codes; the arrow of the first one points as `first` says. */
interface Sort {
  name: string
  codes: [first: number, second: number]
  first: 'up' | 'down'
}

const sorts = (first: Sort['first'], ...names: string[]) =>
  names.map((name, at): Sort => ({ name, codes: [at * 2 + 1, at * 2 + 2], first }))

/** The lists of people, with what finds somebody in them. */
export const userSorts = [
  { id: 0, name: '全部用户', hint: '请输入ID/昵称/手机号/备注/联系方式名搜索', sorts: sorts('up', '交易额', '订单数') },
  { id: 1, name: '分销商', hint: '请输入ID/昵称/手机号/姓名搜索', sorts: sorts('up', '累计金额', '可提现金额') },
  { id: 2, name: '核销员', hint: '请输入昵称/门店搜索', sorts: sorts('down', '订单数', '金额', '卡券数') },
]

/** The code that a tap on a figure chooses. */
export const nextCode = ({ codes: [first, second] }: Sort, sort: number) => (sort === first ? second : first)

/** Where a figure's arrow points while the list is sorted by `sort`; undefined when that is another figure. */
export function arrowOf({ codes, first }: Sort, sort: number): Sort['first'] | undefined {
  if (!codes.includes(sort)) return undefined
  return (sort === codes[0]) === (first === 'up') ? 'up' : 'down'
}
