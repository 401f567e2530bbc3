import { route } from './route'

type Id = number | string

export const cart = {
  /** `attr` is the variant's id. The reply's message tells what became of it. */
  add: route<{ goods_id: Id; attr: Id; num: number }>('cart/add'),
  /** The number on the cart's icons. */
  nums: route<unknown, { nums: number }>('cart/nums'),
}
