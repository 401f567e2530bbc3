import { parseAddress } from '@/core/base/since-2021'
import type { UserInfo } from '@/core/records/user'
import { isOutside } from '@/core/screens/address'

/** The address of an outside page; nothing for other schemes and for text that is no address. */
export function outsideAddress(text: string | undefined): URL | undefined {
  const address = parseAddress(text ?? '')
  return address && /^https?:$/.test(address.protocol) ? address : undefined
}

/** What customer service sees of the goods that the shopper came from. */
export interface GoodsCard {
  pid: number
  title: string
  img: string
  info: ''
  price: string
  url: ''
}

interface ShownGoods {
  id: number
  name: string
  cover_pic: string
  price: number | string
  /** Points, in the points mall. */
  integral?: number | string
}

export function goodsCard(goods: ShownGoods, inPointsMall = false): GoodsCard {
  const points = inPointsMall && goods.integral ? `${goods.integral}积分 + ` : ''
  return { pid: goods.id, title: goods.name, img: goods.cover_pic, info: '', price: `${points}￥${goods.price}`, url: '' }
}

/** Takes an address apart around its query. A chat that is a single page has its query behind "?#". */
function splitAddress(address: string) {
  const mark = address.indexOf('?#')
  const start = address.indexOf('?', mark < 0 ? 0 : mark + 2)
  if (start < 0) return { base: address, items: [], end: '' }
  const hash = address.indexOf('#', start)
  const end = hash < 0 ? address.length : hash
  return {
    base: address.slice(0, start),
    items: address.slice(start + 1, end).split('&').filter(Boolean),
    end: address.slice(end),
  }
}

/**
 * Fills the visitor's fields that a chat's address leaves empty, and adds who asks and about which goods.
 * `info` is undefined for a guest and null for somebody of whom nothing is known yet.
 */
export function withVisitor(address: string, info: UserInfo | null | undefined, card?: GoodsCard): string {
  const { base, items, end } = splitAddress(address)
  const known = info && [`user_id=${encodeURIComponent(info.options.user_id)}`, `unionid=${encodeURIComponent(info.unionid ?? '')}`]
  if (!items.length) return known ? `${base}?${known.join('&')}${end}` : address
  const blanks: Record<string, string | number | undefined> = {
    'visiter_id=': info?.options.user_id,
    'visiter_name=': info?.nickname ?? '游客',
    // The default picture has no address elsewhere.
    'avatar=': isOutside(info?.avatar) ? info!.avatar : '',
  }
  const filled = info === undefined ? items : items.map((item) => item + encodeURIComponent(blanks[item] ?? ''))
  const product = card && `product=${encodeURIComponent(JSON.stringify(card))}`
  return `${base}?${[...filled, ...(known ?? []), ...(product ? [product] : [])].join('&')}${end}`
}
