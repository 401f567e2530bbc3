import { $api } from '@/core/backend/api'
import { chance, digits } from '../chance'
import { desk, safe } from '../desk'
import { keep, refuse, serve, tell, whole, type Session } from '../frame'
import { paint } from '../media'
import { checkSecret } from './tries'
import { member } from './users'

const MINUTE = 60_000

interface Sms {
  id: number
  mobile: string
  code: string
  at: number
  tries: number
}

const mine = keep(() => ({
  /** The pictures that were given out last, by the id in their address. One serves a single number, as often as it asks. */
  captchas: new Map<string, { code: string; mobile?: string }>(),
  sent: [] as Sms[],
  lastId: 1000,
}))

serve($api.registered.captcha, (_, session) => {
  const { captchas } = mine(session)
  const id = crypto.randomUUID()
  captchas.set(id, { code: digits(4) })
  if (captchas.size > 20) captchas.delete(captchas.keys().next().value!)
  return whole({ url: `${session.host}/demo-captcha/${id}.svg` })
})

paint((url, response, session) => {
  const id = /^\/demo-captcha\/([\w-]+)\.svg$/.exec(url.pathname)?.[1]
  const code = id && mine(session).captchas.get(id)?.code
  if (!code) return false
  const wave = () => `M0 ${10 + chance() * 47}Q80 ${chance() * 67} 160 ${10 + chance() * 47}`
  const letters = [...code].map((digit, at) => {
    const x = 28 + at * 35
    return `<text x="${x}" y="48" fill="hsl(${chance() * 360} 55% 42%)" transform="rotate(${chance() * 36 - 18} ${x} 36)">${digit}</text>`
  })
  response.setHeader('content-type', 'image/svg+xml')
  response.setHeader('cache-control', 'no-store')
  response.end(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 67" font-family="Georgia, serif" font-size="42" font-weight="700" text-anchor="middle">`
    + `<rect width="160" height="67" fill="#f3f5f8"/><path d="${wave()}${wave()}" fill="none" stroke="#b9c3d0" stroke-width="2"/>${letters.join('')}</svg>`,
  )
  return true
})

function send(session: Session, mobile: string) {
  if (!/^1\d{10}$/.test(mobile)) refuse('请输入正确的手机号')
  const box = mine(session)
  // Codes that were used are no longer in the box, so nobody waits for the next one because of them.
  const last = box.sent.find((sms) => sms.mobile === mobile && Date.now() - sms.at < MINUTE)
  if (last) refuse(`发送太频繁，请${Math.ceil((last.at + MINUTE - Date.now()) / 1000)}秒后再试`)
  const sms: Sms = { id: ++box.lastId, mobile, code: digits(6), at: Date.now(), tries: 0 }
  box.sent = [sms, ...box.sent].slice(0, 20)
  return tell(`验证码已发送（演示：${sms.code}）`, { validate_code_id: sms.id })
}

serve($api.registered.sms, ({ mobile, pic_captcha }, session) => {
  const { captchas } = mine(session)
  if (!pic_captcha) refuse('请输入图形验证码')
  const shown = [...captchas.values()].find((one) => one.code === pic_captcha.trim() && (one.mobile ?? mobile) === mobile)
  // By address alone: whoever is locked out of a password gets in by message.
  checkSecret(session, `pictures from ${session.address}`, Boolean(shown), '图形验证码错误', '图形验证码')
  const sent = send(session, mobile)
  shown!.mobile = mobile
  return sent
})

// Without a picture code only members may ask.
serve($api.phone.sms, ({ mobile }, session) => {
  member(session)
  return send(session, mobile)
})

/** Refuses unless the code was sent to this number a short while ago. Each code serves once. */
export function proveMobile(session: Session, mobile: string, id: string | number, code: string) {
  const box = mine(session)
  const sms = box.sent.find((one) => one.id === Number(id) && one.mobile === mobile)
  if (!sms) refuse('请先获取验证码')
  if (Date.now() - sms.at > 10 * MINUTE || ++sms.tries > 5) refuse('验证码已失效，请重新获取')
  if (sms.code !== code.trim()) refuse('短信验证码错误')
  box.sent = box.sent.filter((one) => one !== sms)
}

desk('短信验证码', (session) => {
  const lines = mine(session).sent.map(
    ({ mobile, code, at }) => `<tr><td>${safe(mobile)}<td><b>${code}</b><td>${new Date(at).toLocaleTimeString('zh-CN')}`,
  )
  return lines.length ? `<table>${lines.join('')}</table>` : '<p>还没有发送过验证码</p>'
})
