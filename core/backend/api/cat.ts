/*
 * Ties the route `cat/list` to the shape of its reply, `Categories`.
 */
import type { Categories } from '@/core/records/category'
import { route } from './route'

export const cat = {
  list: route<unknown, Categories>('cat/list'),
}
