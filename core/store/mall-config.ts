import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $storage } from '@/core/base/storage'
import type { MallConfig, Theme } from '@/core/records/mall'
import { defineStore } from './define'

/** Every page asks for the configuration; one that is younger than this serves them all. */
const FRESH = 60_000

export const defaultTheme: Theme = {
  key: 'classic-red',
  color: '#ff4544',
  background: '#ff4544',
  border: '#ff4544',
  background_o: '#ffecec',
  main_text: '#ffffff',
  secondary_text: '#ff4544',
}

/** What the frame looked like last time, so that tab bar and colours stand before the configuration has come. */
const FRAME_LOOK = 'frameLook'
const remembered = () => $storage.getStorageSync<Partial<Pick<MallConfig, 'navbar' | 'theme'>>>(FRAME_LOOK) || {}

/** Takes over what differs: the configuration comes anew all the time, and what is assigned draws every open page again. */
function assignChanged(state: object, data: object) {
  const before = new Map(Object.entries(state))
  const changed = Object.entries(data).filter(([name, value]) => JSON.stringify(value) !== JSON.stringify(before.get(name)))
  Object.assign(state, Object.fromEntries(changed))
}

let loadedAt = -Infinity
let loading: Promise<void> | undefined

export const useMallConfig = defineStore({
  state: () => ({
    mall: { name: '', setting: {} } as unknown as MallConfig['mall'],
    navbar: { navs: [] } as MallConfig['navbar'],
    bar_title: [] as MallConfig['bar_title'],
    auth_page: null as MallConfig['auth_page'],
    plugin: {} as MallConfig['plugin'],
    __wxapp_img: {} as MallConfig['__wxapp_img'],
    share_setting: {} as MallConfig['share_setting'],
    share_setting_custom: {} as MallConfig['share_setting_custom'],
    copyright: {} as MallConfig['copyright'],
    theme: defaultTheme as Theme,
    user_center: {} as MallConfig['user_center'],
    video: {} as NonNullable<MallConfig['video']>,
    vip: {} as NonNullable<MallConfig['vip']>,
    ...remembered(),
  }),
  getters: {
    getTheme: (state): Theme => state.theme,
    getNavBar: (state) => state.navbar,
    getSetting: (state) => state.mall.setting,
    getUserCenter: (state) => state.user_center,
    getVideo: (state) => state.video,
    getVip: (state) => state.vip,
  },
  actions: {
    /** Loads the configuration; a failure keeps what is there. */
    async actionGetConfig() {
      if (Date.now() - loadedAt < FRESH) return
      loading ??= this.load().finally(() => (loading = undefined))
      await loading
    },
    async actionResetConfig() {
      loadedAt = -Infinity
      await this.actionGetConfig()
    },
    async load() {
      try {
        const { code, data } = await $request({ url: $api.index.config })
        if (code !== 0) return
        assignChanged(this, data)
        loadedAt = Date.now()
        $storage.setStorageSync(FRAME_LOOK, { navbar: data.navbar, theme: data.theme })
      } catch {
        // The request layer has told the visitor.
      }
    },
  },
})
