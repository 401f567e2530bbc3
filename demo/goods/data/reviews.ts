import type { GoodsComment } from '@/core/records/comment'
import type { PurchaseNotice } from '@/core/records/goods'
import { picture } from '../../pictures'
import type { Item } from './build'

const faces = ['🐱', '🐶', '🐻', '🐰', '🦊', '🐼', '🐨', '🐯', '🦁', '🐸'].map((of, index) =>
  picture({ of, view: 'icon', w: 120, h: 120, bg: (['peach', 'sky', 'mint', 'lilac', 'butter'] as const)[index % 5] }))
const names = ['小满', '阿禾', '晚风', '豆豆妈', '一只橘', '南瓜汤', '老周', '青柠', '圆圆', '北北']

const pick = <T>(list: readonly T[], at: number) => list[at % list.length]!

/** Words of thanks, doubt and anger, by first-level category. */
const said: Record<number, string[]> = {
  1: ['很新鲜，家里老人小孩都爱吃，第二箱已经在路上了。', '个头匀称，没有坏的，包装里还塞了说明卡。', '甜度刚好，冰一下更好吃。'],
  2: ['不会太甜，配茶正好，办公室一下午就分完了。', '独立包装，放包里当加餐很方便。', '送给同事，大家都来问在哪里买的。'],
  3: ['做工比想象的好，边角很光滑。', '摆在家里一下子有了样子，已经推荐给邻居。', '用了两周才来评价，顺手，好打理。'],
  4: ['味道很淡，敏感的皮肤用着没问题。', '包装严实，送朋友很体面。', '第二次买了，用量省，很耐用。'],
  5: ['尺码标准，按平时的买就行，洗过没有变形。', '颜色和图片一样，面料比想象的厚实。', '穿去上班被夸了三次。'],
  6: ['大小合适，走线很整齐，没有异味。', '出门旅行用了一周，轻便又耐造。', '颜色耐看，配什么衣服都行。'],
  7: ['上手很快，说明书写得清楚。', '用了一个月，续航和介绍的一样。', '发货快，第二天就到了，客服也耐心。'],
  8: ['孩子抱着不撒手，睡觉也要带着。', '质量很好，没有毛刺和味道。', '周末全家一起玩，难得都放下了手机。'],
}
/** What comes without a parcel is praised for other things than its neighbours, and blamed for nothing that a parcel suffers. */
const saidOfOne: Record<number, string[]> = {
  706: ['付款后马上收到兑换码，选座时直接抵扣。', '比现场买便宜不少，周末也能用。', '用了两次都很顺利，下次看电影还买。'],
  807: ['营地干净，晚上能看到星星。', '帐篷和睡袋都准备好了，带上牙刷就能去。', '早餐热乎，孩子在湖边玩了一上午。'],
}
const middling = ['东西不错，就是快递慢了一天。', '和想象的差一点点，不过这个价格可以了。']
const poor = ['外包装压坏了，里面没事，希望下次包得结实些。']
const answers = ['谢谢喜欢，期待你再来。', '已经联系快递改进，给你补了一张优惠券，请查收。']

/** Somebody out of the crowd; the same number is the same person. */
export const stranger = (at: number) => ({ avatar: pick(faces, at), nickname: pick(names, at) })

export type Review = Required<GoodsComment>

/** The reviews that an item starts with, newest first; always the same ones. */
export function reviewsOf(item: Item, now: number): Review[] {
  const own = saidOfOne[item.id]
  const warm = own ?? said[Math.floor(item.cats[0]! / 10)]!
  const count = item.sales < 100 || !item.cats.length ? 0 : 4 + (item.id % 20)
  return Array.from({ length: count }, (_, index): Review => {
    const at = item.id * 3 + index * 7
    const score = own ? 3 : index % 9 === 8 ? 1 : index % 5 === 4 ? 2 : 3
    const row = pick(item.attr, at)
    return {
      id: item.id * 100 + index,
      avatar: pick(faces, at),
      nickname: pick(names, at),
      time: new Date(now - (index * 2.6 + 1) * 86400_000).toISOString().slice(0, 10),
      attr_name: row.attr_list.map((value) => `${value.attr_group_name}：${value.attr_name}`).join('，'),
      score,
      content: score === 1 ? pick(poor, at) : score === 2 ? pick(middling, at) : pick(warm, index),
      pic_url: index % 3 ? [] : item.pic_url.slice(1, 2 + (at % 3)).map((one) => one.pic_url),
      reply_content: score < 3 ? answers[1]! : index % 4 === 0 ? answers[0]! : '',
    }
  })
}

/** Who bought something a moment ago. */
export const buyersOf = (items: Item[]): PurchaseNotice[] =>
  items.map((item, index) => ({
    avatar: pick(faces, index),
    time_str: index ? `${index * 3 + 1}分钟前` : '刚刚',
    content: `${pick(names, index)} 购买了 ${item.name.split(' ')[0]}`,
  }))
