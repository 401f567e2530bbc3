import { defineStore } from './define'
import type { CheckoutForm } from '@/core/records/checkout'
import { SendBy } from '@/core/records/order'

export const emptyCheckoutForm = (): CheckoutForm => ({ list: [], send_type: SendBy.express, address_id: 0, name: '', mobile: '', use_integral: 0 })

/** What the checkout's pieces share while an order is put together. */
export const useOrderSubmit = defineStore({
  state: () => ({
    formData: emptyCheckoutForm(),
    /** By shop of the order: true where no coupon can be used. */
    mchNoCouponStatusList: [] as (boolean | undefined)[],
  }),
  getters: { getMchNoCouponStatusList: (state) => state.mchNoCouponStatusList },
})
