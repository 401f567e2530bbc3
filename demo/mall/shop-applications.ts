/*
 * Takes a customer's application for a shop through to its end. Customers send it and ask how it
 * stands; staff decide through the review list or the desk, and both ways end in approve or
 * reject. All of them work on one map with a single application per customer, keyed by user id. An
 * application starts as waiting, and only a waiting one can be decided. Approval creates the
 * merchant's account and the shop together; a rejected customer may apply again.
 */
import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { FormField } from '@/core/records/checkout'
import type { FormAnswer } from '@/core/records/order'
import { ShopApplication, type MerchantApplication } from '@/core/records/shop'
import { regionText } from '../account/addresses'
import { member, people } from '../account/users'
import { desk, safe } from '../desk'
import { example, keep, refuse, serve, serveOnce, tell, type Session } from '../frame'
import { merchants } from '../staff/office'
import { applicant, reviewed } from '../staff/reviews'
import { picture } from '../pictures'
import { aroundTheClock, trades } from '../goods/data/shops'
import { shops } from '../goods/shops'
import { checkAnswered } from '../upload'

type Region = 'province_id' | 'city_id' | 'district_id'
/**
 * The three region fields are numbers here, whatever MerchantApplication declares, because
 * regionText and the new shop take them as numbers.
 */
interface Application extends Omit<MerchantApplication, Region>, Record<Region, number> {
  form_data: FormAnswer[]
  /**
   * The application holds it because approve copies it into the merchant's account. It is left out
   * of what apply_status answers.
   */
  password: string
  /** 0 waits, 1 approved, 2 rejected. */
  status: number
  /**
   * The reason given on rejection; empty while waiting, and cleared by a new application.
   */
  review_remark: string
  created_at: string
}

/** Applications for a shop, by the customer who made them. */
const applications = keep(() => new Map<number, Application>([[13, earlier()]]))

/**
 * Answers are matched to these by label, so rewording a required one means that answers under its
 * old label no longer count.
 */
const questions: FormField[] = [
  { key: 'radio', label: '有没有实体店', list: ['有', '没有'], is_required: 1 },
  { key: 'text', label: '大约多久能发货', hint: '例如：当天' },
]
/**
 * A function, so that the times and objects are made when the map is. It dates the application
 * five hours back, which gives reviewers something waiting from the start.
 */
const earlier = (): Application => ({
  realname: '郑三', mobile: '13800000013', wechat: 'zheng-taoqi', username: 'zheng', name: '郑家陶器',
  province_id: 330000, city_id: 330100, district_id: 330106, address: '转塘街道象山艺术公社 9 号', service_mobile: '13800000013',
  mch_common_cat_id: 2, mch_common_cat_str: '手工百货', password: 'demo1234', status: ShopApplication.waiting, review_remark: '',
  created_at: timeText(Date.now() - 5 * 3600_000),
  form_data: [
    { key: 'radio', label: '有没有实体店', value: '有' },
    { key: 'text', label: '大约多久能发货', value: '两天，现做的要一周' },
    { key: 'img_upload', label: '作品照片', value: [picture({ of: '🏺', bg: 'sand' }), picture({ of: '🍵', bg: 'mint' })] },
  ],
})

const agreement = [
  '店铺只卖自己有权出售的商品，图片和说明与实物一致。',
  '付款后四十八小时内发货，坏损由店铺承担。',
  '货款在买家确认收货后进入店铺账户，可以随时提现。',
].map((line, index) => `<p>${index + 1}. ${line}</p>`).join('')

/** Whether another shop signs in with a name, or somebody else has asked for it. */
export const isNameTaken = (name: string, session: Session, own: { mch_id?: number; userId?: number }) =>
  merchants(session).accounts.some(({ username, mch_id }) => username === name && mch_id !== own.mch_id)
  || [...applications(session)].some(([id, { username, status }]) => username === name && status === ShopApplication.waiting && id !== own.userId)

