import { reactive } from 'vue'
import type { Method, Route } from '@/core/backend/api'
import { $request, fetchData } from '@/core/backend/request'
import { onShow, onWake, usePage } from '@/core/screens/page'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { useLoad } from '@/core/use/load'

type Gift<Given, By extends Method> = Route<{ token: string }, Given, By>

/** Loads what the link that has opened the page gives, and takes it. `modal` tells how that went. */
export function useGift<Given>(given: Gift<Given, 'get'>, take: Gift<Given | null, 'post'>) {
  const data = { token: usePage().query.token ?? '' }
  const loaded = useLoad(({ quiet }) => fetchData({ url: given, data, quiet }))
  onShow(loaded.run)
  onWake(loaded.run)

  const modal = reactive({ show: false, msg: '' })
  const receive = useAction(async () => {
    const reply = await $request({ url: take, method: 'post', data })
    const isTaken = reply.code === 0
    Object.assign(modal, { show: true, msg: reply.msg || '领取成功' })
    await loaded.take(isTaken ? reply.data : null)
    void useUser().refresh()
  })
  return { loaded, modal, receive }
}
