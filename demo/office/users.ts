/*
 * Gives the mall's owner searchable lists of customers, distributors and clerks, and changes
 * balances, points, notes, levels and the stores of clerks. Customer and clerk rows are computed
 * from accounts, orders and cards whenever they are needed. The same row serves the list, the
 * comparison in checkSeen before a change and the answer after it. Changes run inside takeOnce
 * with the token that was sent.
 */
import { $api } from '@/core/backend/api'
import { isAmount, toCents, toYuan } from '@/core/base/money'
import { isPaid } from '@/core/forms/order-state'
import type { ClerkRow, UserRow } from '@/core/records/office-people'
import { Cancelling } from '@/core/records/order'
import { moveBalance } from '../account/balance'
import { heldCards, usedOf } from '../account/cards'
import { memberLevels } from '../account/data/levels'
import { levelOf, setLevel, spentBy } from '../account/levels'
import { movePoints } from '../account/points'
import { people, type Account } from '../account/users'
import { distributorsIn } from '../agents/share'
import { isFound, keep, pageOf, refuse, takeOnce, type Session } from '../frame'
import { stores } from '../config/stores'
import { orders, ordersOf } from '../orders/orders'
import { checkSeen } from '../seen'
import { serveOwner } from '../staff/office'

/** What the owner has noted of people. */
const notes = keep(() => new Map([
  [1, { remark_name: '小满老师', remark: '常给幼儿园采购点心和水果，要开发票，周五下午之前送到；对花生过敏，配货时请避开坚果类零食。' }],
]))
const noteOf = (userId: number, session: Session) => notes(session).get(userId) ?? { remark_name: '', remark: '' }

/**
 * The choices for a level, which user_edit also uses to check one. Each level that levelOf can
 * return needs an entry here, since userRow reads the name of the match without a fallback.
 */
const options = [{ id: 0, level: 0, name: '普通会员' }, ...memberLevels.map(({ id, level, name }) => ({ id, level, name }))]

function userRow(user: Account, session: Session): UserRow {
  const member_level = levelOf(user, session)
  const note = noteOf(user.id, session)
  return {
    id: user.id, avatar: user.avatar, nickname: user.nickname,
    member_level, member_name: options.find(({ level }) => level === member_level)!.name,
    ...note,
    order_sum: toYuan(spentBy(user, session)),
    order_count: ordersOf(user.id, session).filter((order) => isPaid(order) && order.cancel_status !== Cancelling.done).length,
    integral: user.integral, balance: toYuan(user.balance),
  }
}

/** Where a clerk works; rows name the first. */
export const storesOf = ({ clerkAt }: Account) => clerkAt.flatMap((at) => stores.flatMap(({ id, name }) => (id === at ? [{ id, name }] : [])))

function clerkRow(clerk: Account, session: Session): ClerkRow & { store: { name: string }[] } {
  const { id, nickname, avatar } = clerk
  const taken = orders(session).filter(({ handedOver }) => handedOver?.clerk_id === id)
  // Order prices are converted to cents before adding and written as yuan once at the end.
  // card_count takes in only the uses that carry this clerk's id.
  return {
    id,
    user: { nickname, userInfo: { avatar } },
    store: storesOf(clerk),
    order_count: taken.length,
    total_price: toYuan(taken.reduce((sum, order) => sum + toCents(order.total_pay_price), 0)),
    card_count: heldCards(session).reduce((sum, { uses }) => sum + usedOf(uses.filter(({ clerk_id }) => clerk_id === id)), 0),
  }
}

/** Sorts by the figure that a code stands for; each has two codes, one for either direction. `first` says which comes first. */
function sorted<Row>(rows: Row[], sort: string, figures: ((row: Row) => unknown)[], first: 1 | -1): Row[] {
  // Codes 1 and 2 mean the first figure, 3 and 4 the second: code 3 gives ceil(1.5) - 1 = 1. Odd
  // codes sort in the direction of first, even ones the other way. An empty sort becomes 0 and
  // index -1, so no figure is found and the rows keep their order.
  const code = Number(sort)
  const figure = figures[Math.ceil(code / 2) - 1]
  const direction = code % 2 ? first : -first
  // Some figures, such as order_sum, have already been through toYuan, so they are turned into
  // numbers before they are compared.
  return figure ? rows.toSorted((a, b) => (Number(figure(a)) - Number(figure(b))) * direction) : rows
}

serveOwner($api.app_admin.user_list, ({ keyword, sort, page }, session) => {
  const found = people(session).accounts.filter(({ id, nickname, mobile }) => {
    // The owner's notes are searched as well, so a customer can be found by words from a remark.
    const { remark, remark_name } = noteOf(id, session)
    return isFound(keyword, id, nickname, mobile, remark, remark_name)
  })
  // Rows are built for everybody found, before the page is cut, because the sort needs figures
  // that exist only in the rows.
  return pageOf(sorted(found.map((user) => userRow(user, session)), sort, [(row) => row.order_sum, (row) => row.order_count], 1), page)
})