serve($api.mch.apply_status, (_, session) => {
  // A customer who has not applied gets an empty object here, hence the status none and no mch,
  // but still the trades, questions and agreement needed to fill in the form.
  const known = applications(session).get(member(session).id)
  // The password stays here.
  const { password: _password, status = ShopApplication.none, ...mch } = known ?? ({} as Partial<Application>)
  return { status, mch: known ? (mch as Omit<Application, 'password' | 'status'>) : undefined, category_list: trades, form_data: questions, setting: { status: 1 as const, agreement } }
})

// Every check comes before the map is written, so a refused request leaves the earlier application
// as it was. Waiting and approved applications block a new one; a rejected one doesn't.
serveOnce($api.mch.apply, (sent, session) => {
  const user = member(session)
  const known = applications(session).get(user.id)
  if (known?.status === ShopApplication.waiting) refuse('您已经提交过申请，请等待审核')
  if (known?.status === ShopApplication.agreed) refuse('您的申请已经通过')
  // Absent fields become empty text and surrounding blanks go, so a name made of spaces counts as
  // missing.
  const text = (name: keyof typeof sent) => String(sent[name] ?? '').trim()
  // The customer's page doesn't get the old password back, so someone applying again may leave it
  // out and keep it. An empty string is not replaced by the old one and fails the next check.
  const password = sent.password ?? known?.password
  const needed = ['realname', 'username', 'name', 'address', 'service_mobile'] as const
  // A mobile number is a 1 followed by ten digits. The wechat name may stay empty, as it is not
  // among the needed fields.
  if (needed.some((name) => !text(name)) || !password || !/^1\d{10}$/.test(text('mobile'))) refuse('请把资料填写完整')
  // The number sent must belong to a listed trade; the name stored later comes from that entry,
  // not from the request.
  const trade = trades.find(({ id }) => id === Number(sent.mch_common_cat_id)) ?? refuse('请选择所售类目')
  const [province_id, city_id, district_id] = [Number(sent.province_id), Number(sent.city_id), Number(sent.district_id)]
  regionText({ province_id, city_id, district_id })
  if (isNameTaken(text('username'), session, { userId: user.id })) refuse('这个账号已经有人使用')
  const form_data = JSON.parse(sent.form_data || '[]') as FormAnswer[]
  checkAnswered(form_data, session, known?.form_data)
  const unanswered = questions.find(({ label, is_required }) => is_required && !form_data.some((one) => one.label === label && one.value))
  if (unanswered) refuse(`请填写${unanswered.label}`)
  // Replaces the whole record: after a rejection the status is waiting again, the remark is gone
  // and the time is new.
  applications(session).set(user.id, {
    realname: text('realname'), mobile: text('mobile'), wechat: text('wechat'), username: text('username'), name: text('name'),
    province_id, city_id, district_id, address: text('address'), service_mobile: text('service_mobile'),
    mch_common_cat_id: trade.id, mch_common_cat_str: trade.name,
    form_data, password, status: ShopApplication.waiting, review_remark: '', created_at: timeText(),
  })
  return tell('申请已提交，请耐心等待审核')
})

/** What the mall takes of each payment to a shop, in per mille. */
const USUAL_RATE = 6

/**
 * Everything that shows or decides an application goes through here, so a second approval can't
 * open a second shop. An unknown customer gets the same refusal as a finished application.
 */
function waitingApplication(userId: number, session: Session): Application {
  const asked = applications(session).get(userId)
  return asked?.status === ShopApplication.waiting ? asked : refuse('这份申请已经处理过')
}

