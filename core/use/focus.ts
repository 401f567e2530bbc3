import { watch, type Ref } from 'vue'
import { painted } from '@/core/base/painted'

let tapped: HTMLElement | null = null
// iPhones give no focus to the buttons that are tapped.
globalThis.addEventListener?.('click', ({ target }) => (tapped = (target as Element).closest('button, [tabindex]')), true)

/** Whether a phone's keyboard is up for a field, or would come up with the focus. */
const opensKeyboard = (element: Element) => element.matches(':read-write') && matchMedia('(hover: none)').matches

/** What somebody works with, and whether a ring shows it. */
interface Used {
  element: HTMLElement
  isSeen: boolean
}

/** What has the focus or was tapped last, to give it the focus later; no field for which a keyboard would open then. */
export function inUse(): Used | undefined {
  const element = document.activeElement === document.body ? tapped : (document.activeElement as HTMLElement)
  return element && !opensKeyboard(element) ? { element, isSeen: element.matches(':focus-visible') } : undefined
}

/** Gives an element the focus for those who listen: nothing moves, and only what had a ring gets one. */
export function focusOn({ element, isSeen }: Used) {
  // Kept, the attribute would let every tap beside a field put the focus here.
  const isBox = element.tabIndex < 0
  if (isBox) element.tabIndex = -1
  element.toggleAttribute('data-quiet', !isSeen)
  element.focus({ preventScroll: true })
  const leave = () => {
    element.removeAttribute('data-quiet')
    if (isBox) element.removeAttribute('tabindex')
  }
  if (document.activeElement === element) element.addEventListener('blur', leave, { once: true })
  else leave()
}

/** Tells whoever listens that something has opened over the page: it takes the focus, and gives it back when it closes. */
export function useFocus(isOpen: () => unknown, box: Ref<HTMLElement | null | undefined>) {
  const isIn = () => box.value?.contains(document.activeElement)
  watch(
    isOpen,
    async (isShown, _, whenGone) => {
      if (!isShown || opensKeyboard(document.activeElement!)) return
      const opener = inUse()
      let hasGone = false
      whenGone(() => {
        hasGone = true
        if (opener && (isIn() || document.activeElement === document.body)) focusOn(opener)
      })
      // A field that asks for the focus by itself has it by then.
      await painted()
      if (!hasGone && box.value && !isIn()) focusOn({ element: box.value, isSeen: false })
    },
    { immediate: true },
  )
}
