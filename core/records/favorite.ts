import type { Money, ReadyPrice } from './goods'

/** An item that the shopper has marked as a favourite. */
export interface FavoriteGoods extends Pick<ReadyPrice, 'priceList'> {
  /** The mark's own number, by which the list goes on; later marks have higher ones. Without it, the goods' own serves. */
  id: number
  goods_id: number
  cover_pic: string
  name: string
  page_url?: string
  /** As it is shown, such as "已售86件". */
  sales?: string | number
  price?: Money
  is_negotiable?: number
  /** 1 when the item also stands in the mall's video channel. */
  is_video_number?: number
  /** 1 cheaper than when it was marked, 2 few are left, 3 can no longer be had. */
  status_type?: number
  /** By how much it is cheaper. */
  low_price?: Money
}
