/*
 * Serves a fixed list of videos page by page; nothing in it depends on the visitor.
 */
import { $api } from '@/core/backend/api'
import type { VideoItem } from '@/core/records/video'
import { pageOf, serve } from '../frame'
import { picture, type Backdrop } from '../pictures'

/**
 * The entries differ in cover and words only: they all play the same film.
 */
const video = (id: number, of: string, bg: Backdrop, time: string, title: string, content: string): VideoItem => ({
  id, time, title, content, url: '/demo-media/goods.mp4', pic_url: picture({ of, bg, w: 750, h: 422 }),
})

/**
 * Written newest first. The handler doesn't sort, so a new entry belongs where its date puts it.
 */
const videos = [
  video(1, '🍳', 'sand', '2025-04-18', '不粘锅第一次用之前', '先用温水和软布洗净、擦干，抹一层薄薄的油，小火热两分钟，放凉后再擦一遍。以后每隔一两个月这样做一次，涂层能多用好几年。铁铲和钢丝球别碰它，空锅也别用大火烧。'),
  video(2, '🍊', 'peach', '2025-03-06', '跟我们去果园', '清早六点，山谷里还有雾。'),
  video(3, '🪴', 'mint', '2025-02-21', '懒人也养得活的五种绿植', '绿萝、虎皮兰、龟背竹、吊兰和铜钱草：放在有散射光的地方，土干透了再浇水。冬天少浇，叶子上的灰用湿布擦掉。新买回来的先别急着换盆，让它在家里适应两个星期。'),
]

serve($api.video.list, ({ page }) => pageOf(videos, page))
