import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $storage } from '@/core/base/storage'
import type { ShareSetting, ShareWords } from '@/core/records/agents'
import type { AuthPage, MallConfig, Theme } from '@/core/records/mall'
import { defineStore } from './define'

/** Every page asks for the configuration; one that is younger than this serves them all. */
const FRESH = 60_000

const defaultTheme: Theme = {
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

/** What pages read until the configuration has come, and of whatever it leaves out. */
const empty = (): Required<MallConfig> => ({
  mall: { name: '', setting: { mall_logo_pic: '' } },
  navbar: { navs: [] },
  bar_title: [],
  auth_page: {} as AuthPage,
  plugin: {},
  __wxapp_img: {},
  share_setting: {} as ShareSetting,
  share_setting_custom: {} as ShareWords,
  copyright: {},
  theme: defaultTheme,
  user_center: {},
  video: {},
  vip: {},
})

/** What a record does tell: some back ends write an empty list for a record that is not there. */
const readRecord = <Told extends object>(record: Partial<Told> = {}) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => !(Array.isArray(value) && !value.length))) as Partial<Told>

export const useMallConfig = defineStore({
  state: () => ({
    ...empty(),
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
        // Where the settings are there already, pages can do without news of them: no dialog then offers to load the page anew.
        const { code, data } = await $request({ url: $api.index.config, quiet: loadedAt > 0 })
        if (code !== 0) return
        const { mall, navbar, ...others } = empty()
        const given = readRecord<MallConfig>(data)
        assignChanged(this, { ...others, ...given, mall: { ...mall, ...readRecord(given.mall) }, navbar: { ...navbar, ...readRecord(given.navbar) } })
        loadedAt = Date.now()
        $storage.setStorageSync(FRAME_LOOK, { navbar: this.navbar, theme: this.theme })
      } catch {
        // The request layer has told the visitor.
      }
    },
  },
})
