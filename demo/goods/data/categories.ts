import type { CatItem } from '@/core/records/category'
import { picture, type Backdrop } from '../../pictures'
import type { Item } from './build'
import { items } from './goods'

type Branch = [id: number, name: string, of: string]
/** Its id is that of the category above it with a digit more. */
type Leaf = [name: string, of: string, ...goods: number[]]
type Twig = [...Branch, ...Leaf[]]

/** The goods of the categories at the third level. */
const goodsOf = new Map<number, number[]>()

function category([id, name, of]: Branch, bg: Backdrop, slogan: string, twigs: Twig[]): CatItem {
  const look = (id: number, name: string, of: string, child: CatItem[]): CatItem => ({
    id,
    name,
    pic_url: picture({ of, bg, view: 'icon', w: 200, h: 200 }),
    big_pic_url: picture({ of, bg, w: 1404, h: 424, title: name, subtitle: slogan }),
    page_url: `/pages/goods/list?cat_id=${id}`,
    child,
  })
  const leaf = ([name, of, ...goods]: Leaf, id: number) => {
    goodsOf.set(id, goods)
    return look(id, name, of, [])
  }
  const child = twigs.map(([id, name, of, ...leaves]) => look(id, name, of, leaves.map((one, index) => leaf(one, id * 10 + index + 1))))
  return {
    ...look(id, name, of, child),
    advert_pic: picture({ of, bg, w: 1000, h: 368, title: slogan }),
    advert_url: `/pages/goods/list?cat_id=${id}`,
    advert_open_type: 'navigate',
    advert_params: [],
  }
}

export const categories: CatItem[] = [
  category([1, '水果生鲜', '🍓'], 'rose', '当季现摘', [
    [11, '当季水果', '🍊', ['柑橘橙柚', '🍊', 101], ['草莓蓝莓', '🫐', 102, 103], ['葡萄西瓜', '🍉', 104, 105]],
    [12, '时令蔬菜', '🥦', ['一周菜篮', '🥬', 106], ['薯芋根茎', '🍠', 107]],
    [13, '肉蛋水产', '🦐', ['鲜蛋', '🥚', 108], ['鱼虾', '🦐', 109]],
  ]),
  category([2, '零食饮品', '🍪'], 'butter', '嘴巴不寂寞', [
    [21, '糕点饼干', '🧁', ['曲奇饼干', '🍪', 201], ['蛋糕', '🧁', 202]],
    [22, '坚果糖巧', '🍫', ['坚果', '🥜', 203], ['巧克力', '🍫', 204], ['蜂蜜', '🍯', 207]],
    [23, '茶与咖啡', '🍵', ['茶叶', '🍵', 205], ['咖啡', '☕', 206]],
  ]),
  category([3, '居家厨房', '🫖'], 'sand', '把日子过好', [
    [31, '餐厨器具', '🍳', ['锅具', '🍳', 301], ['茶具', '🫖', 302]],
    [32, '家居日用', '🧺', ['收纳钟表', '🧺', 303, 304], ['床品', '🛏️', 307], ['沙发座椅', '🛋️', 308, 309]],
    [33, '绿植香薰', '🪴', ['盆栽', '🪴', 305], ['香薰', '🕯️', 306]],
  ]),
  category([4, '美妆个护', '🧴'], 'lilac', '好好爱自己', [
    [41, '面部护理', '🧴', ['洁面', '🧴', 401]],
    [42, '彩妆花礼', '💄', ['口红', '💄', 403], ['鲜花', '💐', 405]],
    [43, '洗护清洁', '🧼', ['香皂', '🧼', 402], ['口腔护理', '🪥', 404]],
  ]),
  category([5, '服饰鞋靴', '👗'], 'sky', '换季新衣', [
    [51, '上装外套', '👕', ['短袖', '👕', 501], ['外套', '🧥', 503]],
    [52, '裙装', '👗', ['连衣裙', '👗', 502]],
    [53, '鞋靴', '👟', ['运动休闲鞋', '👟', 504, 508], ['靴子', '🥾', 505]],
    [54, '袜子围巾', '🧣', ['袜子', '🧦', 506], ['围巾', '🧣', 507]],
  ]),
  category([6, '箱包配饰', '👜'], 'peach', '轻装出发', [
    [61, '手提包', '👜', ['通勤包', '👜', 601]],
    [62, '旅行背包', '🎒', ['双肩包', '🎒', 602], ['行李箱', '🧳', 603]],
    [63, '首饰腕表', '⌚', ['首饰', '💍', 604], ['腕表', '⌚', 605]],
    [64, '眼镜帽伞', '👒', ['眼镜', '👓', 606], ['雨伞', '🌂', 607], ['帽子', '👒', 608]],
  ]),
  category([7, '数码电器', '🎧'], 'stone', '好物提效', [
    [71, '影音娱乐', '🎮', ['耳机音箱', '🎧', 701, 707], ['游戏', '🎮', 705], ['电影票', '🎟️', 706]],
    [72, '电脑办公', '💻', ['笔记本电脑', '💻', 702], ['键盘鼠标', '⌨️', 704]],
    [73, '摄影摄像', '📷', ['相机', '📷', 703]],
  ]),
  category([8, '图书玩具', '🧸'], 'mint', '陪伴成长', [
    [81, '图书文具', '📚', ['绘本', '📚', 801], ['画材', '🎨', 806]],
    [82, '益智玩具', '🧩', ['毛绒玩具', '🧸', 802], ['拼图', '🧩', 803], ['积木', '🚂', 808]],
    [83, '运动户外', '⚽', ['球类', '⚽', 804], ['滑板', '🛹', 805], ['露营', '⛺', 807]],
  ]),
]

