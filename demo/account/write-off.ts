import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import { CardStatus, type ClerkCard } from '@/core/records/card'
import { example, pageOf, refuse, serve, takeOnce, tell, type Session } from '../frame'
import { stores } from '../config/stores'
import { qrPicture } from '../qr'
import { cardStatus, heldCards, ownCard, usedOf, usesFor, type HeldCard } from './cards'
import { nameOf } from './giving'
import { member, people, type Account } from './users'

serve($api.card.clerk_code, ({ id }, session) => {
  const held = ownCard(id, session)
  if (cardStatus(held, member(session).id) !== CardStatus.usable) refuse('这张卡券没有可用的核销码')
  return { file_path: qrPicture(`${session.host}/?#/pages/card/clerk/clerk?code=${held.code}`), code: held.code }
})

/** The first of somebody's stores that takes the card; undefined for who is no clerk of any. */
const storeOf = ({ card }: HeldCard, { clerkAt }: Account) => clerkAt.find((id) => card.stores.includes(id))

/** The card that a clerk asks for. Its holder may look at it as well, nobody else. */
function atCounter({ id, code }: { id?: string; code?: string }, session: Session): HeldCard {
  const user = member(session)
  const held = heldCards(session).find((one) => (code ? one.code === code : one.id === Number(id)))
  if (!user.clerkAt.length && held?.user_id !== user.id) refuse('只有门店的核销员可以核销卡券')
  return held ?? refuse(code ? '核销码已失效，请顾客重新打开' : '卡券不存在')
}

function forClerk(held: HeldCard, user: Account, session: Session): ClerkCard {
  const { card, from, until, user_id, uses } = held
  const mayUse = storeOf(held, user) !== undefined
  const holder = people(session).accounts.find((one) => one.id === user_id)!
  return {
    card_name: card.name,
    pic_url: card.pic_url,
    number: card.number,
    use_number: usedOf(uses),
    is_use: cardStatus(held, user_id) === CardStatus.usable ? 0 : 1,
    receive_id: 0,
    start_time: timeText(from).slice(0, 16),
    end_time: timeText(until).slice(0, 16),
    created_at: timeText(from).slice(0, 16),
    content: card.content,
    name: mayUse ? holder.nickname : '',
    mobile: mayUse ? holder.mobile : '',
    is_store_permission: mayUse ? 1 : 0,
  }
}

serve($api.card.clerk_detail, (asked, session) => forClerk(atCounter(asked, session), member(session), session))

serve($api.card.clerk, (asked, session) => {
  const user = member(session)
  const held = atCounter(asked, session)
  const store_id = storeOf(held, user) ?? refuse('无该门店核销权限')
  if (!(asked as { code?: string }).code) refuse('请扫描顾客出示的核销码')
  const use_number = Number(asked.use_number)
  takeOnce(asked.token, session, () => {
    const done = usedOf(held.uses)
    if (done !== Number(asked.used)) refuse('这张卡券刚刚核销过，请核对剩余次数')
    if (cardStatus(held, held.user_id) !== CardStatus.usable) refuse('这张卡券已经用完或过期了')
    const left = held.card.number - done
    if (!Number.isInteger(use_number) || use_number < 1 || use_number > left) refuse(left === 1 ? '只剩1次，请输入1' : `请输入1到${left}之间的整数`)
    held.uses.push({ at: Date.now(), use_number, store_id, clerk_id: user.id })
  })
  return tell(`核销成功，本次核销${use_number}次，剩余${held.card.number - usedOf(held.uses)}次`, forClerk(held, user, session))
})

serve($api.card.clerk_history, ({ id, page }, session) => {
  const user = member(session)
  const shownTo = heldCards(session).find((one) => one.id === Number(id) && storeOf(one, user))
  const uses = shownTo?.uses ?? usesFor(ownCard(id, session), user.id)
  const history = uses.map(({ at, use_number, store_id, clerk_id }, index) => ({
    id: index + 1,
    use_number,
    clerked_at: timeText(at),
    store_name: stores.find((store) => store.id === store_id)?.name ?? '',
    clerk_user: nameOf(clerk_id, session),
  }))
  return pageOf(history.toReversed(), page)
})

example('/pages/card/clerk/clerk', { id: 1 })
