import { shallowReactive, watch, type Directive, type Ref } from 'vue'
import { painted } from '@/core/base/painted'

let tapped: HTMLElement | null = null
// iPhones give no focus to the buttons that are tapped.
globalThis.addEventListener?.('click', ({ target }) => (tapped = (target as Element).closest('button, [tabindex]')), true)

/** Whether a phone's keyboard is up for a field, or would come up with the focus. Some phones claim that they can hover. */
const opensKeyboard = (element: Element) => element.matches(':read-write') && matchMedia('(pointer: coarse)').matches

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

/** For the field of a dialog that only asks for a text or a number: brings up the keyboard at once. */
export const vFocus: Directive<HTMLInputElement | HTMLTextAreaElement, boolean | undefined> = {
  mounted(field, { value = true }) {
    if (value) field.focus({ preventScroll: true })
    // Typed behind the number that stands there, 3 would make 13.
    if (value && field.inputMode) field.select()
  },
}

type Box = Ref<HTMLElement | null | undefined>

/** What lies open over a page, the latest last. */
const openBoxes: Box[] = shallowReactive([])
let covered: Element[] = []

/** What lies open on top. */
export const openBox = () => openBoxes.map(({ value }) => value).filter((shown) => shown && !shown.closest('.page-away')).at(-1)

function uncover() {
  for (const element of covered) element.removeAttribute('inert')
  covered = []
}

// The Tab key goes round in what lies over the page. All else is closed to it just while it moves, because that styles the
// whole page anew, and fingers need none of it.
globalThis.addEventListener?.('keydown', ({ key }) => {
  const box = key === 'Tab' && openBox()
  if (!box) return
  uncover()
  for (let inner: Element = box; inner !== document.body; inner = inner.parentElement!) {
    covered.push(...[...inner.parentElement!.children].filter((other) => other !== inner && !other.hasAttribute('inert')))
  }
  for (const element of covered) element.setAttribute('inert', '')
  setTimeout(() => {
    // Phones of 2021 don't know the attribute. There the key has led out of the box, and begins anew in it.
    const reached = document.activeElement
    if (reached?.closest('[inert]') && !box.contains(reached)) focusOn({ element: box, isSeen: false })
    uncover()
  })
})

/** Tells whoever listens that something has opened over the page: it takes the focus, and gives it back when it closes. */
export function useFocus(isOpen: () => unknown, box: Box) {
  const isIn = () => box.value?.contains(document.activeElement)
  watch(
    isOpen,
    async (isShown, _, whenGone) => {
      if (!isShown) return
      openBoxes.push(box)
      whenGone(() => {
        openBoxes.splice(openBoxes.indexOf(box), 1)
        uncover()
      })
      if (opensKeyboard(document.activeElement!)) return
      const opener = inUse()
      let hasGone = false
      whenGone(async () => {
        hasGone = true
        const closed = box.value
        const isLost = () => document.activeElement === document.body || closed?.contains(document.activeElement)
        if (!opener || !isLost()) return
        focusOn(opener)
        const page = document.querySelector<HTMLElement>('.page:not(.page-away)')
        // The button may rest for a moment, or have made way for another.
        await painted()
        // A page that shows meanwhile takes the focus itself.
        if (openBoxes.length || !page?.isConnected || page.matches('.page-away')) return
        if (isLost()) focusOn(opener)
        if (isLost()) focusOn({ element: page, isSeen: false })
      })
      // A field that asks for the focus by itself has it by then.
      await painted()
      if (!hasGone && box.value && !isIn()) focusOn({ element: box.value, isSeen: false })
    },
    { immediate: true },
  )
}
