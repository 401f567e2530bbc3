import { $api } from '@/core/backend/api'
import type { ReviewKind, ReviewMessage } from '@/core/records/office-people'
import { people } from '../account/users'
import { pageOf, refuse, type Session } from '../frame'
import { serveOwner, takeOnce } from './office'

/** How the mall decides on one kind of applications. They are known by who has made them. */
interface Reviewed {
  waiting: (session: Session) => Pick<ReviewMessage, 'id' | 'name' | 'created_at'>[]
  agree: (userId: number, session: Session, terms: { transfer_rate?: string }) => void
  refuse: (userId: number, reason: string, session: Session) => void
}

const kinds = new Map<ReviewKind, Reviewed>()
/** Puts a kind of applications before the owner. */
export const reviewed = (kind: ReviewKind, how: Reviewed) => void kinds.set(kind, how)

export const waitingReviews = (session: Session): ReviewMessage[] =>
  [...kinds]
    .flatMap(([type, { waiting }]) => waiting(session).map((one) => ({ ...one, type, key: `${type}-${one.id}`, user: applicant(one.id, session) })))
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))

export function applicant(userId: number, session: Session) {
  const { avatar = '', nickname = '' } = people(session).accounts.find(({ id }) => id === userId) ?? {}
  return { avatar, nickname }
}

const kindOf = (type: string) => kinds.get(type as ReviewKind) ?? refuse('没有这种申请')

serveOwner($api.app_admin.review_list, ({ page }, session) => pageOf(waitingReviews(session), page))
serveOwner($api.app_admin.review_agree, ({ type, id, token, ...terms }, session) =>
  takeOnce(token, session, () => kindOf(type).agree(Number(id), session, terms)))
serveOwner($api.app_admin.review_refuse, ({ type, id, token, reason }, session) =>
  takeOnce(token, session, () => kindOf(type).refuse(Number(id), reason, session)))
