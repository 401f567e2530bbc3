/** The states by which orders are listed; `value` is what the back end calls them. */
export interface OrderState {
  name: string
  value: number
}

export const mainStates: OrderState[] = [
  { name: '未付款', value: 1 },
  { name: '待发货', value: 2 },
  { name: '待提货', value: 3 },
]
export const furtherStates: OrderState[] = [
  { name: '全部', value: 0 },
  { name: '已提货', value: 4 },
  { name: '已完成', value: 5 },
  { name: '已关闭', value: 6 },
]
