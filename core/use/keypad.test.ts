// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { useKeypad } from './keypad'

let pads = 0

/** A pad that is opened by a tap in the same place, and whose boxes are emptied by a fourth digit. */
function openPad() {
  const left = 1000 * ++pads
  const typed = ref('')
  const isOpen = ref(false)
  const pad = mount({
    setup() {
      const { eventsOf } = useKeypad(() => typed.value, (key) => (typed.value = typed.value.length < 3 ? typed.value + key : ''))
      return () => (isOpen.value ? ['1', '2'].map((key) => h('button', { key, ...eventsOf(key) })) : h('a', { onClick: () => (isOpen.value = true) }))
    },
  }, { attachTo: document.body })
  const send = async (on: string, Kind: typeof MouseEvent, name: string, detail: number) => {
    pad.find(on).element.dispatchEvent(new Kind(name, { detail, clientX: on === 'button + button' ? left + 100 : left, bubbles: true }))
    await nextTick()
  }
  const places = { a: 'a', 1: 'button', 2: 'button + button' }
  return {
    typed,
    isOpen,
    touch: (key: keyof typeof places) => send(places[key], PointerEvent, 'pointerdown', 0),
    click: (key: keyof typeof places, detail = 1) => send(places[key], MouseEvent, 'click', detail),
  }
}

test('takes a digit for each touch, and for clicks of keyboards and screen readers', async () => {
  const { typed, isOpen, touch, click } = openPad()
  await click('a')
  // The second of two taps on what has opened the pad; other keys are ready.
  await touch(1)
  await click(1)
  expect(typed.value).toBe('')
  await touch(2)
  await click(2)
  expect(typed.value).toBe('2')
  // Two thumbs that overlap: the browser gives no click.
  await touch(1)
  await touch(2)
  expect(typed.value).toBe('212')
  typed.value = ''
  await click(1, 0)
  await click(2, 0)
  expect(typed.value).toBe('12')
  // The last digit has led on before the finger lifts, which must open nothing.
  await touch(1)
  isOpen.value = false
  await nextTick()
  await click('a')
  expect(isOpen.value).toBe(false)
})

test('a last digit that was hit twice does not begin the next code', async () => {
  vi.useFakeTimers()
  const { typed, isOpen, touch } = openPad()
  isOpen.value = true
  await nextTick()
  for (const key of [1, 1, 1, 2, 2] as const) await touch(key)
  expect(typed.value).toBe('')
  for (const key of [1, 2] as const) await touch(key)
  expect(typed.value).toBe('12')
  // After a look at the boxes the same digit may well begin it.
  vi.advanceTimersByTime(300)
  for (const key of [1, 2] as const) await touch(key)
  vi.advanceTimersByTime(300)
  await touch(2)
  expect(typed.value).toBe('2')
  vi.useRealTimers()
})
