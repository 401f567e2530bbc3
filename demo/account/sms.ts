import { $api } from '@/core/backend/api'
import { chance, digits } from '../chance'
import { desk, safe } from '../desk'
import { keep, refuse, serve, tell, whole, type Session } from '../frame'
import { paint } from '../media'
import { member } from './users'

const MINUTE = 60_000
const LIFE = 10 * MINUTE
/** So many pictures and messages are remembered, far more than are on their way at any time. */
const MOST = 5000

/** The code on a picture. It serves any number, as often as it is asked for: whoever mistyped theirs still has the same picture. */
interface Captcha {
  id: string
  code: string
  at: number
}

interface Sms {
  id: number
  mobile: string
  code: string
  at: number
  tries: number
  isUsed?: boolean
}

/** The latest first. */
const kept = keep(() => ({ captchas: [] as Captcha[], sent: [] as Sms[] }))

const findPicture = (session: Session, isMeant: (one: Captcha) => boolean) =>
  kept(session).captchas.find((one) => isMeant(one) && Date.now() - one.at < LIFE)

serve($api.registered.captcha, (_, session) => {
  const { captchas } = kept(session)
  const id = crypto.randomUUID()
  captchas.unshift({ id, code: digits(4), at: Date.now() })
  captchas.splice(MOST)
  return whole({ url: `${session.host}/demo-captcha/${id}.svg` })
})

paint((url, response, session) => {
  const id = /^\/demo-captcha\/([\w-]+)\.svg$/.exec(url.pathname)?.[1]
  const code = id && findPicture(session, (one) => one.id === id)?.code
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

function sendSms(session: Session, mobile: string) {
  if (!/^1\d{10}$/.test(mobile)) refuse('请输入正确的手机号')
  const { sent } = kept(session)
  // Nobody waits for the next code because of one that was used.
  const last = sent.find((sms) => sms.mobile === mobile && !sms.isUsed && Date.now() - sms.at < MINUTE)
  if (last) refuse(`发送太频繁，请${Math.ceil((last.at + MINUTE - Date.now()) / 1000)}秒后再试`)
  // Whoever could foretell the id would use up the tries of somebody else's code.
  const sms: Sms = { id: Number(digits(15)), mobile, code: digits(6), at: Date.now(), tries: 0 }
  sent.unshift(sms)
  sent.splice(MOST)
  return tell(`验证码已发送（演示：${sms.code}）`, { validate_code_id: sms.id })
}

serve($api.registered.sms, ({ mobile, pic_captcha }, session) => {
  if (!pic_captcha) refuse('请输入图形验证码')
  if (!findPicture(session, ({ code }) => code === pic_captcha.trim())) refuse('图形验证码错误')
  return sendSms(session, mobile)
})

// Without a picture code only members may ask.
serve($api.phone.sms, ({ mobile }, session) => {
  member(session)
  return sendSms(session, mobile)
})

/** Refuses unless the code was sent to this number a short while ago. Each code serves once. */
export function proveMobile(session: Session, mobile: string, id: string | number, code: string) {
  const sms = kept(session).sent.find((one) => one.id === Number(id) && one.mobile === mobile && !one.isUsed)
  if (!sms) refuse('请先获取验证码')
  if (Date.now() - sms.at > LIFE || ++sms.tries > 5) refuse('验证码已失效，请重新获取')
  if (sms.code !== code.trim()) refuse('短信验证码错误')
  sms.isUsed = true
}

desk('短信验证码', (session) => {
  const waiting = kept(session).sent.filter(({ isUsed }) => !isUsed).slice(0, 20)
  const lines = waiting.map(
    ({ mobile, code, at }) => `<tr><td>${safe(mobile)}<td><b>${code}</b><td>${new Date(at).toLocaleTimeString('zh-CN')}`,
  )
  return lines.length ? `<table>${lines.join('')}</table>` : '<p>没有待使用的验证码</p>'
})
