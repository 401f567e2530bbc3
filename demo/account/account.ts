import { createHash } from 'node:crypto'
import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { CouponType } from '@/core/records/coupon'
import type { RegistrationSettings } from '@/core/records/registration'
import { Grant } from '@/core/records/user'
import { keep, refuse, serve, serveOnce, type Session } from '../frame'
import { takeUpload } from '../upload'
import { qrPicture } from '../qr'
import { moveBalance } from './balance'
import { giveCoupon } from './coupons'
import { coupons } from './data/coupons'
import { proveMobile } from './sms'
import { checkSecret } from './tries'
import { account, member, people, signIn, signOut, tellOfUser, type Account } from './users'

const findAccount = (session: Session, mobile: string) => people(session).accounts.find((one) => mobile && one.mobile === mobile)
/** Whether this is the password of somebody. People who have signed up by code have none until they set one. */
const hasPassword = (user: Account | undefined, typed: string) => Boolean(user?.password) && user?.password === typed

serve($api.registered.url, ({ url }) => {
  const back = new URL(url)
  back.searchParams.set('code', 'demo')
  return { url: back.href }
})

// Signed as WeChat wants it, but with a ticket that the real one never gave out and will refuse.
serve($api.registered.weChat, ({ url }) => {
  const timestamp = Math.floor(Date.now() / 1000)
  const noncestr = crypto.randomUUID()
  const signed = `jsapi_ticket=demo&noncestr=${noncestr}&timestamp=${timestamp}&url=${url}`
  return { appid: 'demo', timestamp, noncestr, signature: createHash('sha1').update(signed).digest('hex') }
})

serveOnce($api.registered.login, (data, session) => {
  if (data.type === 'wechat') {
    const follower = people(session).accounts.find(({ wechat }) => wechat && wechat === data.code)
    return { access_token: signIn(session, follower ?? refuse('微信登录失败，请重试')) }
  }
  const user = findAccount(session, data.mobile)
  if (data.type !== 'username') proveMobile(session, data.mobile, data.validate_code_id, data.captcha)
  else if (!hasPassword(user, data.password)) refuse('手机号或密码错误')
  return { access_token: signIn(session, user ?? refuse('该手机号尚未注册，请点“手机号快速注册”')) }
})

const registration = keep(
  (): RegistrationSettings => ({
    agreement_name: '用户注册协议',
    declare_name: '隐私声明',
    agreement: `<h3>欢迎来到拾光小集</h3>
<p>这是一家演示商城，商品、订单和付款都不是真的。注册后您可以像在真正的商城里一样逛、买、退。</p>
<h4>一、您的账号</h4><p>一个手机号对应一个账号。请保管好密码和验证码，不要告诉他人。</p>
<h4>二、购买与售后</h4><p>价格和库存以提交订单时为准。收到商品七天内可以申请退货。</p>
<h4>三、注销</h4><p>您可以随时联系客服注销账号。</p>`,
    declare: `<h3>我们怎样对待您的信息</h3>
<p>我们只收集完成订单需要的信息：手机号、收货地址和订单内容。</p>
<p>演示商城把一切留在内存里，重新启动后全部清空。</p>`,
    list: [{ name: 'shiguang-kefu', qrcode_url: qrPicture('shiguang-kefu') }],
  }),
)
serve($api.registered.register_data, (_, session) => registration(session))

/** What new members find on their balance, in cents, so that they can try to pay from it. */
const WELCOME = 200_00

