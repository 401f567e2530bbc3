import { $shareAppMessage } from '@/core/links/share'
import type { UserCard } from '@/core/records/card'

/** Copies the link by which a friend gets the card. */
export const giveCard = ({ id, card_name, pic_url, token = String(id) }: UserCard) =>
  $shareAppMessage({ title: `送你一张卡券：${card_name}`, imageUrl: pic_url, path: '/pages/card/give/give', params: { token } }, true)
