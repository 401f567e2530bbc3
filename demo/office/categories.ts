import { $api } from '@/core/backend/api'
import type { CategoryRecord, LinkChoice } from '@/core/records/category'
import { example, refuse, serve, takeOnce, tell, type Session } from '../frame'
import { chosenCats, nodesOf, treeOf, trees, treesFor, withAbove, type Category } from '../goods/categories'
import { shelves } from '../goods/goods'
import { checkPictures } from '../upload'
import { checkSeen } from '../seen'
import { isFiledUnder } from './goods'
import { serveOwner, shopOf } from '../staff/office'

/** What lies above a category, the first level first, and the list that holds it. */
function locate(id: number, list: Category[], above: Category[] = []): { cat: Category; list: Category[]; above: Category[] } | undefined {
  const cat = list.find((one) => one.id === id)
  if (cat) return { cat, list, above }
  return list.map((one) => locate(id, one.child, [...above, one])).find(Boolean)
}
const findOwnCat = (id: number | string, shop: number, session: Session) => locate(Number(id), treeOf(shop, session)) ?? refuse('分类不存在')

function detailOf(id: number | string, shop: number, session: Session): CategoryRecord {
  const { cat, above } = findOwnCat(id, shop, session)
  const { child: _, page_url: _page, ...fields } = cat
  return {
    advert_pic: '', advert_url: '', advert_open_type: '', advert_params: [], sort: 100, status: 1, is_show: 1,
    ...fields,
    level: above.length + 1,
    parent_id: above.at(-1)?.id ?? 0,
    parents: above.map(({ id, name }, at) => ({ id, name, parent_id: above[at - 1]?.id ?? 0 })),
  }
}

const depthOf = (cat: Category): number => 1 + Math.max(0, ...cat.child.map(depthOf))

function saveCat(text: string, shop: number, session: Session, seen?: string, token?: string) {
  const sent = JSON.parse(text) as CategoryRecord
  const { name = '', sort, pic_url, big_pic_url, advert_pic, advert_url, advert_open_type, advert_params, status, is_show, parent_id } = sent
  const tree = treeOf(shop, session)
  // The same new category again, after a lost answer, changes the one that was made.
  const id = sent.id || takeOnce(token, session, () => ++trees(session).lastId)
  const known = sent.id ? findOwnCat(id, shop, session) : locate(id, tree)
  const now = known && detailOf(id, shop, session)
  if (now) checkSeen(seen, now, () => '分类刚刚被修改过，请核对', sent)
  checkPictures([pic_url, big_pic_url, advert_pic], session, now && [now.pic_url, now.big_pic_url, now.advert_pic])
  if (!name.trim()) refuse('分类名称不能为空')
  if (name.length > 16) refuse('分类名称最多16个字')
  if (!/^\d{1,9}$/.test(String(sort))) refuse('排序应为整数')
  const parent = Number(parent_id) ? findOwnCat(Number(parent_id), shop, session) : undefined
  const cat: Category = known?.cat ?? { id, name: '', pic_url: '', big_pic_url: '', page_url: '', child: [] }
  if (parent && (parent.cat === cat || parent.above.includes(cat))) refuse('分类不能归属于自己')
  if ((parent ? parent.above.length + 1 : 0) + depthOf(cat) > 3) refuse('分类最多三级')

  // Goods also belong to all categories above their own, which change when the category moves.
  const items = shelves(session).items.filter((item) => item.cats.length && (!shop || item.mch_id === shop))
  const chosen = items.map((item) => chosenCats(item.cats, treesFor(item.mch_id, session)).map(({ value }) => value))
  Object.assign(cat, {
    name: name.trim(), sort: Number(sort), pic_url, big_pic_url, advert_pic,
    // Only the owner's form asks where an advert leads. A merchant's could lead shoppers to any page, in the mall's own frame.
    ...(!shop && { advert_url, advert_open_type, advert_params }),
    status: Number(status), is_show: Number(is_show), page_url: `/pages/goods/list?cat_id=${cat.id}`,
  })
  const list = parent ? parent.cat.child : tree
  if (known?.list !== list) {
    if (known) known.list.splice(known.list.indexOf(cat), 1)
    list.push(cat)
    items.forEach((item, at) => (item.cats = withAbove(chosen[at]!, treesFor(item.mch_id, session))))
  }
  return tell('保存成功')
}

/** Answers a category, or saves one. */
const edit = ({ id, form, seen, token }: { id?: string; form?: string; seen?: string; token?: string }, shop: number, session: Session) =>
  form ? saveCat(form, shop, session, seen, token) : { detail: detailOf(id!, shop, session) }

function destroy(id: number | string, shop: number, session: Session) {
  const found = locate(Number(id), treeOf(shop, session))
  // Somebody whose answer got lost may ask again for a category that is gone.
  if (!found) return
  if (found.cat.child.length) refuse('请先删除下级分类')
  if (isFiledUnder(found.cat.id, shop, session)) refuse('分类下还有商品，不能删除')
  found.list.splice(found.list.indexOf(found.cat), 1)
}

serveOwner($api.app_admin.cat, (_, session) => ({ list: nodesOf(0, session) }))
serveOwner($api.app_admin.cat_edit, (asked, session) => edit(asked, 0, session))
serveOwner($api.app_admin.cat_destroy, ({ id }, session) => destroy(id, 0, session))

serve($api.mch.cat, ({ id, ...data }, session) => {
  shopOf(session)
  if ('form' in data) refuse('商城的分类由商城管理，不能修改')
  return { list: nodesOf(0, session), ...(id && { detail: detailOf(id, 0, session) }) }
})
serve($api.mch.mch_cat, (_, session) => ({ list: nodesOf(shopOf(session), session) }))
serve($api.mch.mch_cat_edit, (asked, session) => edit(asked, shopOf(session), session))
serve($api.mch.mch_cat_destroy, ({ id }, session) => destroy(id, shopOf(session), session))

const link = (name: string, value: string, params?: LinkChoice['params']): LinkChoice => ({ name, value, open_type: 'navigate', ...(params && { params }) })
const number = (key: string, desc: string) => [{ key, value: '', desc, is_required: 1, number: 'number' }]

serveOwner($api.app_admin.pick_link, () => ({
  list: {
    base: [
      link('商城首页', '/pages/index/index'),
      link('商品分类', '/pages/cats/cats'),
      link('商品列表', '/pages/goods/list', number('cat_id', '请填写分类的编号')),
      link('商品详情', '/pages/goods/goods', number('id', '请填写商品的编号')),
    ],
    order: [link('我的订单', '/pages/order/index/index'), link('售后订单', '/pages/order/refund/index')],
    marketing: [link('领券中心', '/pages/coupon/list/list'), link('会员中心', '/pages/member/index/index')],
    plugin: [link('整点秒杀', '/plugins/miaosha/advance/advance')],
    diy: [],
  },
}))

example('/pages/goods-edit/cat-edit/cat-edit', { id: 111, mch_id: 0 })
