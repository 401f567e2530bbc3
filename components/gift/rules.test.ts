import { expect, test } from 'vitest'
import type { GiftPackLine, GiftView, GiftWish } from '@/core/records/gift'
import { factRows, giftActions, giftPicture, packFault, viewButtons, viewCaption, winnersTitle, type GiftAction } from './rules'

const wish: GiftWish = { type: 'direct_open', open_type: 0, open_time: '', open_num: 0, bless_word: '', bless_music: '' }
const pack = [{ number: 0 }, { number: 2 }] as GiftPackLine[]
test.each([
  [pack, {}, undefined],
  [pack.slice(0, 1), {}, '请先挑选礼物'],
  [pack, { type: 'time_open' }, '请选择开奖时间'],
  [pack, { type: 'time_open', open_time: '2020-01-01 08:00:00' }, '开奖时间已过，请重新选择'],
  [pack, { type: 'num_open' }, '开奖人数至少1人'],
  [pack, { type: 'num_open', open_num: 1 }, undefined],
] as const)('pack %#', (lines, more, fault) => {
  expect(packFault([...lines], { ...wish, ...more })).toBe(fault)
})

const people = (count: number) => Array.from({ length: count }, () => ({ user: { nickname: '', userInfo: { avatar: '' } } }))
test.each([
  [{ type: 'direct_open', open_type: 1, is_status: 1, winUser: people(3) }, '5份礼物已被领取3份'],
  [{ type: 'direct_open', open_type: '0', is_status: 1, winUser: people(1) }, '5份礼物已被领取'],
  [{ type: 'direct_open', open_type: 1, is_status: 0, winUser: people(5) }, '5份礼物06-01 08:00被抢光'],
  [{ type: 'direct_open', open_type: 2, is_status: 1, winUser: people(5) }, ''],
  [{ type: 'time_open', open_type: 0, is_status: 1, winUser: people(2) }, '共12人参与 2人中奖'],
])('title of the winners %#', (gift, title) => {
  expect(winnersTitle({ num: 5, win_time: '06-01 08:00', userOrder: people(12), ...gift } as GiftView)).toBe(title)
})

const atOnce = { type: 'direct_open', open_status: 0, status: '', turn_no: 'token', win_goods_status: 0 }
test.each([
  [true, { type: 'num_open', open_num: 5 }, '等待开奖 满5人开奖'],
  [false, { type: 'time_open' }, '参与成功，等待开奖'],
  [true, {}, '你送出的礼物 把礼物送给朋友，对方填写地址即可收到'],
  [true, { status: '待领取', turn_no: '' }, '待领取'],
  [false, { address_status: 1 }, '恭喜你，收到一份礼物 填写收货地址，礼物就会寄给你'],
])('caption of a gift, its sender %j, with %j', (isSender, gift, words) => {
  const { big, small } = viewCaption({ ...atOnce, ...gift } as GiftView, isSender)
  expect([big, small].filter(Boolean).join(' ')).toBe(words)
})

test.each<[number, boolean, number[], GiftAction[], string?]>([
  [1, false, [0], ['pass', 'address']],
  [1, false, [0], ['address'], ''],
  [1, true, [0], ['pay']],
  [2, false, [1], ['receipt']],
  [1, false, [-1], []],
  [1, false, [-1, 0], ['pass', 'address']],
  [3, false, [1], []],
])('a receiver in state %d, unpaid %j, with goods %j, can %j', (status_num, notPayOrder, converts, actions, turn_no = 'token') => {
  expect(giftActions({ status_num, notPayOrder, turn_no, detail: converts.map((is_convert) => ({ is_convert })) as never })).toEqual(actions)
})

test.each([
  [0, 1, 0, 'a1', ['go', 'share']],
  [0, 1, 0, '', ['go']],
  ['0', 0, 3, 'a1', ['go']],
  [1, 1, 0, 'a1', ['address', 'go']],
  [2, 0, 0, 'a1', ['go']],
  [1, 2, 0, 'a1', []],
])('buttons of tab %j with address state %j, goods state %j and link %j', (tab, address_status, win_goods_status, turn_no, buttons) => {
  expect(viewButtons(tab, { address_status, win_goods_status, turn_no })).toEqual(buttons)
})

test('the same play reads differently on both sides', () => {
  const facts = { order_no: '', status: '待领取', type: 'direct_open', pay_time: 'now', open_time: '', open_num: 3 } as const
  expect(factRows(facts).map(([, value]) => value)).toEqual(['now', '直接开奖', '待领取'])
  expect(factRows({ ...facts, type: 'num_open' }, true).map(([, value]) => value)).toEqual(['now', '满人开奖', '满3人', '待领取'])
})

test.each([
  [0, { pic_url: 'variant' }, 'variant'],
  [0, undefined, 'cover'],
  [1, { pic_url: 'variant' }, 'big'],
])('picture of a gift with is_big_gift %d', (is_big_gift, goods_info, shown) => {
  expect(giftPicture({ is_big_gift: is_big_gift as 0 | 1, goods_info, cover_pic: 'cover' }, 'big')).toBe(shown)
})