/** How merchants sort the goods of their shops. */
export const shopCategories = new Map<number, CatItem[]>([
  [1, [
    category([95, '当季鲜果', '🍓'], 'rose', '熟了才摘', [[951, '今天采的', '🍓', ['草莓', '🍓', 102], ['葡萄', '🍇', 104], ['小西瓜', '🍉', 105]]]),
    category([96, '果园杂货', '🍯'], 'butter', '山坡上还有这些', [
      [961, '地里长的', '🍠', ['蜜薯', '🍠', 107]],
      [962, '蜂箱里的', '🍯', ['蜂蜜', '🍯', 207]],
    ]),
  ]],
  [2, [
    category([97, '编织', '🧺'], 'sand', '一根一根绕出来', [[971, '草编藤编', '🧺', ['藤篮', '🧺', 303], ['草帽', '👒', 608]]]),
    category([98, '窗台与浴室', '🕯️'], 'cream', '屋里好闻的东西', [[981, '绿植香氛', '🪴', ['盆栽', '🪴', 305], ['蜡烛', '🕯️', 306], ['香皂', '🧼', 402]]]),
  ]],
])

const rooms: [name: string, of: string, from: number, to: number][] = [
  ['吃的喝的', '🍓', 100, 299],
  ['家里用的', '🫖', 300, 499],
  ['穿的戴的', '👗', 500, 699],
  ['玩的看的', '🎧', 700, 899],
]
const chosen = (holds: (item: Item) => boolean) =>
  rooms.map(([name, of, from, to]): Leaf => {
    const found = items.filter((item) => item.id >= from && item.id <= to && holds(item))
    return [name, of, ...found.map(({ id }) => id)]
  })

/** Goods from all over the mall, before the categories in which they lie. */
export const picks = category([9, '精选好物', '🎁'], 'cream', '店长天天在用', [
  [91, '大家都在买', '🛒', ...chosen(({ sales }) => sales > 1000)],
  [92, '五十元以内', '🧧', ...chosen(({ price }) => Number(price) <= 50)],
])

export const family = <Cat extends { child: Cat[] }>(cat: Cat): Cat[] => [cat, ...cat.child.flatMap(family<Cat>)]

for (const item of items) {
  const isHere = ({ id }: CatItem) => item.cats.includes(id) || goodsOf.get(id)?.includes(item.id)
  // What lies in a category lies in those above it, too.
  const above = [picks, ...categories, ...[...shopCategories.values()].flat()].flatMap(family).filter((cat) => family(cat).some(isHere))
  item.cats = [...new Set([...item.cats, ...above.map(({ id }) => id)])]
}

/** Whether goods lie in a category or in one below it. */
export const liesIn = (item: Item, cat: number) => item.cats.includes(cat)

/** Goods in the order of the categories right below one, each with the name of its own. */
export function inSections(goods: Item[], { child, name }: Pick<CatItem, 'child' | 'name'>) {
  const rows = goods.map((item) => ({ item, section: child.findIndex(({ id }) => liesIn(item, id)) }))
  return rows.toSorted((a, b) => a.section - b.section).map(({ item, section }) => ({ item, cat_name: child[section]?.name ?? name }))
}
