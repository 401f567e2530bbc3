import { describe, expect, it } from 'vitest'
import type { SkuRow } from '@/core/records/goods'
import { BUY, CART, purchaseArea, purchaseStep, type Buyable, type PurchaseArea, type PurchaseMode, type SaleGate, type Step } from './purchase'

const goodsWith = (more: Partial<Buyable> = {}): Buyable => ({
  type: 'goods', goods_num: 9, is_finish_sell: false, buy_goods_auth: true, sell_time: 0, is_negotiable: 0, ...more,
})
const over: SaleGate = { closed: () => '活动已结束' }
const notYet: SaleGate = { closed: (mode) => (mode === BUY ? '活动未开始' : undefined) }
const refusal = (text: string): Step => ({ refusal: text })

describe('a tap that wants to buy', () => {
  it.each<[string, Partial<Buyable>, PurchaseMode, SaleGate | undefined, Step]>([
    ['opens the picker', {}, BUY, undefined, 'open'],
    ['reminds before the sale', { sell_time: 1 }, BUY, undefined, 'remind'],
    ['fills the cart before the sale', { sell_time: 1 }, CART, undefined, 'open'],
    ['needs the right to buy', { buy_goods_auth: false }, CART, undefined, refusal('您暂无权限购买该商品')],
    ['puts no e-card into the cart', { type: 'ecard' }, CART, undefined, refusal('虚拟商品不允许加入购物车')],
    ['lets an e-card be chosen', { type: 'ecard' }, undefined, undefined, 'open'],
    ['stops at sold-out goods', { goods_num: 0 }, undefined, undefined, refusal('已售罄')],
    ['adds up what is left of the variants', { goods_num: undefined, attr: [{ stock: 0 }, { stock: 0 }] as SkuRow[] }, undefined, undefined, refusal('已售罄')],
    ['stops at goods off sale, though some are left', { is_finish_sell: true, sell_time: 1 }, BUY, undefined, refusal('商品已下架')],
    ['stops at an activity that is over', {}, BUY, over, refusal('活动已结束')],
    ['fills the cart where an activity only keeps from buying', {}, CART, notYet, 'open'],
    ['buys nothing there', {}, BUY, notYet, refusal('活动未开始')],
    ['asks the mall for its stock first', { buy_goods_auth: false, goods_num: 0 }, CART, undefined, refusal('已售罄')],
    ['asks an activity for the right first', { buy_goods_auth: false, goods_num: 0 }, CART, over, refusal('您暂无权限购买该商品')],
    ['counts an activity\'s own stock', { goods_stock: 0 }, CART, {}, refusal('已售罄')],
  ])('%s', (_, goods, mode, activity, step) => {
    expect(purchaseStep(goodsWith(goods), mode, activity)).toEqual(step)
  })
})

describe('the bottom bar', () => {
  it.each<[string, Partial<Buyable>, number, PurchaseArea, SaleGate?]>([
    ['sells', {}, 1, { kind: 'buttons', hasCart: true, hasBuy: true }],
    ['has no cart for forms and e-cards', { type: 'form-goods' }, 1, { kind: 'buttons', hasCart: false, hasBuy: true }],
    ['offers the cart alone before a sale without reminders', { sell_time: 9 }, 0, { kind: 'buttons', hasCart: true, hasBuy: false }],
    ['names a price on request first', { is_negotiable: 1, goods_num: 0 }, 1, { kind: 'contact' }],
    ['names what is over before the right to buy', { goods_num: 0, buy_goods_auth: 0 }, 1, { kind: 'over', text: '已售罄' }],
    ['tells who may buy', { buy_goods_auth: 0 }, 1, { kind: 'noRight' }],
    ['tells it first in an activity', { buy_goods_auth: 0, goods_num: 0 }, 1, { kind: 'noRight' }, over],
    ['tells that an activity is over', {}, 1, { kind: 'over', text: '活动已结束' }, over],
    ['offers the cart alone before an activity starts', {}, 1, { kind: 'buttons', hasCart: true, hasBuy: false }, notYet],
  ])('%s', (_, goods, is_remind_sell_time, area, activity) => {
    expect(purchaseArea(goodsWith(goods), { is_remind_sell_time }, activity)).toEqual(area)
  })
})
