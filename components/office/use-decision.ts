import type { Route } from '@/core/backend/api'
import { dataOf } from '@/core/backend/request'
import { useSending } from '@/core/use/sending'

/**
 * Sends what changes somebody's money or standing: once, however often an answer is lost. What has been answered is
 * over, so the same again is meant as a second one. A refusal is told and rejects.
 */
export function useDecision() {
  const send = useSending()
  return async function decide<Data extends { token?: string }, Reply>(url: Route<Data, Reply, 'post'>, data: NoInfer<Data>): Promise<Reply> {
    return dataOf(await send(url, data))
  }
}
