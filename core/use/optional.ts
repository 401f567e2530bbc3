import type { Route } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { useLoad } from './load'

/** Something that a page can do without. Where it can't be had, nobody is told. */
export const useOptional = <Data, Reply>(url: Route<Data, Reply, 'get'>, data?: NoInfer<Data>) =>
  useLoad(async () => {
    const reply = await $request({ url, data, quiet: true })
    if (reply.code !== 0) throw reply.msg
    return reply.data
  })
