import type { ClerkCard, ClerkHistory, GivenCard, UserCard } from '@/core/records/card'
import type { ListPage } from '@/core/records/list'
import { post, record, route } from './route'

interface One {
  id: number | string
}

/** A clerk finds a card by its id, or by the code that its holder shows. */
export type CardAtCounter = { id: number | string } | { code: string }

export const card = {
  /** The shopper's own, by `status`: 1 usable, 2 used up, 3 expired, 4 given away. */
  list: route<{ status: number | string; page: number }, ListPage<UserCard>>('card/list'),
  detail: record<One, UserCard>('card/detail'),
  /** The code that a clerk scans, as a picture and in digits. */
  clerk_code: record<One, { file_path: string; code: string }>('card/clerk-qr-code'),
  clerk_history: route<One & { page: number }, ListPage<ClerkHistory>>('card/clerk-history'),
  /** What a friend's link gives, and taking it; a card's id is no `token`. */
  given: record<{ token: string }, GivenCard>('card/given'),
  receive: post<{ token: string }, GivenCard | null>('card/receive'),
  clerk_detail: record<CardAtCounter, ClerkCard>('card/clerk-detail'),
  /** Writes uses off. `used` are those that the clerk has seen written off before; `token` tells a repeated call from a second one. */
  clerk: post<CardAtCounter & { use_number: number | string; used: number; token?: string }, ClerkCard | null>('card/clerk'),
}
