import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import type { GrantItem, UserInfo } from '@/core/records/user'
import { keep, knowBy, refuse, serve, type Session } from '../frame'
import { picture } from '../pictures'

export interface Account {
  id: number
  mobile: string
  password: string
  nickname: string
  avatar: string
  is_admin: number
  integral: number
  /** Cents. It changes through `moveBalance` only, which keeps the ledger. */
  balance: number
  payPassword: string
  invitedBy: number
  joinedAt: number
  /** The code that WeChat gives for this person; "" for who never came in through it. */
  wechat: string
  /** The mall's stores where this person, a clerk, verifies orders and cards. */
  clerkAt: number[]
  /** What they were given for registering, until they have been told. */
  welcome?: GrantItem[]
}

const TOKEN_LIFE = 30 * 24 * 3600_000

export const account = (id: number, mobile: string, nickname: string, more: Partial<Account> = {}): Account => ({
  id,
  mobile,
  password: 'demo1234',
  nickname,
  avatar: '/static/image/user-default-avatar.png',
  is_admin: 0,
  integral: 860,
  balance: 50000,
  payPassword: '123456',
  invitedBy: 0,
  joinedAt: Date.now() - 61 * 86400_000,
  wechat: '',
  clerkAt: [],
  ...more,
})

/** Whoever uses the mall for long has chosen a picture; new people have the mall's own. */
export const facePicture = (of: string) => picture({ of, bg: 'cream', view: 'icon', w: 120, h: 120 })

/** The people of the demo mall. All sign in with the password "demo1234". */
export const people = keep(() => ({
  accounts: [
    account(1, '13800000001', '林小满', { avatar: facePicture('🐱') }),
    account(2, '13800000002', '掌柜', { avatar: facePicture('🐨'), is_admin: 1 }),
    account(3, '13800000003', '果园商家', { avatar: facePicture('🍊') }),
    // Came in through WeChat and has not bound a number yet.
    account(4, '', '微信访客', { wechat: 'demo' }),
    account(5, '13800000004', '店员小陈', { avatar: facePicture('🐧'), integral: 0, balance: 0, clerkAt: [1, 2] }),
    account(6, '13800000006', '阿禾', { avatar: facePicture('🐶') }),
    // Captains of their neighbourhoods.
    account(7, '13800000016', '周姐', { avatar: facePicture('🌻') }),
    account(8, '13800000017', '老许', { avatar: facePicture('🐼') }),
    // On their way to becoming distributors.
    account(11, '13800000011', '等待审核的小周', { avatar: facePicture('🐢'), invitedBy: 1 }),
    account(12, '13800000012', '被拒绝的小吴', { avatar: facePicture('🐸'), invitedBy: 1 }),
    account(13, '13800000013', '被解除的小郑'),
    // An agent whose upgrade was refused.
    account(14, '13800000014', '升级被拒的小冯'),
  ],
  tokens: new Map<string, { userId: number; until: number }>(),
}))

export function signIn(session: Session, user: Account): string {
  const token = crypto.randomUUID().replaceAll('-', '')
  people(session).tokens.set(token, { userId: user.id, until: Date.now() + TOKEN_LIFE })
  return token
}

/** Ends all sign-ins of somebody, or only the visitor's own. */
export function signOut(session: Session, user?: Account) {
  const { tokens } = people(session)
  if (!user) tokens.delete(session.token)
  else for (const [token, { userId }] of tokens) if (userId === user.id) tokens.delete(token)
}

/** The signed-in person, or undefined for a guest or an expired token. */
export function visitor(session: Session): Account | undefined {
  const { accounts, tokens } = people(session)
  const sign = tokens.get(session.token)
  return sign && sign.until > Date.now() ? accounts.find((user) => user.id === sign.userId) : undefined
}

knowBy((session) => visitor(session)?.id)

/** The signed-in person; others are asked to sign in. */
export const member = (session: Session): Account => visitor(session) ?? refuse('请先登录', -1)

/** Adds to the user info what other files know, such as the cart's count. */
type InfoPart = (user: Account, session: Session) => Partial<UserInfo>
const infoParts: InfoPart[] = []
export const tellOfUser = (part: InfoPart) => void infoParts.push(part)
/** Adds what must be found out before the rest, because money, points and coupons may move meanwhile. */
export const tellFirstOfUser = (part: InfoPart) => void infoParts.unshift(part)

export function infoOf(user: Account, session: Session): UserInfo {
  const inviter = people(session).accounts.find(({ id }) => id === user.invitedBy)
  const info = {
    nickname: user.nickname,
    avatar: user.avatar,
    mobile: user.mobile,
    platform: user.mobile ? 'mobile' : 'wxapp_wechat',
    cart_nums: 0,
    identity: { is_admin: user.is_admin, level_name: '普通会员', parent_name: inviter?.nickname ?? '' },
    options: { user_id: user.id },
    coupon: 0,
    card: 0,
  }
  for (const part of infoParts) {
    const { identity, ...more } = part(user, session)
    Object.assign(info, more)
    Object.assign(info.identity, identity)
  }
  return { ...info, integral: user.integral, balance: toYuan(user.balance) }
}

serve($api.user.user_info, (_, session) => {
  const user = member(session)
  const { welcome } = user
  user.welcome = undefined
  return { ...infoOf(user, session), register: welcome && { coupon_list: welcome } }
})
