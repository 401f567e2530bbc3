import { defineStore } from 'pinia'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'

export const useUserCenter = defineStore('userCenter', {
  state: () => ({ title: '', data: {} as Record<string, any> }),
  getters: { userCenter: (state) => state.data },
  actions: {
    async loadData() {
      const { code, data } = await $request({ url: $api.user.center })
      if (code === 0) this.$patch((state) => void Object.assign(state, data))
    },
  },
})
