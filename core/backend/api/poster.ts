import { route } from './route'

export const poster = {
  /** Draws an item's poster as it was set up. */
  goods_new: route<{ goods_id?: number | string; color?: string; style?: number; typesetting?: number; type?: number }, { pic_url: string }>('poster/goods-new'),
}
