import { PacketLock, type FissionActivity, type FissionFriend, type FissionReward } from '@/core/records/fission'

/** A place on the wall for a friend. */
export interface FriendSlot {
  /** Its number among all friends' places. */
  index: number
  /** -2 while it is empty. */
  is_exchange: number
  level: 'small'
  reward?: FissionFriend
}

/** Places side by side, two in each column. */
export interface SlotGroup {
  list: FriendSlot[]
  /** Its width in columns. */
  number: number
}

/** Rewards carry neither a `list` nor a `level`. */
export type WallEntry = FissionReward | SlotGroup | FriendSlot
export const isGroup = (entry: WallEntry): entry is SlotGroup => 'list' in entry
export const isSlot = (entry: WallEntry): entry is FriendSlot => 'level' in entry

const COLUMNS = 5
const widthOf = (entry: WallEntry) => (isGroup(entry) ? entry.number : 2)
const half = (slots: number) => (slots + (slots % 2)) / 2

interface Wall {
  activity: Pick<FissionActivity, 'style' | 'number'>
  /** The shopper's own packet; missing while nothing is known of it. */
  first?: FissionReward
  rewards: FissionReward[]
  friends: FissionFriend[]
}

/** The wall from its top: the own packet, and the friends' places, among which the stages stand in the staged wall. */
export function wallEntries({ activity, first, rewards, friends }: Wall): WallEntry[] {
  let index = 0
  const slot = (): FriendSlot => {
    const reward = friends[index]
    return { index: index++, is_exchange: reward ? 1 : PacketLock.locked, level: 'small', reward }
  }
  const slots = (count: number) => Array.from({ length: count }, slot)
  const own = first ? [first] : []
  const last = Number(activity.number) - 1
  if (Number(activity.style) !== 1) return [...own, ...slots(Math.max(0, last))]

  const list: WallEntry[] = [...own]
  const used = () => list.reduce((sum, entry) => sum + widthOf(entry), 0)
  const place = (count: number, number: number) => number && list.push({ list: slots(count), number })
  /** Four columns of places take the fifth as well, which would stay empty. */
  const wide = (width: number) => (width === 4 ? COLUMNS : width)

  let before = 0
  for (const stage of [...rewards, undefined]) {
    const end = stage ? Number(stage.people_number) : last
    let left = Math.max(0, end - before)
    const free = COLUMNS - (used() % COLUMNS)
    if (left < 2 * free) {
      const width = half(left)
      // A gap of one column beside the stage would look like a mistake.
      place(left, (width === 1 && free === 2) || (width === 2 && free === 3) ? free : wide(width))
    } else {
      place(2 * free, free)
      left -= 2 * free
      while (left > 10) {
        place(10, COLUMNS)
        left -= 10
      }
      place(left, wide(half(left)))
    }
    if (stage) list.push(stage)
    before = end
  }
  const rest = used() % COLUMNS
  const end = list.at(-1)
  if (rest && end && isGroup(end)) end.number += COLUMNS - rest
  return list
}

/** Long amounts keep their beginning. They may come as numbers. */
const cut = (amount: string | undefined, above: number, kept: (amount: string) => string) =>
  amount !== undefined && Number(amount) > above ? `${kept(String(amount))}...` : amount

const start = (length: number) => (amount: string) => amount.slice(0, length)

/** How the wall writes the amounts of the own packet, of friends and of stages, and how the own packet opens. */
export const shortened = {
  first: (amount?: string) => cut(amount, 1000, start(4)),
  friend: (amount?: string) => cut(amount, 1000, start(3)),
  stage: (amount?: string) => cut(amount, 10_000, start(4)),
  opened: (amount?: string) => cut(amount, 10_000, (text) => text.slice(0, -3)),
}
