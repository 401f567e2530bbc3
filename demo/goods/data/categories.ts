import type { CatItem } from '@/core/records/category'
import { picture, type Backdrop } from '../../pictures'

const list = (id: number) => `/pages/goods/list?cat_id=${id}`

type Branch = [id: number, name: string, of: string]

function category([id, name, of]: Branch, bg: Backdrop, slogan: string, twigs: Branch[]): CatItem {
  const look = ([id, name, of]: Branch, subtitle: string) => ({
    id,
    name,
    pic_url: picture({ of, bg, view: 'icon', w: 200, h: 200 }),
    big_pic_url: picture({ of, bg, w: 702, h: 212, title: name, subtitle }),
    page_url: list(id),
  })
  return {
    ...look([id, name, of], slogan),
    advert_pic: picture({ of, bg, w: 500, h: 184, title: slogan }),
    advert_url: list(id),
    advert_open_type: 'navigate',
    advert_params: [],
    child: twigs.map((twig) => ({ ...look(twig, slogan), child: [] })),
  }
}

export const categories: CatItem[] = [
  category([1, '水果生鲜', '🍓'], 'rose', '当季现摘', [[11, '当季水果', '🍊'], [12, '时令蔬菜', '🥦'], [13, '肉蛋水产', '🦐']]),
  category([2, '零食饮品', '🍪'], 'butter', '嘴巴不寂寞', [[21, '糕点饼干', '🧁'], [22, '坚果糖巧', '🍫'], [23, '茶与咖啡', '🍵']]),
  category([3, '居家厨房', '🫖'], 'sand', '把日子过好', [[31, '餐厨器具', '🍳'], [32, '家居日用', '🧺'], [33, '绿植香薰', '🪴']]),
  category([4, '美妆个护', '🧴'], 'lilac', '好好爱自己', [[41, '面部护理', '🧴'], [42, '彩妆花礼', '💄'], [43, '洗护清洁', '🧼']]),
  category([5, '服饰鞋靴', '👗'], 'sky', '换季新衣', [[51, '上装外套', '👕'], [52, '裙装', '👗'], [53, '鞋靴', '👟'], [54, '袜子围巾', '🧣']]),
  category([6, '箱包配饰', '👜'], 'peach', '轻装出发', [[61, '手提包', '👜'], [62, '旅行背包', '🎒'], [63, '首饰腕表', '⌚'], [64, '眼镜帽伞', '👒']]),
  category([7, '数码电器', '🎧'], 'stone', '好物提效', [[71, '影音娱乐', '🎮'], [72, '电脑办公', '💻'], [73, '摄影摄像', '📷']]),
  category([8, '图书玩具', '🧸'], 'mint', '陪伴成长', [[81, '图书文具', '📚'], [82, '益智玩具', '🧩'], [83, '运动户外', '⚽']]),
]

/** A category with those below it; a number that names none gives only itself. */
export const catFamily = (id: number) => [id, ...(categories.find((cat) => cat.id === id)?.child.map((cat) => cat.id) ?? [])]
