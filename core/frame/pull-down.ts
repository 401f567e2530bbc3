import { onMounted, ref, type Ref } from 'vue'
import type { OpenPage } from '@/core/screens/stack'

const ENOUGH = 60

/** Pull-down refresh for the pages that ask for it. */
export function usePullDown(element: Ref<HTMLElement | undefined>, page: OpenPage) {
  const pulled = ref(0)
  const isRefreshing = ref(false)
  let startY = 0

  function start(event: TouchEvent) {
    // The finger may mean what lies open over the page, or move what two fingers have enlarged or are about to.
    const isMeant = !page.locks.value && event.touches.length === 1 && (visualViewport?.scale ?? 1) <= 1
    startY = isMeant && element.value!.scrollTop <= 0 ? event.touches[0].clientY : Infinity
  }
  function move(event: TouchEvent) {
    if (!isRefreshing.value) pulled.value = Math.max(0, Math.min(90, (event.touches[0].clientY - startY) / 2))
  }
  /** The phone has taken the finger away, for a picture of its screen or a call. */
  function cancel() {
    if (!isRefreshing.value) pulled.value = 0
  }
  async function end() {
    if (pulled.value >= ENOUGH && !isRefreshing.value) {
      isRefreshing.value = true
      pulled.value = ENOUGH
      await Promise.allSettled([...page.hooks.pull].map((run) => run(undefined)))
      isRefreshing.value = false
    }
    pulled.value = 0
  }

  if (page.settings.enablePullDownRefresh) {
    onMounted(() => {
      element.value!.addEventListener('touchstart', start, { passive: true })
      element.value!.addEventListener('touchmove', move, { passive: true })
      element.value!.addEventListener('touchend', end)
      element.value!.addEventListener('touchcancel', cancel)
    })
  }
  return { pulled, isRefreshing }
}
