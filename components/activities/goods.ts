import { soldBy } from '@/core/activities'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { PluginSign } from '@/core/records/goods'

/** What an activity sells, one page of it. */
export async function activityGoods(asked: { sign: PluginSign; cat_id?: number | string; keyword?: string; page: number }) {
  const found = await fetchData({ url: $api.goods.activity_list, data: asked })
  return { ...found, list: soldBy(asked.sign, found.list) }
}
