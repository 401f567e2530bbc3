/** A text with pictures or a film, ready to be shared. */
export interface Material {
  id: number
  /** Stands above the others. */
  is_top: boolean | number
  mall_name: string
  format_time: string
  /** The item that it is about; 0 for none. */
  goods_id: number
  share_text?: string
  share_pic: { pic_url: string }[]
  material_video_url?: string
  material_cover_url?: string
  /** The item has a link in the shop's video channel. */
  is_video_number?: boolean | number
}

export type MaterialTab = 'goods' | 'dynamic'
