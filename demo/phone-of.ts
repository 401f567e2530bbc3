import { $api, type Route } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { formEncode } from '@/core/backend/call'
import { people, signIn } from './account/users'
import { answers, Whole, type Session } from './frame'

/** A test sends what its case is about, and leaves out the rest. */
type Some<Data> = Data extends object ? { [Key in keyof Data]?: Some<Data[Key]> } : Data

export type Phone = ReturnType<typeof phoneOf>

/**
 * For unit tests: somebody who is signed in to a mall, and asks its back end as a phone would. What `at` tells besides the
 * mall, such as a merchant's token, goes along.
 */
export function phoneOf(at: Pick<Session, 'mall'> & Partial<Session>, userId: number) {
  const session: Session = { token: '', inviter: 0, isPost: true, merchantToken: '', host: 'http://localhost', files: new Map(), ...at }
  const user = people(session).accounts.find(({ id }) => id === userId)!
  session.token = signIn(session, user)
  const ask = <Data, Reply>(url: Route<Data, Reply>, data?: NoInfer<Some<Data>>, isPost = true): Reply => {
    const route = routeText(url)
    const sent = Object.fromEntries(new URLSearchParams(formEncode(data as object)))
    const reply = answers.get(route)!(sent, { ...session, route, isPost })
    return (reply instanceof Whole ? (reply.body as { data: Reply }).data : reply) as Reply
  }
  /** Pays from the balance, unless another way is named. */
  const pay = (id: number, pay_type = 'balance') =>
    ask($api.payment.pay, { id, trade_no: ask($api.payment.open, { id }).trade_no, pay_type, pay_password: '123456' })
  return { user, session, ask, pay }
}
