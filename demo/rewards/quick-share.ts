import { $api } from '@/core/backend/api'
import type { Material } from '@/core/records/quick-share'
import { pageOf, refuse, serve, type Session } from '../frame'
import { findGoods, goodsPage } from '../goods/goods'
import { mallConfig } from '../config/mall'
import { picture } from '../pictures'
import { cutToBox, drawBox, drawGround, drawPhoto, drawPortrait, drawText, posterLink, printPoster, sharer } from '../posters/posters'
import { qrPicture } from '../qr'

interface Entry {
  id: number
  /** 0 for what is about no item. */
  goods: number
  text: string
  /** Days ago. */
  days: number
  isTop?: boolean
  pictures?: string[]
  video?: string
}

const shot = (of: string | string[], bg: 'peach' | 'mint' | 'sky' | 'rose' | 'butter' | 'lilac') => picture({ of, bg, w: 600, h: 600 })

const entries: Entry[] = [
  {
    id: 1, goods: 703, days: 1, isTop: true,
    text: '周末背着它去了一趟海边。\n\n机身不到一斤，挂在脖子上一整天也不累。\n傍晚逆光也能拍清楚人脸，颜色直出就很好看。\n朋友以为我修过图，其实没有。\n\n想要的现在下单，附赠相机包和一张大卡。\n链接在下面，有什么想问的随时找我。',
  },
  { id: 2, goods: 101, days: 2, text: '树上熟透才下枝的脐橙到了！\n切开满屋橙香，一箱正好一家人吃一周。' },
  { id: 3, goods: 301, days: 3, text: '这口锅让我爱上做早饭：一颗蛋滑着走，洗锅只要擦一擦。' },
  { id: 4, goods: 504, days: 5, text: '走一万步，脚也不累。\n配色   浅紫   薄荷   曜黑   都有现货。' },
  { id: 5, goods: 802, days: 8, text: '会被孩子带去上学的那一只小熊。' },
  { id: 6, goods: 205, days: 9, text: '清明前采的第一批绿茶，汤色嫩绿，送长辈很体面。' },
  {
    id: 7, goods: 0, days: 1, isTop: true, pictures: [shot(['🍓', '🍊', '🫐'], 'rose'), shot('🧺', 'mint'), shot('🌷', 'peach'), shot('☕', 'butter')],
    text: '春天是从水果摊开始的。\n\n今天店里到了草莓、脐橙和蓝莓，都是清晨摘的。\n下午三点前下单，明天早上就能吃到。',
  },
  { id: 8, goods: 0, days: 4, video: '/demo-media/goods.mp4', text: '三十秒看看我们怎样包一份快递。' },
  { id: 9, goods: 0, days: 6, pictures: [shot('📅', 'sky')], text: '每天来签个到，攒够积分换一只小熊回家。' },
]

const orders: Record<number, (a: Entry, b: Entry, session: Session) => number> = {
  1: (a, b, session) => findGoods(b.goods, session).added - findGoods(a.goods, session).added,
  3: (a, b) => a.days - b.days,
  5: (a, b, session) => findGoods(b.goods, session).sales - findGoods(a.goods, session).sales,
}

function materialRecord({ id, goods, text, days, isTop, pictures, video }: Entry, session: Session): Material {
  const item = goods ? findGoods(goods, session) : undefined
  return {
    id,
    is_top: isTop ? 1 : 0,
    mall_name: mallConfig(session).mall.name,
    format_time: days === 1 ? '昨天' : `${days}天前`,
    goods_id: goods,
    share_text: text,
    share_pic: item?.pic_url ?? (pictures ?? []).map((pic_url) => ({ pic_url })),
    material_video_url: video ?? '',
    material_cover_url: video && picture({ of: '📦', bg: 'sand', w: 750, h: 500 }),
    is_video_number: item?.is_video_number,
  }
}

serve($api.quick_share.list, ({ type, sort, page }, session) => {
  const wanted = entries.filter(({ goods }) => (type === 'goods') === goods > 0)
  const order = Number(sort) || 1
  if (type === 'goods') {
    wanted.sort((a, b) => orders[order - 1 + (order % 2)]!(a, b, session))
    if (order % 2 === 0) wanted.reverse()
  }
  return pageOf(wanted.toSorted((a, b) => Number(b.isTop ?? 0) - Number(a.isTop ?? 0)).map((one) => materialRecord(one, session)), page, 5)
})

serve($api.quick_share.poster, async ({ id }, session) => {
  const entry = entries.find((one) => one.id === Number(id)) ?? refuse('素材不存在')
  const { share_text = '', share_pic, material_cover_url, mall_name } = materialRecord(entry, session)
  const { nickname, avatar } = sharer(session)
  const address = posterLink(entry.goods ? goodsPage(findGoods(entry.goods, session)) : '/pages/index/index', session)
  const paper = { x: 40, y: 40, w: 670, h: 1254 }
  const shot = await drawPhoto(share_pic[0]?.pic_url ?? material_cover_url ?? '', { ...paper, h: 670 }, session)
  return printPoster([
    drawGround('#f6efe6'),
    cutToBox({ ...paper, r: 28 }, drawBox(paper, '#fff'), shot),
    drawText(share_text.replace(/\s+/g, ' '), { x: 80, y: 744, size: 32, width: 590, lines: 5, lineHeight: 1.6 }),
    drawBox({ x: 80, y: 1046, w: 590, h: 1 }, '#e6e6e6'),
    drawPortrait(avatar, 80, 1100, 96, session),
    drawText(nickname, { x: 200, y: 1104, size: 30, width: 260 }),
    drawText(mall_name, { x: 200, y: 1152, size: 24, colour: '#999' }),
    drawPhoto(qrPicture(address), { x: 490, y: 1072, w: 180, h: 180 }, session),
  ])
})
