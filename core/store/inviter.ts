import { $storage } from '@/core/base/storage'

const INVITER = 'tempParentId'

/** An id, of which anybody can write one into a link; 0 is nobody's. It stays text, because numbers end at 16 digits. */
export function asInviter(id: unknown): string | 0 {
  const text = String(id ?? '').trim()
  // All else would travel in a header of each call, which browsers then don't send.
  return /^\d{1,20}$/.test(text) && Number(text) ? text : 0
}

/** Who has invited whoever uses the phone. */
export const storedInviter = () => asInviter($storage.getStorageSync(INVITER))
export const storeInviter = (id: string) => $storage.setStorageSync(INVITER, id)
export const forgetInviter = () => $storage.removeStorageSync(INVITER)

/**
 * Who invites the visitor by an address, 0 for nobody. An old one, which was open before and only shows again, invites
 * nobody anew: the phone may have been handed over since, and knows best whose friend has it now.
 */
export const inviterIn = ({ user_id }: { user_id?: number | string }, isOld: unknown) =>
  isOld && user_id ? storedInviter() : asInviter(user_id)
