interface Drag {
  /** A finger has come down; `false` leaves it alone. */
  hold?: () => boolean | void
  /** It has moved so many pixels since its direction was clear; `aside` is the way down of a drag along both axes. */
  move: (distance: number, aside: number) => void
  /** It has let go. `flick` is the direction of a quick end, 0 for a slow one. */
  release: (distance: number, flick: number) => void
}

/** How far a finger moves before its direction counts. */
const CLEAR = 6

/**
 * Lets a finger or a mouse drag something along one axis, or anywhere; bind what this returns with `v-bind`. The first clear
 * direction decides: along the other axis the page scrolls, which the element's `touch-action` must leave to it.
 * The end of a drag is no tap.
 */
export function useDrag(axis: 'x' | 'y' | 'both', { hold, move, release }: Drag) {
  const along = (event: PointerEvent) => (axis === 'y' ? event.clientY : event.clientX)
  const across = (event: PointerEvent) => (axis === 'y' ? event.clientX : event.clientY)
  let finger: { id: number; from: number; aside: number; speed: number; last: number; lastTime: number } | undefined
  let hasDragged = false

  function onPointerdown(event: PointerEvent) {
    if (finger || !event.isPrimary) return
    hasDragged = false
    if (event.button > 0 || hold?.() === false) return
    const from = along(event)
    finger = { id: event.pointerId, from, aside: across(event), speed: 0, last: from, lastTime: event.timeStamp }
  }

  function onPointermove(event: PointerEvent) {
    if (event.pointerId !== finger?.id) return
    // A mouse that was let go elsewhere holds nothing any more.
    if (!event.buttons) return end(event)
    const at = along(event)
    if (!hasDragged) {
      const aside = Math.abs(across(event) - finger.aside)
      if (Math.hypot(at - finger.from, aside) < CLEAR) return
      if (axis !== 'both' && Math.abs(at - finger.from) < aside) return end(event)
      hasDragged = true
      finger.from = at
      finger.aside = across(event)
      ;(event.currentTarget as Element).setPointerCapture(finger.id)
    }
    finger.speed = (0.7 * (at - finger.last)) / Math.max(1, event.timeStamp - finger.lastTime) + 0.3 * finger.speed
    finger.last = at
    finger.lastTime = event.timeStamp
    move(at - finger.from, across(event) - finger.aside)
  }

  function end(event: PointerEvent) {
    if (event.pointerId !== finger?.id) return
    const { from, last, speed, lastTime } = finger
    finger = undefined
    const isFlick = hasDragged && event.timeStamp - lastTime < 80 && Math.abs(speed) > 0.25
    release(hasDragged ? last - from : 0, isFlick ? Math.sign(speed) : 0)
  }

  function onClickCapture(event: MouseEvent) {
    if (!hasDragged) return
    event.stopPropagation()
    event.preventDefault()
  }

  return {
    onPointerdown,
    onPointermove,
    onPointerup: end,
    onPointercancel: end,
    onClickCapture,
    onDragstart: (event: Event) => event.preventDefault(),
  }
}
