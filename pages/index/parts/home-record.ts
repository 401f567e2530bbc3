import { readFields } from '@/core/backend/fields'
import { blocksOf } from '@/core/backend/first-calls'
import { readId } from '@/core/base/id'
import { findLast } from '@/core/base/since-2021'
import { timeOf } from '@/core/base/time'
import type { HomeRecord, NavBarBlock } from '@/core/records/diy'
import { HOME, readAddress } from '@/core/screens/address'

const TEN_MINUTES = 600_000

/** A home page as the phone keeps it. */
type KeptHome = HomeRecord & {
  cameAt?: number
  /** When the first of its sales ends. What comes after that only the mall knows. */
  turnsAt?: number
}

/** Whether a home page can still be shown without asking for it. A time that cannot be read, or lies far ahead, counts as old. */
export function isFresh(record: KeptHome | undefined, now = Date.now()): boolean {
  return Math.abs(now - timeOf(record?.time)) < TEN_MINUTES && now < (record?.turnsAt ?? Infinity)
}

export function asKept(record: HomeRecord, cameAt: number): KeptHome {
  const left = Array.from(JSON.stringify(record).matchAll(/"end_prepayment_time":"?([1-9]\d*)/g), ([, seconds]) => Number(seconds))
  return { ...record, cameAt, turnsAt: cameAt + Math.min(...left) * 1000 }
}

/** The stored home page, if what is stored is one. Another version of the front-end may have stored it as it came. */
export const readStored = (stored: unknown, now = Date.now()): KeptHome | undefined => {
  const record = stored as KeptHome | undefined
  const age = Math.max(0, Math.round((now - (record?.cameAt ?? now)) / 1000))
  return record?.time && record.home_pages ? readFields(record, '', age) : undefined
}

/** The settings of the page's bar; the last block that has any counts. */
export const barOf = (record: HomeRecord): NavBarBlock | undefined =>
  findLast(blocksOf(record), (block) => block.id === 'app-nav-bar')?.data

export const hasGround = (record: HomeRecord) => blocksOf(record).some((block) => block.id === 'background')

/** The page that takes this one's place; nothing when the link leads back to the page itself. */
export function linkOf(record: HomeRecord, pageId: number): string | undefined {
  const url = record.type === 'diy' && record.home_pages.link ? record.home_pages.link.new_link_url : undefined
  if (!url) return undefined
  const { route, query } = readAddress(url)
  return route === HOME && readId(query.page_id) === pageId ? undefined : url
}

/** The page that a scanned code opens on top of the home page; the home page itself needs no opening. */
export function codeTarget(detail: { path: string; data?: Record<string, string | number> }, shownId: number | undefined) {
  const route = `/${detail.path.replace(/^\//, '')}`
  const query = detail.data ?? {}
  const isHome = route === HOME && (!query.page_id || readId(query.page_id) === shownId)
  return isHome ? undefined : { route, query }
}
