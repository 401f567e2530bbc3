const tabs = [{ id: 1, name: '未核销' }, { id: 2, name: '已核销' }, { id: 0, name: '全部' }]

/** The two halves of the clerk's list. */
export const clerkViews = {
  1: { name: '订单', hint: '请输入订单号、手机号', searchHint: '输入订单号、手机号搜索', tabs, picture: 'order', none: '没有任何订单哦~' },
  2: {
    name: '卡券', hint: '请输入用户昵称、卡券名称、备注名或手机号', searchHint: '输入用户昵称、卡券名称、备注名或手机号搜索',
    tabs, picture: 'card', none: '没有任何卡券哦~',
  },
}
export type View = keyof typeof clerkViews
