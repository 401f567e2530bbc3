import type { GiftLink } from '@/core/backend/api/gift'
import { $shareAppMessage } from '@/core/links/share'

/** Makes a gift what the phone's share menu sends; with `hint` its link is copied, or the way to the menu shown. */
export const shareGift = ({ gift_id, turn_no }: GiftLink, bless_word: string, hint = false) =>
  void $shareAppMessage({ title: bless_word || '送你一份礼物，快来领取吧', path: '/plugins/gift/index/index', params: { gift_id, turn_no } }, hint)
