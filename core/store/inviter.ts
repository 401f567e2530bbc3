import { $storage } from '@/core/base/storage'

export const INVITER = 'tempParentId'

/**
 * Who invites the visitor by an address, 0 for nobody. An old one, which was open before and only shows again, invites
 * nobody anew: the phone may have been handed over since, and knows best whose friend has it now.
 */
export function inviterIn({ user_id }: { user_id?: number | string }, isOld: unknown): number | string {
  const inviter = isOld && user_id ? $storage.getStorageSync<number | string>(INVITER) : user_id
  return Number(inviter) ? inviter! : 0
}
