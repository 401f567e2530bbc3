/*
 * Lists the mall's stores by keyword, if asked only those where a card of the visitor is taken,
 * and shows a single store by its number.
 */
import { $api } from '@/core/backend/api'
import { ownCard } from '../account/cards'
import { stores } from '../config/stores'
import { example, isFound, refuse, serve } from '../frame'

serve($api.store.list, ({ keyword, card_id }, session) => {
  const found = stores.filter(({ name, address, mobile }) => isFound(keyword, name, address, mobile))
  // Without a card_id nothing is narrowed. A card with an empty list of stores still narrows, and
  // leaves none.
  const takers = card_id && ownCard(card_id, session).card.stores
  return { list: takers ? found.filter(({ id }) => takers.includes(id)) : found }
})
serve($api.store.detail, ({ id }) => stores.find((one) => one.id === Number(id)) ?? refuse('门店不存在或已关闭'))

example('/pages/store/detail', { id: 1 })
