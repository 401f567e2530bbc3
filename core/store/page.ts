import { defineStore } from './define'
import type { CouponModal } from '@/core/records/user'

export const usePageStore = defineStore({
  state: () => ({
    coupon_modal: { type: '', list: [] } as CouponModal,
    query: null as Record<string, string> | null,
    scrollTop: 0,
  }),
  actions: {
    /** Shows what the shopper has just been granted; nothing for an empty list. */
    actionSetCoupon({ list, type }: CouponModal) {
      this.coupon_modal = { list: list ?? [], type }
    },
    actionSetQeury(query: Record<string, string> | null) {
      this.query = query
    },
    actionSetScrollTop(scrollTop: number) {
      this.scrollTop = scrollTop
    },
  },
})
