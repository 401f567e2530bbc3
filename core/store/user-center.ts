import { defineStore } from './define'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { UserCenterConfig } from '@/core/records/user-center'

let latest = 0

export const useUserCenter = defineStore({
  state: () => ({ title: '', data: {} as UserCenterConfig }),
  getters: { userCenter: (state) => state.data },
  actions: {
    async loadData() {
      const mine = ++latest
      // What an earlier visit has loaded shows already.
      const quiet = Object.keys(this.data).length > 0
      const { title = '', data } = await fetchData({ url: $api.user.center, quiet })
      // A mall may have settled nothing for it. People sign in there all the same.
      const center = { title, data: data ?? { top_style: '1' } }
      if (mine === latest) Object.assign(this, center)
      return center.data
    },
    /** Empties the record for the next person, and drops an answer that is still on its way. */
    forget() {
      latest++
      this.data = {}
    },
  },
})
