import { onBeforeUnmount, ref } from 'vue'
import { $tips } from '@/core/base/dialogs'
import { onHide } from '@/core/screens/page'

/** Plays a spoken greeting, from its start each time; it falls silent when the page is left. */
export function useVoice() {
  const isPlaying = ref(false)
  let voice: HTMLAudioElement | undefined

  function stop() {
    voice?.pause()
    voice = undefined
    isPlaying.value = false
  }
  function toggle(address: string) {
    if (isPlaying.value) return stop()
    const mine = new Audio(address)
    voice = mine
    isPlaying.value = true
    mine.onended = stop
    mine.play().catch(() => {
      // Stopping a voice that was still on its way is no failure.
      if (voice !== mine) return
      stop()
      $tips.showToast('语音祝福暂时无法播放')
    })
  }
  onHide(stop)
  onBeforeUnmount(stop)
  return { isPlaying, toggle, stop }
}
