import { computed, provide, reactive, ref, shallowRef, watch } from 'vue'
import { activityTurned } from '@/components/blocks/activity-time'
import { prepareBlocks } from '@/components/diy/kinds'
import { $api } from '@/core/backend/api'
import { blocksOf, fetchTopPicture, homeCall } from '@/core/backend/first-calls'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { readId } from '@/core/base/id'
import { painted, whenIdle } from '@/core/base/painted'
import { pause } from '@/core/base/pause'
import { $storage } from '@/core/base/storage'
import { isUnasked } from '@/core/base/unasked'
import { $jump } from '@/core/links/jump'
import { $shareAppMessage } from '@/core/links/share'
import type { HomeRecord } from '@/core/records/diy'
import { HOME, readAddress } from '@/core/screens/address'
import { fetchCode } from '@/core/screens/arrival'
import { keepFresh, onHide, onLoad, onShow, usePage } from '@/core/screens/page'
import { canOpen } from '@/core/screens/stack'
import { setMallClock } from '@/core/store/mall-clock'
import { useMallConfig } from '@/core/store/mall-config'
import { useUser } from '@/core/store/user'
import { isEmptyReply, wasTold } from '@/core/use/action'
import { homeBlocks } from './home-blocks'
import { asKept, isFresh, linkOf, readStored } from './home-record'

const STORED = 'INDEX_MALL'
/** Phones are often some seconds ahead of the mall. */
const AHEAD = 3000

/** Fetches the code that the first screen needs, so that nothing comes late and pushes the rest down. */
async function prepare(record: HomeRecord) {
  // Forms hold blocks of their own.
  const blocks = blocksOf(record).flatMap((block) => (block.id === 'form' ? [block, ...(block.data?.list ?? [])] : block))
  await prepareBlocks(blocks, record.type === 'diy' ? homeBlocks : (await fetchCode(() => import('./modules'))).mallModules)
}

/** Home pages that have led on one after the other. Where they lead in a circle, the first one shows after all. */
const passed = new Set<number>()

/** The record that the home page shows: the stored one at once, a newer one when it is due. */
export function useHome() {
  const page = usePage()
  const mallConfig = useMallConfig()
  const user = useUser()
  const pageId = readId(page.query.page_id)

  const shown = shallowRef<HomeRecord>()
  const hasFailed = ref(false)
  /** Why there is no such page. */
  const refusal = ref('')
  /** Where the page leads to instead of showing anything; it waits until the page is on top. */
  let leadsTo: string | undefined
  let latestLoad = 0
  let latestDrawing = 0

  function leadOn() {
    if (!leadsTo || !page.isTop.value) return
    if (readAddress(leadsTo).route === HOME) passed.add(pageId)
    else passed.clear()
    $jump({ open_type: 'redirect', url: leadsTo })
    $tips.showToast('正在前往新页面')
  }

  async function draw(record: HomeRecord) {
    const mine = ++latestDrawing
    const link = passed.has(pageId) ? undefined : linkOf(record, pageId)
    leadsTo = link && (await canOpen(link)) ? link : undefined
    page.rests = !leadsTo
    if (mine !== latestDrawing) return
    if (leadsTo) return leadOn()
    passed.clear()
    if (page.isTop.value) fetchTopPicture(record)
    await prepare(record)
    if (mine === latestDrawing) shown.value = record
  }

  async function fetchHome() {
    const mine = ++latestLoad
    const asker = user.accessToken
    home.isLoading = true
    hasFailed.value = false
    refusal.value = ''
    try {
      // Where the page shows already, or nobody has asked, a line that is cut is no news.
      const { code, msg, data } = await $request({ ...homeCall(page.query), quiet: isUnasked || shown.value !== undefined })
      if (mine !== latestLoad) return
      if (code !== 0) {
        if (pageId && !shown.value) refusal.value = msg || '页面不存在'
        throw code
      }
      setMallClock(data.time)
      const cameAt = Date.now()
      await draw(data)
      // The record's prices are those of whoever asked, who may have signed out since.
      if (!pageId) whenIdle(() => void (user.accessToken === asker && $storage.setStorageSync(STORED, asKept(data, cameAt))), 1000)
    } catch (reason) {
      if (mine === latestLoad) hasFailed.value = true
      if (mine === latestLoad && pageId && !shown.value && isEmptyReply(reason) && reason.isGone) refusal.value = '页面不存在'
      if (!wasTold(reason)) throw reason
    } finally {
      if (mine === latestLoad) home.isLoading = false
    }
  }

  async function open() {
    if (pageId) return fetchHome()
    void $request({ url: $api.index.indexWechat, quiet: true }).catch(() => {})
    const stored = readStored($storage.getStorageSync(STORED))
    const isNew = isFresh(stored)
    const isShown = stored !== undefined && stored.time === shown.value?.time
    // A copy that can't be drawn, being broken or lacking its code on a bad line, is as good as none.
    const drawn = !isShown && stored && (isNew || !linkOf(stored, pageId)) ? draw(stored).then(() => true, () => false) : isShown
    if (!isNew || !(await drawn)) await fetchHome()
  }

  const home = reactive({
    data: shown,
    isLoading: false,
    /** What shows already stays, and nobody misses the newer one. */
    hasFailed: computed(() => hasFailed.value && !shown.value && !refusal.value),
    refusal,
    run: fetchHome,
  })

  // Several activities may turn at the same moment.
  provide(activityTurned, () => void pause(AHEAD).then(() => (home.isLoading || !page.isTop.value ? undefined : fetchHome())))

  let wasCovered = false
  onLoad(open)
  onHide(() => (wasCovered = true))
  onShow(() => {
    if (!wasCovered || home.isLoading) return
    if (leadsTo) leadOn()
    else void painted().then(open)
  })
  // A phone that was put aside in the evening shows the morning's page.
  keepFresh(() => (pageId || home.isLoading || isFresh(shown.value) ? undefined : fetchHome()))

  watch([shown, () => user.info, () => mallConfig.mall, page.isTop], ([record]) => {
    if (!record || !page.isTop.value) return
    const { name, setting } = mallConfig.mall
    $shareAppMessage({
      title: (pageId && record.type === 'diy' ? record.home_pages.title : String(setting.share_title ?? '')) || name,
      imageUrl: String(setting.share_pic ?? ''),
      path: HOME,
      desc: name,
      params: pageId ? { page_id: pageId } : {},
    })
  })
  return home
}
