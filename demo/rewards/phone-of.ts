import type { Route } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { people, signIn } from '../account/users'
import { answers, Whole, type Session } from '../frame'

/** For unit tests: somebody who is signed in to a mall, and asks its back end as a phone would. */
export function phoneOf(at: Pick<Session, 'mall'>, userId: number) {
  const session = { ...at, token: '', isPost: true } as Session
  const user = people(session).accounts.find(({ id }) => id === userId)!
  session.token = signIn(session, user)
  const ask = <Data, Reply>(url: Route<Data, Reply>, data: NoInfer<Data>, isPost = true): Reply => {
    const sent = Object.fromEntries(Object.entries(data ?? {}).map(([key, value]) => [key, String(value)]))
    const reply = answers.get(routeText(url))!(sent, { ...session, isPost })
    return (reply instanceof Whole ? (reply.body as { data: Reply }).data : reply) as Reply
  }
  return { user, ask, session }
}
