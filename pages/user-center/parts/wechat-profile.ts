import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import type { Page } from '@/core/screens/page'
import { leaveForWechat } from '@/core/store/sign-in'

/** Leaves for WeChat's page that shares name and picture, and comes back to this one. */
export async function askWechatProfile(page: Page) {
  const { code, data } = await $request({
    url: $api.registered.url,
    data: { scope: 'snsapi_userinfo', response_type: 'code', url: location.href },
  })
  if (code !== 0) return void page.open('/pages/registered/sign')
  leaveForWechat(data.url)
}
