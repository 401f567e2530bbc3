import { $api, type Route } from '@/core/backend/api'
import type { CommunityReview, RegionReview, ReviewKind, ReviewMessage, ShopReview } from '@/core/records/office-people'
import { people } from '../account/users'
import { pageOf, refuse, takeOnce, type Session } from '../frame'
import { checkSeen } from '../seen'
import { serveOwner } from './office'

/** The applications as the owner reads them. */
interface Applications extends Record<ReviewKind, object> {
  mch: ShopReview
  region: RegionReview
  community: CommunityReview
}

/** How the mall decides on one kind of applications. They are known by who has made them. */
interface Reviewed<Application = object> {
  waiting: (session: Session) => Pick<ReviewMessage, 'id' | 'name' | 'created_at'>[]
  /** One of them; who has no application that waits is refused. */
  detail: (userId: number, session: Session) => Application
  agree: (userId: number, session: Session, terms: { transfer_rate?: string }) => void
  refuse: (userId: number, reason: string, session: Session) => void
}

const kinds = new Map<ReviewKind, Reviewed>()
/** Puts a kind of applications before the owner. */
export function reviewed<Kind extends ReviewKind>(kind: Kind, how: Reviewed<Applications[Kind]>) {
  kinds.set(kind, how)
  const read = $api.app_admin[`${kind}_review`] as Route<{ id: number | string }, Applications[Kind]>
  serveOwner(read, ({ id }, session) => how.detail(Number(id), session))
}

const elsewhere = new Map<string, Reviewed['waiting']>()
/** Tells the owner of applications that the phone's office can't decide on; the back room does. */
export const alsoWaiting = (kind: string, waiting: Reviewed['waiting']) => void elsewhere.set(kind, waiting)

export const waitingReviews = (session: Session): ReviewMessage[] =>
  [...[...kinds].map(([type, { waiting }]) => [type, waiting] as const), ...elsewhere]
    .flatMap(([type, waiting]) => waiting(session).map((one) => ({ ...one, type, key: `${type}-${one.id}`, user: applicant(one.id, session) })))
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))

export function applicant(userId: number, session: Session) {
  const { avatar = '', nickname = '' } = people(session).accounts.find(({ id }) => id === userId) ?? {}
  return { avatar, nickname }
}

type Decision = Record<'type' | 'id', string> & { token?: string; seen?: string }
/** Decides on an application as it was read: somebody who was refused meanwhile may have asked for something else. */
function decide({ type, id, token, seen }: Decision, session: Session, act: (how: Reviewed) => void) {
  const how = kinds.get(type as ReviewKind) ?? refuse('没有这种申请')
  takeOnce(token, session, () => {
    checkSeen(seen, how.detail(Number(id), session), () => '申请刚刚有变动，请核对')
    act(how)
  })
}

serveOwner($api.app_admin.review_list, ({ page }, session) => pageOf(waitingReviews(session), page))
serveOwner($api.app_admin.review_agree, (one, session) =>
  decide(one, session, ({ agree }) => agree(Number(one.id), session, one)))
serveOwner($api.app_admin.review_refuse, (one, session) =>
  decide(one, session, (how) => how.refuse(Number(one.id), one.reason, session)))