/** Opens the shop that somebody has applied for; its merchant signs in with the name and password of the application. */
function approve(userId: number, session: Session, transfer_rate = USUAL_RATE) {
  const asked = waitingApplication(userId, session)
  // The rate is in per mille: 6 takes 0.60 of a payment of 100.00, and 1000 takes all of it. This
  // check has to stay ahead of the status change, or a bad rate would leave an approved
  // application without a shop.
  if (!Number.isInteger(transfer_rate) || transfer_rate < 0 || transfer_rate > 1000) refuse('手续费率应为0~1000的整数')
  asked.status = ShopApplication.agreed
  const { realname, province_id, city_id, district_id } = asked
  // One above the highest number in use: with shops 1 and 2 the new one is 3. There must be a shop
  // already, since the maximum of nothing is -Infinity.
  const mch_id = 1 + Math.max(...shops(session).map((shop) => shop.mch_id))
  // The account and the shop carry the same mch_id; that is what ties the merchant's sign-in to
  // the shop.
  merchants(session).accounts.push({ mch_id, username: asked.username, password: asked.password })
  // Starts with all counts at 0 and a stock picture. The merchant's name, region, street and rate
  // go into inner, which shopInfo takes out before shoppers get the record.
  shops(session).push({
    mch_id, owner: userId, name: asked.name, description: '', followers: 0,
    cover_url: picture({ of: '🏪', bg: 'mint', view: 'icon', w: 200, h: 200 }),
    pic_url: [{ pic_url: picture({ of: '🏪', bg: 'mint', w: 1500, h: 620 }) }],
    order_goods_count: 0, comment_count: 0, is_web_service: 0, web_service_url: '', service_mobile: asked.service_mobile, qr_code_url: '',
    mobile: asked.mobile, latitude: '', longitude: '', wechat: asked.wechat,
    inner: { hours: aroundTheClock, realname, region: { province_id, city_id, district_id }, street: asked.address, transfer_rate },
    cat_style: '1', trade: Number(asked.mch_common_cat_id),
  })
}

/**
 * The reason may be empty. The record stays in the map as refused, so the customer can read the
 * remark and apply again.
 */
function reject(userId: number, reason: string, session: Session) {
  const asked = waitingApplication(userId, session)
  Object.assign(asked, { status: ShopApplication.refused, review_remark: reason.trim() })
}

reviewed('mch', {
  waiting: (session) =>
    [...applications(session)]
      .filter(([, { status }]) => status === ShopApplication.waiting)
      .map(([id, { name, created_at }]) => ({ id, name, created_at })),
  detail(userId, session) {
    // The rest object holds every field not named, the password among them, so it goes to
    // regionText alone and must not be spread into the answer.
    const { realname, mobile, wechat, name, address, mch_common_cat_str, service_mobile, form_data, ...region } = waitingApplication(userId, session)
    return {
      user: applicant(userId, session), realname, mobile, wechat, scope: name, districts: regionText(region), address,
      cat_name: mch_common_cat_str, service_mobile, form_data, transfer_rate: USUAL_RATE,
    }
  },
  // An empty rate would turn into 0 and waive the fee, so it is made NaN, which approve refuses.
  // The text '0' still passes as a deliberate zero.
  agree: (userId, session, { transfer_rate }) => approve(userId, session, Number(transfer_rate || NaN)),
  refuse: reject,
})

desk(
  '商家入驻申请',
  (session) =>
    [...applications(session)]
      .filter(([, { status }]) => status === ShopApplication.waiting)
      .map(([id, { name, realname }]) => {
        const nickname = people(session).accounts.find((one) => one.id === id)?.nickname
        return `<p>${safe(name)}（${safe(realname)}，${safe(nickname)}） <button name="approve" value="${id}">通过</button> <button name="reject" value="${id}">不通过</button>`
      })
      .join('') + '<p><input name="reason" placeholder="不通过的原因，可以不填">',
  (form, session) => {
    // The desk has no field for a rate, so the shop gets the usual one.
    if (form.approve) approve(Number(form.approve), session)
    if (form.reject) reject(Number(form.reject), form.reason ?? '', session)
    return form.approve ? '店铺已开通' : '申请已退回'
  },
)

// The customer number of the application that waits from the start.
example('/pages/app_admin/mch-detail/mch-detail', { id: 13 })
