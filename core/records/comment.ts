/** A shopper's review of a goods item. */
export interface GoodsComment {
  id?: number
  avatar: string
  nickname: string
  time: string
  /** The variant that was bought, in words. */
  attr_name: string
  /** 3 good, 2 middling, 1 bad. */
  score?: number
  content: string
  pic_url: string[]
  /** The shop's answer, or "". */
  reply_content: string
}

/** A kind of reviews to filter by, with how many there are. */
export interface CommentCount {
  index: number
  name: string
  count: number
}
