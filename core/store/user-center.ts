import { defineStore } from 'pinia'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { UserCenterConfig } from '@/core/records/user-center'

export const useUserCenter = defineStore('userCenter', {
  state: () => ({ title: '', data: {} as UserCenterConfig }),
  getters: { userCenter: (state) => state.data },
  actions: {
    async loadData() {
      const center = await fetchData({ url: $api.user.center })
      this.$patch((state) => void Object.assign(state, center))
      return center
    },
  },
})
