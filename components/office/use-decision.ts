import type { Route } from '@/core/backend/api'
import { useSending } from '@/core/use/sending'
import { miss } from './miss'

/**
 * Sends what changes somebody's money or standing: once, however often an answer is lost. What has been answered is
 * over, so the same again is meant as a second one. A refusal is told and rejects; `refused` may look at what has
 * changed meanwhile.
 */
export function useDecision(refused?: () => unknown) {
  let send = useSending()
  return async function decide<Data extends { token?: string }, Reply>(url: Route<Data, Reply>, data: NoInfer<Data>): Promise<Reply> {
    const { code, msg, data: reply } = await send(url, data)
    send = useSending()
    if (code === 0) return reply
    refused?.()
    miss(msg)
  }
}
