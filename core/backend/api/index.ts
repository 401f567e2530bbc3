import { index } from './index-routes'
import { mch } from './mch'
import { registered } from './registered'
import { user } from './user'

/** Every back-end route, by group and name. */
export const $api = {
  index,
  mch,
  registered,
  user,
}

export type { Route } from './route'
