// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { useAction } from './action'

it('takes the second tap of two for part of the first, also where the answer came in between', async () => {
  const meant: string[] = []
  const button = document.body.appendChild(document.createElement('button'))
  let meaning = 'send one parcel'
  const send = useAction(async () => {
    meant.push(meaning)
    await undefined
    meaning = 'send the other'
  })
  button.addEventListener('click', () => void send.run())
  const tap = async (timeStamp: number, clientX: number, on = button) => {
    const click = new MouseEvent('click', { clientX, clientY: 500, bubbles: true, cancelable: true })
    Object.defineProperty(click, 'timeStamp', { value: timeStamp })
    on.dispatchEvent(click)
    await new Promise((resolve) => setTimeout(resolve))
  }
  await tap(1000, 100)
  await tap(1150, 104)
  await tap(1250, 104)
  expect(meant).toEqual(['send one parcel'])
  // Another place, or a tap after a look at the screen, means something of its own.
  await tap(1280, 300)
  await tap(2000, 300)
  expect(meant).toEqual(['send one parcel', 'send the other', 'send the other'])

  // What an earlier tap has started may be answered while somebody taps on.
  let answer = () => {}
  const slow = useAction(() => new Promise<void>((resolve) => (answer = resolve)))
  void slow.run()
  const stepper = document.body.appendChild(document.createElement('button'))
  let steps = 0
  stepper.addEventListener('click', () => steps++)
  for (const time of [3000, 3120, 3240]) {
    await tap(time, 500, stepper)
    answer()
  }
  expect(steps).toBe(3)
})
