// @vitest-environment node
import { expect, test } from 'vitest'
import { changesIn, newGoods, overNews } from '@/core/forms/goods-edit'
import type { GoodsEditForm } from '@/core/records/office-goods'
import { speck } from '@/tests/speck'
import { people, signIn } from '../account/users'
import { answers, Refusal, type Session } from '../frame'
import { findGoods, findVariant, recallVariant, sell } from '../goods/goods'
import './categories'
import './goods'

function mall() {
  const at = { mall: { id: crypto.randomUUID() }, host: '' } as Session
  const owner = { ...at, token: signIn(at, people(at).accounts[1]!) }
  const { token } = answers.get('mch/login')!({ username: '13800000003', password: 'demo1234' }, at) as { token: string }
  const merchant = { ...at, merchantToken: token }
  const ask = (as: Session, route: string, data: object = {}) => {
    try {
      return answers.get(route)!(data, as) as any
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return error.message
    }
  }
  const save = (id: number, form: object, more: object = {}) =>
    ask(owner, 'app_admin/goods-save', { id: String(id), token: 'once', form: JSON.stringify(form), ...more })
  const formOf = (id: number): GoodsEditForm => ask(owner, 'app_admin/goods-edit', { id: String(id) }).form
  return { at, owner, merchant, ask, save, formOf }
}

const SHIRT = 501
const TRAIN = 808
const { url: pic_url } = (await answers.get('upload/file')!({ database: speck }, { mall: { id: 'upload' }, files: new Map() } as unknown as Session)) as { url: string }
const tea = { ...newGoods(), img: [{ pic_url }], name: '新茶', cats: [{ label: '', value: 231 }], price: '12', goods_num: '3' }

test('only what was edited changes: pieces that were sold meanwhile stay sold, and variants keep their ids', () => {
  const { at, save, formOf } = mall()
  const { attr_groups, attr } = formOf(SHIRT).attr!
  const [first, second] = attr
  const { item, row } = findVariant(SHIRT, first!.id, at)
  sell(item, row, 2)
  const before = row.stock
  const rows = attr.map(({ id, attr_list }) => ({ id, attr_list, ...(id === second!.id && { price: '1.5' }) }))
  save(SHIRT, { attr: { attr_groups, attr: rows } }, { status: '1' })
  expect(findVariant(SHIRT, first!.id, at).row.stock).toBe(before)
  expect(item).toMatchObject({ price: '1.50', is_finish_sell: false })

  save(SHIRT, { name: '新名字' }, { status: '0' })
  expect(item).toMatchObject({ name: '新名字', is_finish_sell: true })
  expect(item.detail).toContain('<img')
  save(SHIRT, { goods_detail: [{ type: 'text', text: '<script>\n1' }] })
  expect(item.detail).toBe('<p>&#60;script&#62;<br>1</p>')
})

test('the price of an item made to measure moves all its variants, once', () => {
  const { at, save } = mall()
  const { attr } = findGoods(TRAIN, at)
  const before = attr.map(({ price }) => Number(price))
  expect(new Set(before).size).toBeGreaterThan(1)
  for (const _ of [1, 2]) save(TRAIN, { price: (Math.min(...before) + 7.5).toFixed(2) })
  expect(findGoods(TRAIN, at).attr.map(({ price }) => Number(price))).toEqual(before.map((price) => price + 7.5))
})

test('stock that was typed over an older one is refused with the news, and leaves that of other variants alone', () => {
  const { at, save, formOf } = mall()
  const before = formOf(SHIRT)
  const typed = structuredClone(before)
  const [first, second] = typed.attr!.attr
  Object.assign(first!, { stock: 99 })
  const send = (now: GoodsEditForm, then: GoodsEditForm) => save(SHIRT, changesIn(now, then), { seen: JSON.stringify(changesIn(then, now)) })
  const stockOf = ({ id }: { id: number }) => findVariant(SHIRT, id, at).row.stock
  for (const { id } of [first!, second!]) sell(findGoods(SHIRT, at), findVariant(SHIRT, id, at).row, 2)
  const left = [stockOf(first!), stockOf(second!)]
  expect(send(typed, before)).toContain(`库存${left[0]}`)
  expect(stockOf(first!)).toBe(left[0])
  const now = formOf(SHIRT)
  send(overNews(typed, before, now), now)
  expect([stockOf(first!), stockOf(second!)]).toEqual([99, left[1]])
})

test('a variant that was taken out is remembered under its name, cannot be bought, and returns as itself', () => {
  const { at, save, formOf } = mall()
  const attr = formOf(SHIRT).attr!
  const [group, sizes] = attr.attr_groups
  const gone = sizes!.attr_list[1]!.attr_id
  const row = attr.attr.find(({ attr_list }) => attr_list[1]!.attr_id === gone)!
  const groups = [group!, { ...sizes!, attr_list: sizes!.attr_list.filter(({ attr_id }) => attr_id !== gone) }]
  save(SHIRT, { attr: { attr_groups: groups, attr: attr.attr.filter(({ attr_list }) => attr_list[1]!.attr_id !== gone) } })
  expect(() => findVariant(SHIRT, row.id, at)).toThrow('商品规格已更新')
  expect(recallVariant(SHIRT, row.id, at).row).toMatchObject({ attr_list: row.attr_list, stock: 0 })
  save(SHIRT, { attr })
  expect(findVariant(SHIRT, row.id, at).row.stock).toBe(row.stock)
  expect(recallVariant(SHIRT, row.id, at).row.stock).toBe(row.stock)
})

