import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { speck } from '@/tests/speck'
import './account'
import '../staff/office'
import { answers, Whole, type Session } from '../frame'
import { servePicture } from '../media'
import { phoneOf } from '../phone-of'
import { people, signIn } from './users'

const OWN = '13800000001'
const OTHER = '13800000009'
let session: Session
const ask = (url: string, data: object) => answers.get(routeText(url))!(data, session)

/** Sends a code from a member's session and reads it off the demo's message. */
function sendCode(mobile: string) {
  const { msg, data } = (ask($api.phone.sms, { mobile }) as Whole).body as { msg: string; data: { validate_code_id: number } }
  return { validate_code_id: String(data.validate_code_id), sms_captcha: /\d{6}/.exec(msg)![0] }
}

beforeEach(() => {
  session = phoneOf({ mall: { id: 'test' } }, 1).session
})

test('a code proves only the number that it was sent to, once', () => {
  const { validate_code_id, sms_captcha } = sendCode(OTHER)
  const signInAs = (mobile: string) => ask($api.registered.login, { type: 'mobile', mobile, validate_code_id, captcha: sms_captcha })
  expect(() => signInAs(OWN)).toThrow('请先获取验证码')
  expect(() => signInAs(OTHER)).toThrow('该手机号尚未注册')
  expect(() => signInAs(OTHER)).toThrow('请先获取验证码')
})

test('neither codes nor the password of somebody who is signed in can be guessed', () => {
  const { validate_code_id, sms_captcha } = sendCode(OWN)
  const byCode = (captcha: string) => ask($api.registered.login, { type: 'mobile', mobile: OWN, validate_code_id, captcha })
  const byPassword = (password: string) => ask($api.registered.authentication, { type: 'password', password })
  for (let tries = 0; tries < 5; tries++) {
    expect(() => byCode('wrong')).toThrow('错误')
    expect(() => byPassword('wrong')).toThrow('错误')
  }
  expect(() => byCode(sms_captcha)).toThrow('已失效')
  expect(() => byPassword('demo1234')).toThrow('30分钟后再试')
  expect(() => sendCode(OWN)).toThrow('太频繁')
  // Whoever knows a number could otherwise keep its owner out.
  const signInWith = (password: string) => ask($api.registered.login, { type: 'username', mobile: OWN, password })
  for (let tries = 0; tries < 60; tries++) expect(() => signInWith('wrong')).toThrow('手机号或密码错误')
  expect(signInWith('demo1234')).toBeTruthy()
})

test('a picture serves any number for ten minutes, whatever others ask for meanwhile', async () => {
  const now = Date.now()
  const askPicture = () => (ask($api.registered.captcha, {}) as Whole).body as { url: string }
  const read = async ({ url }: { url: string }) => {
    let svg = ''
    await servePicture(new URL(url), { setHeader() {}, end: (text: string) => (svg = text) } as any, session)
    return svg.replace(/<[^>]*>/g, '')
  }
  const picture = askPicture()
  for (let others = 0; others < 100; others++) askPicture()
  const pic_captcha = await read(picture)
  const send = (mobile: string) => (ask($api.registered.sms, { mobile, pic_captcha }) as Whole).body as any
  send(OTHER)
  const { msg, data } = send(OWN)
  expect(ask($api.registered.login, { type: 'mobile', mobile: OWN, validate_code_id: data.validate_code_id, captcha: /\d{6}/.exec(msg)![0] })).toBeTruthy()
  vi.spyOn(Date, 'now').mockReturnValue(now + 11 * 60_000)
  expect(() => send(OTHER)).toThrow('图形验证码错误')
  expect(await read(picture)).toBe('')
})

test('a portrait is a picture that was uploaded', async () => {
  const { url } = (await ask($api.upload.file, { database: speck })) as { url: string }
  expect(() => ask($api.registered.avatar, { avatar: 'https://elsewhere.example/me.png' })).toThrow('头像地址无效')
  ask($api.registered.avatar, { avatar: url })
  expect(people(session).accounts[0]!.avatar).toBe(url)
})

test('a new number needs a passed identity check, and one check serves one change', () => {
  const change = (mobile: string) => ask($api.registered.verify_phone, { mobile, ...sendCode(mobile) })
  expect(() => change(OTHER)).toThrow('请先验证身份')
  ask($api.registered.authentication, { type: 'password', password: 'demo1234' })
  change('13800000008')
  expect(() => change('13800000007')).toThrow('请先验证身份')
})

test('nobody is invited by a link that names their own number to be', () => {
  const { accounts } = people(session)
  const next = 1 + Math.max(...accounts.map(({ id }) => id))
  const invitedBy = [next, 1].map((inviter, at) => {
    session = { ...session, inviter }
    const mobile = `1380000090${at}`
    ask($api.registered.register, { mobile, ...sendCode(mobile) })
    return accounts.at(-1)!.invitedBy
  })
  expect(invitedBy).toEqual([0, 1])
})

test('a new password ends every sign-in', () => {
  const elsewhere = { ...session, token: signIn(session, people(session).accounts[0]) }
  ask($api.registered.password, { type: 'u_password', old_password: 'demo1234', new_password: 'fresh5678', again_password: 'fresh5678' })
  for (session of [session, elsewhere]) expect(() => ask($api.user.user_info, {})).toThrow('请先登录')
})
