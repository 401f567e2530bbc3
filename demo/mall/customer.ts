import { $api } from '@/core/backend/api'
import { serve } from '../frame'
import { paint } from '../media'

serve($api.customer.url, ({ id }, { host }) => ({ url: `${host}/demo-service?id=${encodeURIComponent(id ?? '')}` }))

/** Stands in for the outside page of a customer service. */
paint((url, response) => {
  if (url.pathname !== '/demo-service') return false
  response.setHeader('content-type', 'text/html; charset=utf-8')
  response.end(`<!doctype html><meta name="viewport" content="width=device-width"><title>在线客服</title>
<body style="margin:15vh auto;max-width:20em;font:16px/1.8 system-ui;text-align:center">
<p>真正的商城会在这里打开自己的客服聊天。<br>演示商城没有客服，不能留言。</p><a href="javascript:history.back()">返回商城</a>`)
  return true
})
