import { defineStore } from './define'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { UserCenterConfig } from '@/core/records/user-center'

export const useUserCenter = defineStore({
  state: () => ({ title: '', data: {} as UserCenterConfig }),
  getters: { userCenter: (state) => state.data },
  actions: {
    async loadData() {
      const center = await fetchData({ url: $api.user.center })
      Object.assign(this, center)
      return center
    },
  },
})
