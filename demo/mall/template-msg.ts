import { $api } from '@/core/backend/api'
import { member, visitor } from '../account/users'
import { refuse, serve } from '../frame'

const templates = ['订单支付成功通知', '订单发货提醒', '退款进度通知', '活动开始提醒'].map((name, index) => ({ id: `demo-template-${index + 1}`, name }))

// Only the mall's owner has messages to try.
serve($api.template_msg.list, (_, session) => ({ list: visitor(session)?.is_admin ? templates : [] }))

serve($api.template_msg.send, ({ id }, session) => {
  if (!member(session).is_admin) refuse('只有商城管理员可以发送测试消息')
  if (!templates.some((one) => one.id === id)) refuse('消息模板不存在')
  // The demo mall has no account at WeChat, and nobody follows one.
  refuse('发送失败：接收人还没有关注公众号')
})