serveOwner($api.app_admin.distributor_list, ({ keyword, sort, page }, session) => {
  const found = distributorsIn(session).filter(({ user, name }) => isFound(keyword, user.id, user.nickname, user.mobile, name))
  // Here the sort comes before the conversion, on earned and rest as distributorsIn gives them.
  const rows = sorted(found, sort, [({ earned }) => earned, ({ rest }) => rest], 1).map(({ user, earned, rest }) => {
    const { id, avatar, nickname } = user
    return { id, avatar, nickname, total_money: toYuan(earned), money: toYuan(rest) }
  })
  return pageOf(rows, page)
})

serveOwner($api.app_admin.clerk_people, ({ keyword, sort, page }, session) => {
  // Having at least one entry in clerkAt is what makes an account a clerk; no other mark is
  // tested.
  const rows = people(session).accounts.filter(({ clerkAt }) => clerkAt.length).map((user) => clerkRow(user, session))
  const found = rows.filter(({ user, store }) => isFound(keyword, user.nickname, ...store.map(({ name }) => name)))
  return pageOf(sorted(found, sort, [(row) => row.order_count, (row) => row.total_price, (row) => row.card_count], -1), page)
})

const userOf = (id: string, session: Session) => people(session).accounts.find((user) => user.id === Number(id)) ?? refuse('用户不存在')

serveOwner($api.app_admin.user_recharge, ({ id, seen, type, is_add, num, remark, token }, session) => {
  const user = userOf(id, session)
  takeOnce(token, session, () => {
    const isMoney = type === '1'
    checkSeen(seen, userRow(user, session), (now) => (isMoney ? `余额刚刚变为￥${now.balance}` : `积分刚刚变为${now.integral}`))
    // Points are whole numbers of one to eight digits, so a sign or a decimal point is refused and
    // the direction comes from is_add alone. A zero fits this pattern and is caught by the test of
    // amount.
    const isValid = isMoney ? isAmount(num) : /^\d{1,8}$/.test(num)
    const amount = isMoney ? toCents(num) : Number(num)
    if (!isValid || !amount) refuse(isMoney ? '请输入正确的金额' : '请输入正确的积分')
    const isAdding = is_add === '1'
    // The whole holding may be taken but no more: with a balance of 500 cents, 500 passes and 501
    // is refused.
    if (!isAdding && amount > (isMoney ? user.balance : user.integral)) refuse(isMoney ? '余额不足，不能扣除' : '积分不足，不能扣除')
    // A blank remark falls back to a text for the direction. The semicolon that opens the next
    // statement is needed, as its parenthesis would otherwise be read as a call on this
    // expression.
    const desc = remark.trim() || (isAdding ? '商城充值' : '商城扣除')
    ;(isMoney ? moveBalance : movePoints)(user, isAdding ? amount : -amount, desc, session)
  })
  return userRow(user, session)
})

serveOwner($api.app_admin.user_edit, ({ id, seen, remark_name, remark, level, token }, session) => {
  const user = userOf(id, session)
  takeOnce(token, session, () => {
    checkSeen(seen, userRow(user, session), () => '这项信息刚刚被修改过')
    const note = noteOf(user.id, session)
    // Spreading counts code points, so a character that takes two UTF-16 units counts once. The
    // length is taken before trimming.
    if (remark_name !== undefined && [...remark_name].length > 8) refuse('备注名最多8个字符')
    // A field that was left out keeps its old text, while an empty one clears it.
    notes(session).set(user.id, { remark_name: remark_name?.trim() ?? note.remark_name, remark: remark?.trim() ?? note.remark })
    if (level !== undefined) setLevel(user, (options.find((one) => one.level === Number(level)) ?? refuse('会员等级不存在')).level, session)
  })
  return userRow(user, session)
})

serveOwner($api.app_admin.level_list, () => ({ list: options }))
serveOwner($api.app_admin.store_list, () => ({ list: stores.map(({ id, name }) => ({ id, name })) }))

const clerkOf = (id: string, session: Session) => {
  const user = userOf(id, session)
  return user.clerkAt.length ? user : refuse('这位用户已经不是核销员')
}

// Emptying clerkAt ends the role, since clerkOf and the clerk list both go by its length. Orders
// that the clerk handed over are not touched.
serveOwner($api.app_admin.clerk_dismiss, ({ id, token }, session) => takeOnce(token, session, () => void (clerkOf(id, session).clerkAt = [])))
serveOwner($api.app_admin.clerk_store, ({ id, seen, store_id, token }, session) => {
  const clerk = clerkOf(id, session)
  takeOnce(token, session, () => {
    checkSeen(seen, clerkRow(clerk, session), ({ store }) => `门店刚刚改为${store[0]!.name}`)
    const { id: chosen } = stores.find((store) => store.id === Number(store_id)) ?? refuse('门店不存在')
    // Rows name the first store, so the chosen one replaces it and the others stay. With [1, 2,
    // 3], choosing 3 gives [3, 2]: 1 goes, and the second 3 is filtered out.
    clerk.clerkAt = [chosen, ...clerk.clerkAt.slice(1).filter((at) => at !== chosen)]
  })
  return clerkRow(clerk, session)
})
