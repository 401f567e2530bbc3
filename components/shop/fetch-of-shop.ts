import { $request, type Call } from '@/core/backend/request'

/** What a page of a shop's shows. A refusal is left to the shop's bar, which tells why nobody may come in. */
export async function fetchOfShop<Data, Reply>(call: Call<Data, Reply>): Promise<Reply> {
  const { code, msg, data } = await $request(call)
  if (code === 0) return data
  throw msg
}
