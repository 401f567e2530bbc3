import { $storage } from '@/core/base/storage'
import { personHere } from '@/core/store/person'
import { useUser } from '@/core/store/user'

const SEEN = 'LOTTERY_BOXES'

/** Whether a prize's box is new to whoever is signed in; the next time it is not. */
export async function isFirstSight(lottery_id: string): Promise<boolean> {
  // After a sign-in by WeChat the phone may still be asking who that is.
  await useUser().loadInfo().catch(() => {})
  const seen = $storage.getStorageSync<string[]>(SEEN) || []
  const box = `${personHere()} ${lottery_id}`
  if (seen.includes(box)) return false
  $storage.setStorageSync(SEEN, [...seen.slice(-50), box])
  return true
}
