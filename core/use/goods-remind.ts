import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { $user } from '@/core/store/sign-in'
import { useAction, wasTold } from './action'

const remind = useAction(async (goods_id: number, template_message_list: string[]) => {
  await fetchData({ url: $api.goods.remind, method: 'post', data: { goods_id, template_message_list } })
  $tips.showToast('设置成功，开售前会提醒你')
})

/** Asks the mall to tell the shopper when the sale of an item starts. Callers need not wait. */
export async function $goodsRemind(template_message_list: string[] = [], goods_id = 0): Promise<void> {
  if (!goods_id) return
  try {
    // Somebody who is not signed in is asked to, and reminded all the same.
    await $user.getAccessToken()
  } catch (reason) {
    if (!wasTold(reason)) throw reason
    return
  }
  await remind.run(goods_id, template_message_list)
}
