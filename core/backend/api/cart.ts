import type { CartShopGroup } from '@/core/records/cart'
import { post, route } from './route'

type Id = number | string

export const cart = {
  /** `attr` is the variant's id. The reply's message tells what became of it. */
  add: post<{ goods_id: Id; attr: Id; num: number; token?: string }>('cart/add'),
  /** The number on the cart's icons. */
  nums: route<unknown, { nums: number }>('cart/nums'),
  /** The shop whose goods were added last comes first. */
  list: route<unknown, { list: CartShopGroup[] }>('cart/list'),
  /** Changes a line's number. */
  edit: post<{ id: number; num: number }>('cart/edit'),
  delete: post<{ ids: number[] }>('cart/delete'),
}
