/*
 * Carries somebody's application to become a captain from the form through the entry fee to the
 * mall's decision. The record kept in captains holds the state: applying sets it to unpaid, the
 * paid fee moves it to waiting, and the review turns it into captain or refused, a refusal also
 * giving the fee back. Each step checks the status left by the one before, so they can't be
 * skipped or repeated. The endpoints that change the applicant's own record answer with
 * ownMiddleman, so the page gets the new state at once.
 */
import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import { toYuan } from '@/core/base/money'
import { MiddlemanStatus, type OwnMiddleman } from '@/core/records/community'
import { regionText } from '../account/addresses'
import { moveBalance } from '../account/balance'
import { member, people, type Account } from '../account/users'
import { figuresOf } from '../agents/withdrawals'
import { example, keep, refuse, serve, serveOnce, type Session } from '../frame'
import { applicant, reviewed } from '../staff/reviews'
import { createPayment } from '../account/payment'
import { captainOf, captainRecord, captains, type Captain } from './captains'
import { communitySetting } from './data/activities'

/** What a captain pays before the mall looks at the application; who is refused gets it back. */
const FEE = 99_00

/**
 * Joins the public record of a captain with the state of the application and the earnings.
 * Somebody without a record would get the prompt that captainRecord uses as a location, so that is
 * blanked here. A captain sees only the day in apply_at, everybody else on record the time to the
 * minute.
 */
function ownMiddleman(user: Account, session: Session): OwnMiddleman {
  const known = captains(session).get(user.id)
  const { all_bonus, total_bonus } = figuresOf('community', user, session)
  return {
    ...captainRecord(known, session),
    ...(!known && { location: '' }),
    status: known?.status ?? MiddlemanStatus.none,
    apply_at: known ? timeText(known.at).slice(0, known.status === MiddlemanStatus.captain ? 10 : 16) : '',
    reason: known?.reason ?? '',
    pay_price: toYuan(FEE),
    money: total_bonus!,
    total_money: all_bonus!,
  }
}

serve($api.community.recruit, () => ({ recruit_content: communitySetting.recruit_content }))
serve($api.community.own, (_, session) => ({ middleman: ownMiddleman(member(session), session), setting: communitySetting }))

serveOnce($api.community.apply, (sent, session) => {
  const user = member(session)
  const known = captains(session).get(user.id)
  // Only these three statuses stop an application. Somebody unknown, reset to none or refused goes
  // on, and the set below replaces the whole former record.
  if (known?.status === MiddlemanStatus.captain) refuse('您已经是团长')
  if (known?.status === MiddlemanStatus.unpaid || known?.status === MiddlemanStatus.waiting) refuse('您已经提交过申请，请刷新页面查看')
  const [name, location, detail] = [sent.name, sent.location, sent.detail].map((text) => (text ?? '').trim()) as [string, string, string]
  // A name has 1 to 10 characters after trimming, a mobile number exactly 11 digits beginning with
  // 1.
  if (!name || name.length > 10 || !/^1\d{10}$/.test(sent.mobile)) refuse('请填写真实姓名和手机号')
  if (!detail) refuse('请输入详细提货地址')
  const region = { province_id: Number(sent.province_id), city_id: Number(sent.city_id), district_id: Number(sent.district_id) }
  regionText(region)
  // The record goes in as unpaid, so captainOf doesn't find it yet and no buyer can be bound to
  // it. Coordinates that are missing, unreadable or 0 become undefined, for which wayTo gives no
  // distance.
  captains(session).set(user.id, {
    ...region, name, mobile: sent.mobile, location, detail,
    latitude: Number(sent.latitude) || undefined, longitude: Number(sent.longitude) || undefined,
    user_id: user.id, status: MiddlemanStatus.unpaid, at: Date.now(), reason: '',
  })
  return { middleman: ownMiddleman(user, session) }
})

serve($api.community.apply_again, (_, session) => {
  const user = member(session)
  const known = captains(session).get(user.id)
  // Only the status goes back; name, address and reason stay in the record and are returned with
  // it.
  if (known && known.status >= MiddlemanStatus.refused) known.status = MiddlemanStatus.none
  return { middleman: ownMiddleman(user, session) }
})

/** The payments of entry fees that are still open, by applicant. */
const fees = keep(() => new Map<number, number>())

// Gives out the payment of the entry fee. Asking again while it is open returns the same pay_id
// instead of a second payment for the same fee.
serve($api.community.apply_pay, (_, session) => {
  const user = member(session)
  // Takes the session as an argument because the payment brings its own when it is paid, which can
  // be long after this request.
  const isDue = (at: Session) => captains(at).get(user.id)?.status === MiddlemanStatus.unpaid
  if (!isDue(session)) refuse('这笔费用已经支付')
  if (!fees(session).has(user.id)) {
    const payment = createPayment(session, {
      amount: FEE,
      title: communitySetting.apply_money_name,
      paid(payer) {
        // Checked again at the moment of paying, since the status may have changed after the
        // payment was created.
        if (!isDue(payer)) refuse('这笔费用已经支付')
        Object.assign(captains(payer).get(user.id)!, { status: MiddlemanStatus.waiting, at: Date.now() })
        // Forgotten once paid. Who is refused and applies again must get a new payment, not the id
        // of the settled one.
        fees(payer).delete(user.id)
      },
    })
    fees(session).set(user.id, payment)
  }
  return { pay_id: fees(session).get(user.id)! }
})

serve($api.community.save_address, ({ detail = '' }, session) => {
  const user = member(session)
  const captain = captainOf(user.id, session) ?? refuse('您还不是团长')
  // An address of nothing but spaces trims to an empty string and is refused before the
  // assignment, so the old one stays.
  captain.detail = detail.trim() || refuse('请输入详细提货地址')
  return { middleman: ownMiddleman(user, session) }
})

// The mall decides.

const waitingCaptains = (session: Session): Captain[] => [...captains(session).values()].filter(({ status }) => status === MiddlemanStatus.waiting)

/**
 * Takes only a waiting application, so a second decision on the same one throws. From here on the
 * record's time is that of the decision, no longer that of the payment.
 */
function decide(userId: number, status: typeof MiddlemanStatus.captain | typeof MiddlemanStatus.refused, reason: string, session: Session) {
  const asked = captains(session).get(userId)
  if (asked?.status !== MiddlemanStatus.waiting) refuse('这份申请已经处理过')
  Object.assign(asked, { status, reason: reason.trim(), at: Date.now() })
}

// Applications go by the applicant's user id here, as nobody has more than one record.
reviewed('community', {
  waiting: (session) => waitingCaptains(session).map(({ user_id, name, at }) => ({ id: user_id, name, created_at: timeText(at) })),
  detail(userId, session) {
    const asked = waitingCaptains(session).find(({ user_id }) => user_id === userId) ?? refuse('这份申请已经处理过')
    const { name, mobile, location, detail, at } = asked
    return { user: applicant(userId, session), name, mobile, districts: regionText(asked), address: `${location} ${detail}`.trim(), created_at: timeText(at) }
  },
  agree: (userId, session) => decide(userId, MiddlemanStatus.captain, '', session),
  refuse(userId, reason, session) {
    // Has to come before the refund: it throws when the application is no longer waiting, and so
    // the fee can't be paid back twice.
    decide(userId, MiddlemanStatus.refused, reason, session)
    const user = people(session).accounts.find(({ id }) => id === userId)
    if (user) moveBalance(user, FEE, `申请未通过，退回${communitySetting.apply_money_name}`, session)
  },
})

example('/pages/app_admin/community-detail/community-detail', { id: 11 })
