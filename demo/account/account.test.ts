import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import './account'
import '../office/office'
import { answers, Whole, type Session } from '../frame'
import { servePicture } from '../media'
import { proveMobile } from './sms'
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
  session = { mall: { id: 'test' }, token: '', host: 'http://localhost', files: new Map() } as unknown as Session
  session.token = signIn(session, people(session).accounts[0])
})

test('a code proves only the number that it was sent to, once', () => {
  const { validate_code_id, sms_captcha } = sendCode(OTHER)
  const signInAs = (mobile: string) => ask($api.registered.login, { type: 'mobile', mobile, validate_code_id, captcha: sms_captcha })
  expect(() => signInAs(OWN)).toThrow('请先获取验证码')
  expect(() => signInAs(OTHER)).toThrow('该手机号尚未注册')
  expect(() => signInAs(OTHER)).toThrow('请先获取验证码')
})

test('neither codes nor passwords can be guessed', () => {
  const { validate_code_id, sms_captcha } = sendCode(OWN)
  const byCode = (captcha: string) => ask($api.registered.login, { type: 'mobile', mobile: OWN, validate_code_id, captcha })
  const byPassword = (password: string) => ask($api.registered.login, { type: 'username', mobile: OWN, password })
  for (let tries = 0; tries < 5; tries++) {
    expect(() => byCode('wrong')).toThrow('错误')
    expect(() => byPassword('wrong')).toThrow('错误')
  }
  expect(() => byCode(sms_captcha)).toThrow('已失效')
  expect(() => byPassword('demo1234')).toThrow('错误次数过多')
  expect(() => sendCode(OWN)).toThrow('太频繁')
})

test.each<[string, string, object]>([
  ['a shopper', 'registered/login', { type: 'username', mobile: OWN }],
  ['a merchant', 'mch/login', { username: 'mumu' }],
])('strangers who guess the password of %s lock out themselves, and many together whoever is new, but never its owner', (_, route, account) => {
  const from = (address: number, password: string) => () =>
    answers.get(route)!({ ...account, password }, { ...session, address: `10.0.0.${address}` })
  const guess = (address: number) => {
    for (let tries = 0; tries < 5; tries++) expect(from(address, 'wrong')).toThrow('错误')
  }
  guess(1)
  expect(from(1, 'demo1234')).toThrow('30分钟后再试')
  expect(from(2, 'demo1234')()).toBeTruthy()
  for (let address = 11; address < 21; address++) guess(address)
  expect(from(3, 'demo1234')).toThrow('30分钟后再试')
  expect(from(2, 'demo1234')()).toBeTruthy()
})

test.each<[string, number, (at: number) => [mobile: number, address: number, member: number]]>([
  ['to one number', 20, (at) => [0, at % 3, at % 2]],
  ['to one number from one address', 10, (at) => [0, 0, at % 2]],
  ['from one address', 100, (at) => [at, 0, at % 6]],
  ['for one member', 20, (at) => [at, at, 0]],
])('the messages %s end after %i a day, used or not', (_, most, chosen) => {
  const now = Date.now()
  const send = (at: number) => {
    const [mobile, address, member] = chosen(at)
    session = { ...session, address: `10.0.0.${address}`, token: signIn(session, people(session).accounts[member]!) }
    const { validate_code_id, sms_captcha } = sendCode(String(13900000000 + mobile))
    proveMobile(session, String(13900000000 + mobile), validate_code_id, sms_captcha)
  }
  for (let at = 0; at < most; at++) send(at)
  expect(() => send(most)).toThrow('24小时后再试')
  vi.spyOn(Date, 'now').mockReturnValue(now + 25 * 3600_000)
  send(most)
})

test('a picture and a code wait for their owner, whatever others ask for meanwhile', async () => {
  const askPicture = () => (ask($api.registered.captcha, {}) as Whole).body as { url: string }
  const read = async ({ url }: { url: string }) => {
    let svg = ''
    await servePicture(new URL(url), { setHeader() {}, end: (text: string) => (svg = text) } as any, session)
    return svg.replace(/<[^>]*>/g, '')
  }
  const othersAsk = (act: (at: number) => unknown) => {
    const own = session
    for (let at = 0; at < 40; at++) {
      session = { ...own, address: `10.0.0.${at % 4}`, token: signIn(own, people(own).accounts[at % 4]!) }
      act(at)
    }
    session = own
  }
  const first = askPicture()
  othersAsk(askPicture)
  const { msg, data } = (ask($api.registered.sms, { mobile: OWN, pic_captcha: await read(first) }) as Whole).body as any
  othersAsk((at) => sendCode(String(13900000000 + at)))
  expect(ask($api.registered.login, { type: 'mobile', mobile: OWN, validate_code_id: data.validate_code_id, captcha: /\d{6}/.exec(msg)![0] })).toBeTruthy()
  for (let at = 0; at < 20; at++) askPicture()
  expect(await read(first)).toBe('')
})

test('picture codes cannot be guessed either, and a portrait is a picture that was uploaded', () => {
  const guess = () => ask($api.registered.sms, { mobile: OTHER, pic_captcha: 'wrong' })
  for (let tries = 0; tries < 5; tries++) expect(guess).toThrow('图形验证码错误')
  expect(guess).toThrow(/30分钟后再试/)

  const { url } = ask($api.upload.file, { database: 'data:image/png;base64,AAAA' }) as { url: string }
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
