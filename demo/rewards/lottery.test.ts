import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { findGoods } from '../goods/goods'
import { phoneOf } from '../phone-of'
import { games } from './data/games'
import { lotteries } from './data/lotteries'
import './lottery'

const { join, lucky_code } = $api.lottery

test('taking part costs once, and a friend who comes by the link brings one code more', () => {
  const mall = { mall: { id: 'lottery' } }
  const host = phoneOf(mall, 1)
  const friend = phoneOf(mall, 2)
  const { integral } = host.user
  const asked = { lottery_id: 1, invite_user_id: 1 }
  host.ask(join, asked)
  host.ask(join, asked)
  expect(host.user.integral).toBe(integral - 30)
  friend.ask(join, asked)
  friend.ask(join, asked)
  expect(host.ask(lucky_code, asked).list.map(({ remark }) => remark)).toEqual(['参与抽奖', '好友掌柜助力'])
  expect(() => host.ask(join, { lottery_id: 4 })).toThrow('还没有开始')
})

test('whatever goods can be won are the mall\'s own, because winners send for them there', () => {
  const { session } = phoneOf({ mall: { id: 'prizes' } }, 1)
  const prizes = [games.pond, games.scratch].flatMap((game) => game.prizes.flatMap(({ goods }) => goods?.id ?? []))
  const won = [...prizes, ...lotteries.map(({ goods }) => goods)].map((id) => findGoods(id, session))
  expect(won.filter(({ mch_id }) => mch_id).map(({ name }) => name)).toEqual([])
})
