import { article } from './article'
import { fission } from './fission'
import { index } from './index-routes'
import { mch } from './mch'
import { phone } from './phone'
import { registered } from './registered'
import { user } from './user'

/** Every back-end route, by group and name. */
export const $api = {
  article,
  fission,
  index,
  mch,
  phone,
  registered,
  user,
}

export type { Route } from './route'
