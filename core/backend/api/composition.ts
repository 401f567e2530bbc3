import type { Bundle, OpenBundle } from '@/core/records/composition'
import type { Composition } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import { post, route } from './route'

type Id = number | string

/** Bundles. */
export const composition = {
  /** `activity_bg` is the banner, "statics/img/plugins/composition-banner.png" for the mall's own one. */
  index: route<unknown, { activity_bg: string; rules: string }>('composition/index'),
  list: route<{ keyword?: string; page: number }, ListPage<Bundle>>('composition/list'),
  /** No `detail`: the bundle is no longer sold. `other` are the bundles in which the item `goods_id` is sold as well. */
  detail: route<{ goods_id: Id; composition_id: Id }, { detail: OpenBundle | undefined; other?: Composition[] }>('composition/detail'),
  order_preview: post('composition/order-preview'),
  order_submit: post('composition/order-submit'),
}
