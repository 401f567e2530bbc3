/*
 * Lets a signed-in merchant change the account's password and admit a waiting browser by its code,
 * while a desk page lists the codes. Both the endpoint and the page read one map, in which 0 means
 * still waiting and another number is the shop that confirmed.
 */
import { $api } from '@/core/backend/api'
import { desk, safe } from '../desk'
import { example, keep, refuse, serve, takeOnce, type Session } from '../frame'
import { findShop } from '../goods/shops'
import { merchants, shopOf } from '../staff/office'

serve($api.mch.password, ({ password = '', token }, session) => {
  const mch_id = shopOf(session)
  takeOnce(token, session, () => {
    if (!password.trim()) refuse('请输入新密码')
    if (password.length < 6) refuse('新密码至少6位')
    const { accounts, tokens } = merchants(session)
    accounts.find((one) => one.mch_id === mch_id)!.password = password
    // Whoever knew the old one is signed out elsewhere.
    for (const [sign, one] of tokens) if (one.mch_id === mch_id && sign !== session.merchantToken) tokens.delete(sign)
  })
})

/** Browsers that wait before the web back office, by what their codes say, and the shop that has let them in. */
const browsers = keep(() => new Map<string, number>([['demo', 0]]))

serve($api.mch.web_login, ({ token }, session) => {
  const mch_id = shopOf(session)
  // A waiting code maps to 0, which has to pass, so the test is for undefined and not for a falsy
  // value.
  const letIn = browsers(session).get(token) ?? refuse('登录请求已失效，请在网页端刷新二维码')
  // The same shop may confirm its code again; one held by another shop is answered like an unknown
  // code.
  if (letIn && letIn !== mch_id) refuse('登录请求已失效，请在网页端刷新二维码')
  browsers(session).set(token, mch_id)
})

const stateOf = (mch_id: number, session: Session) => (mch_id ? `${safe(findShop(mch_id, session).name)} 已登录` : '等待手机确认')
desk('商家网页端', (session) => {
  const lines = [...browsers(session)].map(
    ([token, mch_id]) => `<tr><td><a href="/?#/plugins/mch/mch/web-login/web-login?token=${safe(token)}">登录码</a><td>${stateOf(mch_id, session)}`,
  )
  return `<table>${lines.join('')}</table>`
})

example('/plugins/mch/mch/web-login/web-login', { token: 'demo' })
