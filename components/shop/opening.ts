import { readId } from '@/core/base/id'
import { Opening } from '@/core/records/business-hours'
import type { ShopStatus } from '@/core/records/shop'
import { readJson } from '@/core/screens/address'

export interface AskedShops {
  mch_id?: number | string
  mch_list?: string
}

/** What is known of the asked shops together: one closed shop closes all. */
export interface OpeningState {
  status: ShopStatus
  /** The closed shops by name. */
  names: string
}

const one = ({ mch_id }: AskedShops) => readId(mch_id)

/** The ids that the back end is asked for; it always answers for the mall itself as well. */
export function askedShops(asked: AskedShops): { mch_id_list?: string } {
  if (one(asked)) return { mch_id_list: JSON.stringify([one(asked)]) }
  return asked.mch_list ? { mch_id_list: asked.mch_list } : {}
}

const listedIds = (text: string) => {
  const ids = readJson<unknown>(text)
  return Array.isArray(ids) ? ids.map(Number) : []
}

/** Reads the answer; undefined when it tells nothing of the shops asked for. */
export function openingState(answer: unknown, asked: AskedShops): OpeningState | undefined {
  if (!Array.isArray(answer)) return undefined
  const wantsMall = !one(asked) && (!asked.mch_list || listedIds(asked.mch_list).includes(0))
  const entries: ShopStatus[] = wantsMall ? answer : answer.slice(1)
  const found = one(asked) ? entries.find((entry) => entry.mch_id === one(asked)) : entries[0]
  if (!found) return undefined
  const status = { ...found }
  if (!asked.mch_list) return { status, names: '' }
  const closed = entries.filter((entry) => entry.is_open === Opening.closed)
  if (closed.length) status.is_open = Opening.closed
  status.auto_open_text ||= closed.find((entry) => entry.auto_open_text)?.auto_open_text ?? ''
  return { status, names: closed.map((entry) => entry.name).join('、') }
}
