import { isAmountOff } from '@/components/coupons/coupon-texts'
import { PacketLock, type FissionReward } from '@/core/records/fission'
import type { FriendSlot } from './wall'

/** What stands on a packet. */
export interface CellWords {
  /** The packet is locked; the words on its lock. */
  lock?: string
  /** Who has opened it, and what was in it. */
  face?: string
  picture?: string
  amount?: string
  note?: string
  last: string
}

type Coupon = FissionReward['coupon']
const isAmount = (coupon: Coupon) => coupon !== undefined && isAmountOff(coupon)
/** "￥8", "8.5折". */
export const couponAmount = (coupon: Coupon) => (isAmount(coupon) ? `￥${coupon?.sub_price}` : `${coupon?.discount}折`)
export const couponKind = (coupon: Coupon) => (isAmount(coupon) ? '满减券' : '打折券')

const accounts: Record<string, string> = { balance: '商城余额', cash: '现金红包' }
const won = ({ real_reward, status }: FissionReward) => `${real_reward}${status === 'integral' ? '积分' : '元'}`

/** What stands on a stage, in the row above the simple wall. */
export function stageWords(reward: FissionReward): CellWords {
  const { is_exchange, people_number = 0, status, coupon, card, goods } = reward
  const last = is_exchange === PacketLock.locked ? `${people_number}人解锁` : is_exchange === PacketLock.due ? '可解锁' : '已领取'
  if (is_exchange <= PacketLock.due) return { last, lock: is_exchange === PacketLock.locked && people_number > 0 ? '' : undefined }
  if (status === 'coupon') return { last, amount: couponAmount(coupon), note: coupon?.name }
  if (status === 'card') return { last, picture: card?.pic_url, note: card?.name }
  if (status === 'goods') return { last, picture: goods?.cover_pic, note: goods?.name }
  return { last, amount: won(reward), note: accounts[status ?? ''] }
}

/** What stands on the shopper's own packet and, in the staged wall, on the stages. */
export function bigWords(reward: FissionReward, isStaged: boolean, avatar?: string): CellWords {
  const { type, is_exchange, people_number, status, coupon, card, goods } = reward
  const last = is_exchange > PacketLock.due ? '已领取' : isStaged && is_exchange === PacketLock.locked ? '我的红包' : '点我领取'
  if (is_exchange <= PacketLock.due) {
    return {
      last,
      lock: isStaged && is_exchange === PacketLock.locked ? `分享${people_number}人解锁` : undefined,
      note: is_exchange === PacketLock.due && type !== 0 ? '已达到解锁条件' : undefined,
    }
  }
  const face = type === 0 ? avatar : undefined
  if (status === 'card') return { last, face, picture: card?.pic_url, note: card?.name }
  if (status === 'goods') return { last, face, picture: goods?.cover_pic, note: goods?.name }
  if (status === 'coupon') {
    return { last, face, amount: isStaged ? couponAmount(coupon) : undefined, note: !isStaged || type === 0 ? couponKind(coupon) : coupon?.name }
  }
  return { last, face, amount: won(reward), note: isStaged && type !== 0 ? accounts[status ?? ''] : undefined }
}

/** What stands on a friend's place. */
export function slotWords({ is_exchange, reward }: FriendSlot): CellWords {
  if (is_exchange === PacketLock.locked || !reward) return { last: '发送好友' }
  const { avatar, nickname, status, coupon, real_reward } = reward
  return { face: avatar, note: nickname, last: status === 'coupon' ? `领到${couponKind(coupon as Coupon)}` : `领到${real_reward}元` }
}
