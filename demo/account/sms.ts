import { $api } from '@/core/backend/api'
import { chance, digits } from '../chance'
import { desk, safe } from '../desk'
import { keep, refuse, serve, tell, whole, type Session } from '../frame'
import { paint } from '../media'
import { checkSecret } from './tries'
import { member } from './users'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** The code on a picture. One serves a single number, as often as it asks. */
interface Captcha {
  id: string
  code: string
  from?: string
  at: number
  mobile?: string
}

interface Sms {
  id: number
  mobile: string
  code: string
  from?: string
  /** The member who asked for it without a picture. */
  by?: number
  at: number
  tries: number
  isUsed?: boolean
}

const kept = keep(() => ({ captchas: [] as Captcha[], sent: [] as Sms[] }))

/** The pictures that still count, and all messages of a day, the latest first. */
function mine(session: Session) {
  const box = kept(session)
  box.captchas = box.captchas.filter(({ at }) => at > Date.now() - 10 * MINUTE)
  box.sent = box.sent.filter(({ at }) => at > Date.now() - DAY)
  return box
}

serve($api.registered.captcha, (_, session) => {
  const box = mine(session)
  const from = session.address
  // Whoever asks for many pictures loses their own first ones, and nobody else's.
  const twentieth = box.captchas.filter((one) => one.from === from)[19]
  const id = crypto.randomUUID()
  box.captchas = [{ id, code: digits(4), from, at: Date.now() }, ...box.captchas.filter((one) => one !== twentieth)]
  return whole({ url: `${session.host}/demo-captcha/${id}.svg` })
})

paint((url, response, session) => {
  const id = /^\/demo-captcha\/([\w-]+)\.svg$/.exec(url.pathname)?.[1]
  const code = id && mine(session).captchas.find((one) => one.id === id)?.code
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

/** Each message costs the mall money and somebody their peace, and brings five more tries to guess a code. */
function checkMost(sent: Sms[], mobile: string, from?: string, by?: number) {
  const limits: [most: number, counts: (sms: Sms) => boolean][] = [
    [20, (sms) => sms.mobile === mobile],
    [10, (sms) => sms.mobile === mobile && sms.from === from],
    [100, (sms) => sms.from === from],
    [20, (sms) => by !== undefined && sms.by === by],
  ]
  const until = Math.max(...limits.map(([most, counts]) => (sent.filter(counts)[most - 1]?.at ?? 0) + DAY))
  if (until > Date.now()) refuse(`获取验证码次数过多，请${Math.ceil((until - Date.now()) / HOUR)}小时后再试`)
}

function send(session: Session, mobile: string, by?: number) {
  if (!/^1\d{10}$/.test(mobile)) refuse('请输入正确的手机号')
  const { sent } = mine(session)
  const from = session.address
  checkMost(sent, mobile, from, by)
  // Nobody waits for the next code because of one that was used.
  const last = sent.find((sms) => sms.mobile === mobile && !sms.isUsed && Date.now() - sms.at < MINUTE)
  if (last) refuse(`发送太频繁，请${Math.ceil((last.at + MINUTE - Date.now()) / 1000)}秒后再试`)
  // Whoever could foretell the id would use up the tries of somebody else's code.
  const sms: Sms = { id: Number(digits(15)), mobile, code: digits(6), from, by, at: Date.now(), tries: 0 }
  sent.unshift(sms)
  return tell(`验证码已发送（演示：${sms.code}）`, { validate_code_id: sms.id })
}

serve($api.registered.sms, ({ mobile, pic_captcha }, session) => {
  const { captchas } = mine(session)
  if (!pic_captcha) refuse('请输入图形验证码')
  const shown = captchas.find((one) => one.code === pic_captcha.trim() && (one.mobile ?? mobile) === mobile)
  // By address alone: whoever is locked out of a password gets in by message.
  checkSecret(session, `pictures from ${session.address}`, Boolean(shown), '图形验证码错误', '图形验证码')
  const sent = send(session, mobile)
  shown!.mobile = mobile
  return sent
})

// Without a picture code only members may ask.
serve($api.phone.sms, ({ mobile }, session) => send(session, mobile, member(session).id))

/** Refuses unless the code was sent to this number a short while ago. Each code serves once. */
export function proveMobile(session: Session, mobile: string, id: string | number, code: string) {
  const sms = mine(session).sent.find((one) => one.id === Number(id) && one.mobile === mobile && !one.isUsed)
  if (!sms) refuse('请先获取验证码')
  if (Date.now() - sms.at > 10 * MINUTE || ++sms.tries > 5) refuse('验证码已失效，请重新获取')
  if (sms.code !== code.trim()) refuse('短信验证码错误')
  sms.isUsed = true
}

desk('短信验证码', (session) => {
  const waiting = mine(session).sent.filter(({ isUsed }) => !isUsed).slice(0, 20)
  const lines = waiting.map(
    ({ mobile, code, at }) => `<tr><td>${safe(mobile)}<td><b>${code}</b><td>${new Date(at).toLocaleTimeString('zh-CN')}`,
  )
  return lines.length ? `<table>${lines.join('')}</table>` : '<p>没有待使用的验证码</p>'
})
