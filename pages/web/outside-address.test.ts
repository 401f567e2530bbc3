import { expect, test } from 'vitest'
import { isArticle } from '@/core/links/outside'
import type { UserInfo } from '@/core/records/user'
import { goodsCard, outsideAddress, withVisitor } from './outside-address'

const info = { nickname: '小 满', avatar: 'https://a/b.png', options: { user_id: 7 }, unionid: 'u1' } as UserInfo

test.each([
  ['fills what is empty', 'https://c/?visiter_id=&visiter_name=&avatar=&kefu=2', info,
    'https://c/?visiter_id=7&visiter_name=%E5%B0%8F%20%E6%BB%A1&avatar=https%3A%2F%2Fa%2Fb.png&kefu=2&user_id=7&unionid=u1'],
  ['tells no picture that only this mall has', 'https://c/?avatar=', { ...info, avatar: '/static/a.png' }, 'https://c/?avatar=&user_id=7&unionid=u1'],
  ['keeps what is given', 'https://c/?visiter_id=9', info, 'https://c/?visiter_id=9&user_id=7&unionid=u1'],
  ['leaves a guest\'s fields empty', 'https://c/?visiter_id=&x=1', undefined, 'https://c/?visiter_id=&x=1'],
  ['names somebody unknown', 'https://c/?visiter_id=&visiter_name=', null, 'https://c/?visiter_id=&visiter_name=%E6%B8%B8%E5%AE%A2'],
  ['adds a query', 'https://c/?#/chat', info, 'https://c/?#/chat?user_id=7&unionid=u1'],
  ['finds the query behind "?#"', 'https://c/?#/chat?visiter_id=', info, 'https://c/?#/chat?visiter_id=7&user_id=7&unionid=u1'],
  ['loses nothing', 'https://c/a?q=1?2&r=50%#part', info, 'https://c/a?q=1?2&r=50%&user_id=7&unionid=u1#part'],
])('%s', (_, address, who, expected) => expect(withVisitor(address, who)).toBe(expected))

test('shows the goods that the shopper came from', () => {
  const goods = { id: 5, name: '橙', cover_pic: 'a.png', price: 5, integral: 100 }
  expect(goodsCard(goods).price).toBe('￥5')
  const card = goodsCard(goods, true)
  expect(card.price).toBe('100积分 + ￥5')
  expect(withVisitor('https://c/?a=1', undefined, card)).toBe(`https://c/?a=1&product=${encodeURIComponent(JSON.stringify(card))}`)
})

test('opens web addresses only, and knows a host from a text that names it', () => {
  expect(outsideAddress('javascript:alert(1)')).toBeUndefined()
  expect(outsideAddress('/pages/index/index')).toBeUndefined()
  expect(isArticle(outsideAddress('https://evil.example/?mp.weixin.qq.com')!)).toBe(false)
  expect(isArticle(outsideAddress('https://mp.weixin.qq.com/s/1')!)).toBe(true)
})