serveOnce($api.registered.register, ({ mobile, validate_code_id, sms_captcha }, session) => {
  proveMobile(session, mobile, validate_code_id, sms_captcha)
  if (findAccount(session, mobile)) refuse('该手机号已注册，请直接登录')
  const { accounts } = people(session)
  const id = 1 + Math.max(...accounts.map((one) => one.id))
  const user = account(id, mobile, `新朋友${mobile.slice(-4)}`, {
    password: '',
    integral: 0,
    balance: 0,
    payPassword: '',
    // The inviter has to exist already: a link can name any number, even the one that is given out now.
    invitedBy: accounts.some((one) => one.id === session.inviter) ? session.inviter : 0,
    joinedAt: Date.now(),
  })
  accounts.push(user)
  moveBalance(user, WELCOME, '新人见面礼', session)
  const { name, sub_price, min_price } = giveCoupon(id, coupons[0]!, session).coupon
  user.welcome = [
    { share_type: Grant.packet, name: `${toYuan(WELCOME)}元余额`, content: '可以用来付款' },
    { share_type: Grant.coupon, type: CouponType.amount, name, sub_price, content: `满${min_price}元可用` },
  ]
  return { access_token: signIn(session, user) }
})

tellOfUser(({ password }) => ({ is_password: password ? 1 : 0 }))
serve($api.registered.password, (data, session) => {
  const user = member(session)
  if (!data.new_password) refuse('新密码不能为空')
  if (data.new_password.length < 6) refuse('新密码至少6位')
  if (data.new_password !== data.again_password) refuse('两次密码不统一')
  if (data.type === 'u_password') {
    if (!user.password) refuse('尚未设置密码，请使用绑定手机验证')
    checkSecret(session, user.mobile, hasPassword(user, data.old_password), '旧密码错误')
  } else {
    if (data.mobile !== user.mobile) refuse('请输入账号绑定的手机号')
    proveMobile(session, data.mobile, data.validate_code_id, data.sms_captcha)
  }
  user.password = data.new_password
  signOut(session, user)
})

/** Who follows the mall's official account. The demo has none, and takes people's word for it. */
const followers = keep(() => new Set<number>())
serve($api.registered.update, (_, session) => {
  followers(session).add(member(session).id)
  return { subscribe: 1 }
})
tellOfUser(({ id }, session) => ({
  wechat_name: '拾光小集',
  wechat_logo: '/static/image/logo.png',
  qrcode: qrPicture('shiguang-gongzhonghao'),
  other_config: ['index'],
  subscribe: Number(followers(session).has(id)),
}))

serve($api.registered.logout, (_, session) => signOut(session))

serve($api.registered.avatar, ({ avatar }, session) => {
  const user = member(session)
  if (!takeUpload(avatar, 'image/', session)) refuse('头像地址无效')
  user.avatar = avatar
})

serve($api.registered.nickname, ({ nickname }, session) => {
  const user = member(session)
  if (!nickname?.trim()) refuse('昵称不能为空')
  if ([...nickname.trim()].length > 16) refuse('昵称最多16个字')
  user.nickname = nickname.trim()
})

/** Until when a sign-in that has proved its owner may set a new number. */
const proved = keep(() => new Map<string, number>())

serveOnce($api.registered.authentication, (data, session) => {
  const user = member(session)
  if (data.type === 'mobile') proveMobile(session, user.mobile, data.validate_code_id, data.sms_captcha)
  else if (!user.password) refuse('尚未设置密码，请使用短信验证码')
  else checkSecret(session, user.mobile, hasPassword(user, data.password), '密码错误')
  proved(session).set(session.token, Date.now() + 10 * 60_000)
})

function setMobile(session: Session, user: Account, mobile: string, id: string, code: string) {
  proveMobile(session, mobile, id, code)
  if (findAccount(session, mobile)) refuse('该手机号已被其他账号使用')
  user.mobile = mobile
}

serveOnce($api.registered.verify_phone, ({ mobile, validate_code_id, sms_captcha }, session) => {
  const user = member(session)
  if (!((proved(session).get(session.token) ?? 0) > Date.now())) refuse('请先验证身份')
  setMobile(session, user, mobile, validate_code_id, sms_captcha)
  proved(session).delete(session.token)
})

serveOnce($api.phone.binding, (data, session) => {
  const user = member(session)
  if (user.mobile) refuse('已绑定手机号，更换前请先验证身份')
  // A phone number that WeChat hands over can only be read with keys that the demo doesn't have.
  if ('encryptedData' in data) refuse('演示商城不支持微信授权手机号')
  setMobile(session, user, data.mobile, data.validate_code_id, data.sms_captcha)
})
