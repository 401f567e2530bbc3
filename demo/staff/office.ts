import { $api, type Route } from '@/core/backend/api'
import type { officeRoutes } from '@/core/backend/api/office'
import { isMerchantRoute, routeText } from '@/core/backend/api/route'
import { member } from '../account/users'
import { keep, knowBy, refuse, serve, type Received, type Session } from '../frame'

const TOKEN_LIFE = 30 * 24 * 3600_000

/** Merchants sign in with names of their shops' own, apart from the customers. */
export const merchants = keep(() => ({
  accounts: [
    { mch_id: 1, username: '13800000003', password: 'demo1234' },
    { mch_id: 2, username: 'mumu', password: 'demo1234' },
  ],
  tokens: new Map<string, { mch_id: number; until: number }>(),
}))

serve($api.mch.login, ({ username = '', password = '' }, session) => {
  const { accounts, tokens } = merchants(session)
  const known = accounts.find((one) => one.username === username.trim() && one.password === password) ?? refuse('账号或密码错误')
  const token = crypto.randomUUID().replaceAll('-', '')
  tokens.set(token, { mch_id: known.mch_id, until: Date.now() + TOKEN_LIFE })
  return { token }
})

function signedIn(session: Session): number | undefined {
  const sign = merchants(session).tokens.get(session.merchantToken)
  return sign && sign.until > Date.now() ? sign.mch_id : undefined
}

/** The shop whose merchant is signed in; a number from the phone says nothing. */
export const shopOf = (session: Session): number => signedIn(session) ?? refuse('请先登录商家账号', -3)

// Merchants may be signed in as customers as well, or not; their own back office does not mind.
knowBy((session) => {
  const { route = '' } = session
  const shop = (isMerchantRoute(route) || route === routeText($api.upload.file)) && signedIn(session)
  return shop && `shop ${shop}`
})

/** Lets in the mall's administrators alone. */
export const admin = (session: Session) => (member(session).is_admin ? member(session) : refuse('只有商城管理员可以使用后台'))

/** Answers a route of the owner's. */
export function serveOwner<Data, Reply>(
  url: Route<Data, Reply>,
  answer: (data: Received<Data>, session: Session) => NoInfer<Reply> | Promise<NoInfer<Reply>>,
) {
  serve(url, (data, session) => {
    admin(session)
    return answer(data, session)
  })
}

/** Answers a route that both back offices have. `shop` is the one whose goods and orders it may touch, 0 the mall's own. */
export function serveOffice<Data, Reply>(
  pick: (api: ReturnType<typeof officeRoutes>) => Route<Data, Reply>,
  answer: (data: Received<Data>, session: Session, shop: number) => NoInfer<Reply> | Promise<NoInfer<Reply>>,
) {
  serveOwner(pick($api.app_admin), (data, session) => answer(data, session, 0))
  serve(pick($api.mch), (data, session) => answer(data, session, shopOf(session)))
}
