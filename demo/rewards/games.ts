import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { GameDraw, GameRecord, GameSign } from '@/core/records/games'
import { moveBalance } from '../account/balance'
import { giveCoupon } from '../account/coupons'
import { movePoints } from '../account/points'
import { member, visitor, type Account } from '../account/users'
import { chance } from '../chance'
import { keep, pageOf, refuse, serve, takeOnce, type Session } from '../frame'
import { stranger } from '../goods/data/reviews'
import { recallVariant } from '../goods/goods'
import { claimPrize, isClaimed } from '../orders/ways'
import { artwork } from '../pictures'
import { drawBox, drawGround, drawPhoto, drawPortrait, drawText, posterLink, printPoster, sharer } from '../posters/posters'
import { qrPicture } from '../qr'
import { freeDraws } from '../account/chances'
import { games, type Prize } from './data/games'

/** A draw that was made, by whom and when. */
interface Drawn {
  id: number
  user_id: number
  prize: Prize
  at: number
}

const drawn = keep((mall): Record<GameSign, Drawn[]> => {
  // The first prize in each game's records is an item that the shopper has yet to send for.
  for (const game of ['pond', 'scratch'] as const) claimPrize(game, 1, 1, games[game].prizes.at(-1)!.goods!.row, { mall })
  const earlier = (game: GameSign, days: number, id: number, at: number): Drawn => ({
    id: at + 1, user_id: 1, prize: games[game].prizes.find((one) => one.id === id)!, at: Date.now() - days * 86400_000,
  })
  return {
    pond: [earlier('pond', 12, 8, 0), earlier('pond', 6, 3, 1), earlier('pond', 2, 1, 2)],
    scratch: [earlier('scratch', 9, 5, 0), earlier('scratch', 3, 2, 1)],
  }
})

const isWin = ({ points, balance, coupon, goods }: Prize) => Boolean(points || balance || coupon || goods)

function chancesOf(game: GameSign, user: Account | undefined, session: Session) {
  const cost = games[game].setting.deplete_integral_num
  return { oppty: user ? Math.max(0, Math.floor(user.integral / cost)) : 0, free_oppty: user ? freeDraws(user.id, game, session).length : 0 }
}

/** Any prize, each as often as its weight says. */
function pickPrize(prizes: Prize[]): Prize {
  let at = chance() * prizes.reduce((sum, { weight }) => sum + weight, 0)
  return prizes.find(({ weight }) => (at -= weight) < 0) ?? prizes[0]!
}

/** Spends a draw, a free one first. */
function spend(game: GameSign, user: Account, session: Session) {
  const { name, setting } = games[game]
  const [free] = freeDraws(user.id, game, session)
  if (free) free.until = 0
  else if (user.integral >= setting.deplete_integral_num) movePoints(user, -setting.deplete_integral_num, name, session)
  else refuse('没有抽奖机会了，签到和购物都能攒积分')
}

function sendPrize(game: GameSign, user: Account, { id, prize }: Drawn, session: Session) {
  const desc = `${games[game].name}奖品`
  if (prize.points) movePoints(user, prize.points, desc, session)
  if (prize.balance) moveBalance(user, prize.balance, desc, session)
  if (prize.coupon) giveCoupon(user.id, prize.coupon, session)
  if (prize.goods) claimPrize(game, user.id, id, prize.goods.row, session)
}

function recordOf(game: GameSign, { id, prize, at }: Drawn, session: Session): GameRecord {
  const [waits, done] = games[game].statuses
  const record = { id, name: prize.name, created_at: timeText(at), type: prize.goods ? 4 : 1, status: done }
  if (!prize.goods) return record
  const { row } = recallVariant(prize.goods.id, prize.goods.row, session)
  const attr = row.attr_list.map(({ attr_id, attr_group_id }) => ({ attr_id, attr_group_id }))
  return { ...record, status: isClaimed(game, id, session) ? done : waits, goods: { id: prize.goods.id, attr, attr_id: row.id } }
}

for (const game of ['pond', 'scratch'] as const) {
  const { name, setting, prizes } = games[game]
  const routes = $api[game]
  const shown = ({ id, name, pic_url }: Prize) => ({ id, name, pic_url })

  serve(routes.index, (_, session) => ({
    setting,
    ...chancesOf(game, visitor(session), session),
    list: prizes.map(shown),
    logs: prizes.filter(isWin).map((prize, at) => ({
      id: at + 1, create_time: timeText(Date.now() - (at * 17 + 3) * 60_000).slice(5, 16), user: stranger(at).nickname, name: prize.name,
    })),
  }))

  serve(routes.draw, ({ token }, session): GameDraw => {
    const user = member(session)
    const prize = takeOnce(token, session, () => {
      spend(game, user, session)
      const all = drawn(session)[game]
      const mine = { id: all.length + 1, user_id: user.id, prize: pickPrize(prizes), at: Date.now() }
      all.push(mine)
      sendPrize(game, user, mine, session)
      return mine.prize
    })
    return { prize: shown(prize), is_win: isWin(prize), ...chancesOf(game, user, session) }
  })

  serve(routes.prize, ({ page }, session) => {
    const { id } = member(session)
    const won = drawn(session)[game].filter(({ user_id, prize }) => user_id === id && isWin(prize))
    return pageOf(won.toReversed().map((one) => recordOf(game, one, session)), page)
  })

  serve(routes.poster, (_, session) => {
    const { nickname, avatar } = sharer(session)
    return printPoster([
      drawGround('#ee5a3a', true),
      '<circle cx="375" cy="500" r="400" fill="#fff" opacity=".14"/>',
      drawPortrait(avatar, 325, 90, 100, session),
      drawText(`${nickname} 邀你一起玩`, { x: 375, y: 210, size: 30, colour: '#fff', isCentred: true }),
      drawText(name, { x: 375, y: 270, size: 64, weight: 700, colour: '#ffe9b8', isCentred: true }),
      drawPhoto(artwork(game === 'pond' ? '🎁' : '🎫'), { x: 205, y: 400, w: 340, h: 340 }, session, 'contain'),
      drawBox({ x: 245, y: 850, w: 260, h: 260, r: 20 }, '#fff'),
      drawPhoto(qrPicture(posterLink(`/plugins/${game}/index/index`, session)), { x: 260, y: 865, w: 230, h: 230 }, session),
      drawText('长按识别二维码 试试手气', { x: 375, y: 1140, size: 28, colour: '#fff', isCentred: true }),
    ])
  })
}
