import { $event } from '@/core/base/events'
import { $storage } from '@/core/base/storage'
import type { GiftPackLine, GiftWish } from '@/core/records/gift'
import type { SkuRow } from '@/core/records/goods'
import { defineStore } from '@/core/store/define'
import { GIFT_PACK, PERSON_LEFT } from '@/core/store/person'
import { useUser } from '@/core/store/user'

interface Kept {
  /** Whose pack it is; 0 for a guest, whose pack belongs to whoever signs in next. */
  person: number
  lines: GiftPackLine[]
  /** What was said of how friends get it, and the greeting. */
  wish: Partial<GiftWish>
}

const nothing = (): Kept => ({ person: 0, lines: [], wish: {} })

const isMine = (person: number) => !person || person === me()
const me = () => useUser().info?.options.user_id ?? 0

/** What was typed as a quantity, within what is in stock. */
export const withinStock = (typed: number | string, stock: number) => Math.max(0, Math.min(Math.floor(Number(typed)) || 0, stock))

/** The goods that somebody is putting together for friends. The phone keeps them, for the one who chose them. */
export const useGiftPack = defineStore({
  state: (): Kept => ({ ...nothing(), ...($storage.getStorageSync<Kept>(GIFT_PACK) || undefined) }),
  getters: {
    gift_list: ({ person, lines }): GiftPackLine[] => (isMine(person) ? lines : []),
    gift_wish: ({ person, wish }): Partial<GiftWish> => (isMine(person) ? wish : {}),
    /** Names what is in it, so that the same pack is not ordered twice. */
    purchase: ({ person, lines }): string => `gift ${isMine(person) ? lines.map(({ attr, number }) => `${attr.id}x${number}`).join() : ''}`,
  },
  actions: {
    set(lines: GiftPackLine[], said?: Partial<GiftWish>) {
      const pack: Kept = { person: me(), lines, wish: said ?? this.gift_wish }
      Object.assign(this, pack)
      $storage.setStorageSync(GIFT_PACK, pack)
    },
    /** Keeps what was said so far; never in somebody else's pack. */
    say(wish: GiftWish) {
      if (isMine(this.person)) this.set(this.gift_list, { ...wish })
    },
    /** Puts pieces on top of those of the same variant. */
    add(line: GiftPackLine) {
      const others = this.gift_list.filter(({ attr }) => attr.id !== line.attr.id)
      const before = this.gift_list.find(({ attr }) => attr.id === line.attr.id)?.number ?? 0
      this.set([...others, { ...line, number: withinStock(before + line.number, line.attr.stock) }])
    },
    /** Brings the lines up to date with what their variants are by now. */
    renew(rows: SkuRow[]) {
      const lines = this.lines.map((line) => {
        const attr = rows.find(({ id }) => id === line.attr.id) ?? line.attr
        return { ...line, attr, number: withinStock(line.number, attr.stock) }
      })
      if (JSON.stringify(lines) !== JSON.stringify(this.lines)) this.lines = lines
    },
    change(at: number, typed: number | string) {
      this.set(this.gift_list.map((line, index) => (index === at ? { ...line, number: withinStock(typed, line.attr.stock) } : line)))
    },
  },
})

$event.listen(PERSON_LEFT, () => Object.assign(useGiftPack(), nothing()))
