import { $api } from '@/core/backend/api'
import type { CatDisplay, CatItem } from '@/core/records/category'
import type { CategoryNode } from '@/core/records/office-goods'
import { desk } from '../desk'
import { keep, serve, type Session } from '../frame'
import { categories, family, picks, shopCategories } from './data/categories'

/** A category as the mall keeps it; lists show those that are enabled and shown, the lowest `sort` first. */
export interface Category extends CatItem {
  sort?: number
  status?: number
  is_show?: number
  child: Category[]
}

/** The mall's own categories, and those by which merchants sort their goods. */
export const trees = keep(() => ({
  mall: structuredClone<Category[]>([picks, ...categories]),
  shops: structuredClone<Map<number, Category[]>>(shopCategories),
  lastId: 10_000,
}))

/** The categories of the mall, or a merchant's own. */
export function treeOf(shop: number, session: Session): Category[] {
  const { mall, shops } = trees(session)
  if (!shop) return mall
  if (!shops.has(shop)) shops.set(shop, [])
  return shops.get(shop)!
}

const sorted = (list: Category[]) => list.toSorted((a, b) => (a.sort ?? 100) - (b.sort ?? 100))

const visibleCats = (list: Category[]): Category[] =>
  sorted(list)
    .filter(({ status = 1, is_show = 1 }) => status && is_show)
    .map((cat) => ({ ...cat, child: visibleCats(cat.child) }))

export const findCat = (id: number, session: Session) => trees(session).mall.flatMap(family).find((cat) => cat.id === id)

/** A shop's own categories as shoppers see them; each leads to its goods within the shop. */
export function shopCats(shop: number, session: Session) {
  const within = (cats: Category[]): Category[] =>
    cats.map((cat) => ({ ...cat, page_url: `${cat.page_url}&mch_id=${shop}`, child: within(cat.child) }))
  return within(visibleCats(treeOf(shop, session)))
}

/** The first level, without the collection of goods from all over the mall. */
export const roomsOf = (session: Session) => visibleCats(trees(session).mall).filter(({ id }) => id !== picks.id)

const display = keep((): CatDisplay => ({ cat_style: '9', is_search: 1 }))

serve($api.cat.list, (_, session) => ({ list: visibleCats(trees(session).mall), cat_style: display(session) }))

/** What editors show of a tree. */
const nodes = (list: Category[]): CategoryNode[] =>
  sorted(list).map(({ id, name, child }) => ({ label: name, value: id, ...(child.length && { children: nodes(child) }) }))

/** The categories of the mall as its editors show them, or with a shop that merchant's own. */
export const nodesOf = (shop: number, session: Session) => nodes(treeOf(shop, session))

/** Where an item can lie: among the mall's categories, and among its merchant's own. */
export const treesFor = (shop: number, session: Session) => [...treeOf(0, session), ...(shop ? treeOf(shop, session) : [])]

/** Of the categories in which an item lies, those that were chosen for it: no other one lies below them. */
export const chosenCats = (cats: number[], among: Category[]): CategoryNode[] =>
  among
    .flatMap((cat) => family<Category>(cat))
    .filter((cat) => cats.includes(cat.id) && !family<Category>(cat).some(({ id }) => id !== cat.id && cats.includes(id)))
    .map(({ id, name }) => ({ label: name, value: id }))

/** Categories with those above them. */
export const withAbove = (ids: number[], among: Category[]) =>
  among
    .flatMap((cat) => family<Category>(cat))
    .filter((cat) => family<Category>(cat).some(({ id }) => ids.includes(id)))
    .map(({ id }) => id)

const styles = [
  '一级分类，大图', '侧栏，二级大图', '一级分类，图标', '侧栏，二级图标', '顶栏，二级分类和商品', '侧栏，三级大图',
  '侧栏，三级图标', '顶栏，商品两列', '侧栏，商品', '侧栏，二级分类和商品', '侧栏，按三级分类分组的商品',
]

desk(
  '分类页',
  (session) => {
    const { cat_style, is_search } = display(session)
    const buttons = styles.map((name, index) => {
      const style = String(index + 1)
      return `<p><button name="style" value="${style}">${style}</button> ${name}${style === cat_style ? ' ✓' : ''}`
    })
    return `${buttons.join('')}<p><button name="search" value="${is_search ? 0 : 1}">${is_search ? '隐藏' : '显示'}搜索框</button>`
  },
  ({ style, search }, session) => {
    if (style) display(session).cat_style = style
    else display(session).is_search = Number(search)
    return '分类页已更换，请刷新手机上的页面'
  },
)
