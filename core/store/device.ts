import { defineStore } from './define'
import type { SystemInfo } from '@/core/device/system'

/** The question of a two-button box that the frame shows on every page. */
export interface PromptBox {
  text: string
  answer?: (confirmed: boolean) => void
}

export interface ReportAndError {
  title: string
  text: string
  buttons: [string, string]
  answer?: (index: number) => void
}

export const useGConfig = defineStore({
  state: () => ({
    systemInfo: null as SystemInfo | null,
    mBarHeight: 0,
    iphone: false,
    // No screen uses these two; they are kept on purpose, for whoever adds to the mall.
    promptBox: null as PromptBox | null,
    reportAndError: null as ReportAndError | null,
  }),
  actions: {
    setSystemInfo(info: SystemInfo) {
      this.systemInfo = info
      this.iphone = info.platform === 'ios'
    },
  },
})

/** Heights at the bottom edge, in rpx. */
export const useIPhoneX = defineStore({
  state: () => ({ bottomInset: 0 }),
  getters: {
    getNavHei: () => 110,
    getBotHeight: (state) => state.bottomInset,
    getEmpty: (state) => state.bottomInset > 0,
    getBoolEmpty: (state) => ({ XBoolean: state.bottomInset > 0, emptyHeight: state.bottomInset }),
  },
  actions: {
    setIphone(info: SystemInfo) {
      this.bottomInset = Math.round((info.safeAreaInsets.bottom * 750) / info.windowWidth)
    },
  },
})
