/*
 * Describes a merchant's shop and lists two samples. The type leaves out goods_count and
 * is_favorite, so whoever builds a full ShopInfo from a shop has to add these.
 */
import type { ShopInfo, ShopStatus } from '@/core/records/shop'
import { picture } from '../../pictures'

/** A merchant shop as the mall keeps it. */
export interface Shop extends Omit<ShopInfo, 'goods_count' | 'is_favorite'>, Pick<ShopStatus, 'is_open' | 'auto_open_text'> {
  /** The merchant's account. */
  owner: number
  /**
   * Ready text with its unit, '3.2km' or '860m', so it can't be compared or sorted as a number.
   */
  distance: string
  followers: number
  /** How it shows its categories. */
  cat_style: string
}

/**
 * In both samples is_web_service and web_service_url go together: 0 with an empty address, 1 with
 * a filled one.
 */
export const shops: Shop[] = [
  {
    mch_id: 1, owner: 3, name: '南坡果园', description: '自家山头种的水果，熟了才摘。', distance: '3.2km', followers: 1286,
    cover_url: picture({ of: '🍑', bg: 'peach', view: 'icon', w: 200, h: 200 }),
    pic_url: [{ pic_url: picture({ of: ['🍊', '🍓', '🍇'], bg: 'peach', w: 750, h: 350, title: '南坡果园', subtitle: '熟了才摘' }) }],
    order_goods_count: 21562, comment_count: 3077, is_web_service: 0, web_service_url: '', service_mobile: '400-000-0001', qr_code_url: '',
    is_open: 1, auto_open_text: '', cat_style: '7',
  },
  {
    mch_id: 2, owner: 0, name: '木木手作', description: '慢慢做的小东西，给慢慢过的日子。', distance: '860m', followers: 742,
    cover_url: picture({ of: '🧶', bg: 'sand', view: 'icon', w: 200, h: 200 }),
    pic_url: [{ pic_url: picture({ of: ['🕯️', '🪴', '🧺'], bg: 'sand', w: 750, h: 350, title: '木木手作', subtitle: '慢慢做，慢慢过' }) }],
    order_goods_count: 10653, comment_count: 1890, is_web_service: 1, web_service_url: 'https://example.com/', service_mobile: '400-000-0002', qr_code_url: '',
    is_open: 1, auto_open_text: '', cat_style: '1',
  },
]
