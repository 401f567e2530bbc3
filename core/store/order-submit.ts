import { defineStore } from 'pinia'

/** What the checkout's pieces share while an order is put together. */
export const useOrderSubmit = defineStore('orderSubmit', {
  state: () => ({
    formData: { list: [] } as { list: any[]; [key: string]: any },
    mchNoCouponStatusList: [] as any[],
  }),
  getters: { getMchNoCouponStatusList: (state) => state.mchNoCouponStatusList },
})
