/** How far a hand moves the mouse while it clicks, in pixels. */
const TREMBLE = 5

/**
 * At a desk, lets a mouse turn what listens to fingers alone, as Vant's wheels and large pictures do. Bind it to "pointerdown":
 * only what lies in there takes the mouse for a finger.
 */
export function mouseAsFinger({ target, pointerType, pointerId, button, clientX, clientY }: PointerEvent) {
  const held = target as Element
  if (pointerType !== 'mouse' || button || held.closest('button')) return
  const tell = (type: string, ...touches: Pick<Touch, 'clientX' | 'clientY'>[]) =>
    held.dispatchEvent(Object.assign(new Event(type, { bubbles: true, cancelable: true }), { touches }))
  let isDrag = false
  function move(event: PointerEvent) {
    // A mouse that was let go elsewhere holds nothing any more.
    if (!event.buttons) return end()
    isDrag ||= Math.hypot(event.clientX - clientX, event.clientY - clientY) > TREMBLE
    if (isDrag) tell('touchmove', event)
  }
  function end() {
    removeEventListener('pointermove', move)
    removeEventListener('pointerup', end)
    removeEventListener('pointercancel', end)
    tell('touchend')
    if (!isDrag) return
    // The browser tells a click after it as well.
    const passOver = (event: Event) => event.stopPropagation()
    addEventListener('click', passOver, { capture: true })
    setTimeout(() => removeEventListener('click', passOver, { capture: true }))
  }
  // Whatever lies where the mouse is let go was not clicked.
  held.setPointerCapture(pointerId)
  tell('touchstart', { clientX, clientY })
  addEventListener('pointermove', move)
  addEventListener('pointerup', end)
  addEventListener('pointercancel', end)
}