test('a new item is made once, whole, and for its own shop', () => {
  const { at, owner, merchant, ask, save } = mall()
  expect(save(0, { ...tea, price: '-1' })).toBe('售价应为最多两位小数的金额')
  const elsewhere = { type: 'img', pic_url: 'https://elsewhere.example/1.png' }
  for (const wrong of [{ img: [elsewhere] }, { goods_detail: [elsewhere] }]) expect(save(0, { ...tea, ...wrong })).toContain('请重新上传')
  const made = save(0, tea, { status: '1' })
  expect(save(0, tea, { status: '1' })).toEqual(made)
  expect(findGoods(made.id, at)).toMatchObject({ mch_id: 0, price: '12.00', goods_num: 3, cats: [2, 23, 231], is_finish_sell: false })
  const status = { status: '1' }
  expect(ask(owner, 'app_admin/goods-list', { ...status, keyword: '新茶' }).list).toHaveLength(1)
  expect(ask(merchant, 'mch/goods-save', { id: String(made.id), token: 'x', form: '{}' })).toBe('商品不存在')
  const own = ask(merchant, 'mch/goods-save', { id: '0', token: 'once', form: JSON.stringify(tea), ...status })
  expect(own).toMatchObject({ status: 0, has_applied: 1 })
  expect(ask(merchant, 'mch/goods-switch', { id: String(own.id), ...status })).toBe('商品需要商城审核后才能上架')
  // What the mall has let through stays on sale, whatever is edited.
  findGoods(own.id, at).is_finish_sell = false
  expect(ask(merchant, 'mch/goods-save', { id: String(own.id), token: 'x', form: '{"name":"陈茶"}', ...status })).toMatchObject({ name: '陈茶', status: 1 })
})

test('a save leaves each combination once, in categories that exist, and gives away nothing that is not the seller\'s', () => {
  const { at, merchant, ask, save, formOf } = mall()
  const { attr_groups, attr } = formOf(SHIRT).attr!
  save(SHIRT, { attr: { attr_groups, attr: [...attr, attr[0]] } })
  expect(formOf(SHIRT).attr!.attr.map(({ id }) => id)).toEqual(attr.map(({ id }) => id))
  expect(save(SHIRT, { attr: { attr_groups, attr: attr.slice(1) } })).toMatch(/^请输入.*的售价$/)
  expect(save(SHIRT, { cats: [{ label: '', value: 99_999 }] })).toBe('选择的商品分类已被删除，请重新选择')

  const gifts = { give_balance: '1000', give_integral: '1000', goods_card: [{ id: 1, name: '', num: 9 }] }
  const { id } = ask(merchant, 'mch/goods-save', { id: '0', token: 'once', form: JSON.stringify({ ...tea, ...gifts }) })
  expect(findGoods(id, at)).toMatchObject({ give_balance: '', give_integral: '', goods_marketing_award: { balance: undefined, card: [] } })
})

test('categories move with their goods, at most three deep, and merchants leave the mall\'s alone', () => {
  const { at, owner, merchant, ask } = mall()
  const read = (id: number) => ask(owner, 'app_admin/cat-edit', { id: String(id) }).detail
  const move = (id: number, parent_id: number | '') => ask(owner, 'app_admin/cat-edit', { form: JSON.stringify({ ...read(id), parent_id }) })
  const cherry = findGoods(103, at)
  move(112, 21)
  expect(cherry.cats).toEqual(expect.arrayContaining([112, 21, 2]))
  expect(cherry.cats).not.toContain(1)
  expect([move(21, 12), move(2, 21), ask(owner, 'app_admin/cat-destroy', { id: '112' })]).toEqual(
    ['分类最多三级', '分类不能归属于自己', '分类下还有商品，不能删除'],
  )
  expect(ask(merchant, 'mch/cat', { form: '{}' })).toBe('商城的分类由商城管理，不能修改')
})

test('the owner says where a category\'s advert leads, and a merchant does not', () => {
  const { owner, merchant, ask } = mall()
  const advert_url = 'https://elsewhere.example/'
  const canLead = (as: Session, group: string, list: string) => {
    const [{ value: id }] = ask(as, `${group}/${list}`).list
    const { detail } = ask(as, `${group}/${list}-edit`, { id: String(id) })
    ask(as, `${group}/${list}-edit`, { form: JSON.stringify({ ...detail, advert_url }) })
    return ask(as, `${group}/${list}-edit`, { id: String(id) }).detail.advert_url === advert_url
  }
  expect([canLead(owner, 'app_admin', 'cat'), canLead(merchant, 'mch', 'mch-cat')]).toEqual([true, false])
})
