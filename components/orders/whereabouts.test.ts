import { expect, test } from 'vitest'
import type { Order } from '@/core/records/order'
import { whereabouts } from './whereabouts'

const order = (changes: object) =>
  ({ new_status: 1, is_pay: 1, pay_type: 3, is_send: 1, is_confirm: 0, cancel_status: 0, send_type: 0, goods_type: 'goods', total_pay_price: '9.90', detail: [], detailExpress: [], plugin_data: {}, ...changes }) as unknown as Order
const parcel = { send_type: 1, last_event: { desc: '已到达翠苑营业部' } }

test.each<[object, string]>([
  [{ is_pay: 0, pay_type: 0, is_send: 0 }, '请在 23小时59分钟 内付款，超时将自动取消'],
  [{ cancel_status: 2, is_send: 0 }, '商家同意后，￥9.90 退回账户余额'],
  [{ cancel_status: 1, is_send: 0 }, '订单已取消，￥9.90 已退回账户余额'],
  [{ cancel_status: 1, is_send: 0, pay_type: 1 }, '订单已取消，￥9.90 已由商家退还'],
  [{ new_status: 2, pay_type: 1 }, '订单已取消，￥9.90 由商家退还'],
  [{ cancel_status: 1, new_status: 2, is_pay: 0 }, '订单已取消，没有产生扣款'],
  [{ is_waiting: 1, is_send: 0, send_type: 1 }, '还没成团，邀请好友一起拼；人满后发货'],
  [{ sign: 'pintuan', is_send: 0 }, '发出后会在这里更新'],
  [{ sign: 'booking', is_send: 0, send_type: 1 }, '请按预约的时间到店，并出示核销码'],
  [{ select_date: { day: 2 }, goods_type: 'form-goods', is_send: 0, send_type: 1 }, '请按预约的时间到店，并出示核销码'],
  [{ is_send: 0, send_type: 1 }, '请到店出示核销码取货'],
  [{ sign: 'community', is_send: 0, send_type: 1 }, '商品备好后会送到提货点'],
  [{ sign: 'community', mobile: '13800000011', send_type: 1 }, '提货时请报手机号13800000011'],
  [{ sign: 'vip_card', is_send: 0 }, '感谢光临'],
  [{ goods_type: 'scan_code_pay', send_type: 3, is_confirm: 1 }, '感谢光临'],
  [{ sign: 'gift', send_type: 3, is_confirm: 1 }, '好友打开链接就能领取，进度见送出的礼物'],
  [{ detailExpress: [parcel] }, '已到达翠苑营业部'],
  [{ detailExpress: [parcel], is_send: 0 }, '已发出 1 个包裹，其余商品正在备货'],
  [{ detailExpress: [parcel, parcel] }, '2 个包裹正在路上'],
  [{ detailExpress: [{}], send_type: 2 }, '等待分配骑手'],
  [{ detailExpress: [{}], send_type: 2, city_name: '赵师傅' }, '骑手 赵师傅 正在配送'],
  [{ detail: [{ refund: { status_text: '待退款' } }], is_confirm: 1 }, '售后申请：待退款'],
  [{ detail: [{ refund: { status_text: '已退款' } }, {}], detailExpress: [parcel] }, '售后申请：已退款；其余商品：已到达翠苑营业部'],
  [{ detail: [{ refund: { status_text: '商家已拒绝' } }, {}], detailExpress: [parcel] }, '售后申请：商家已拒绝；已到达翠苑营业部'],
])('%o', (changes, answer) => {
  expect(whereabouts(order(changes), 86_340)).toBe(answer)
})
