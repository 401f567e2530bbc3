// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { useAction } from './action'

async function tap(on: Element, timeStamp: number, clientX: number, detail = 1) {
  const click = new MouseEvent('click', { clientX, clientY: 500, detail, bubbles: true, cancelable: true })
  Object.defineProperty(click, 'timeStamp', { value: timeStamp })
  on.dispatchEvent(click)
  await new Promise((resolve) => setTimeout(resolve))
}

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
  await tap(button, 1000, 100)
  await tap(button, 1150, 104)
  await tap(button, 1250, 104)
  expect(meant).toEqual(['send one parcel'])
  // Another place, or a tap after a look at the screen, means something of its own.
  await tap(button, 1280, 300)
  await tap(button, 2000, 300)
  expect(meant).toEqual(['send one parcel', 'send the other', 'send the other'])

  // What an earlier tap has started may be answered while somebody taps on.
  let answer = () => {}
  const slow = useAction(() => new Promise<void>((resolve) => (answer = resolve)))
  void slow.run()
  const stepper = document.body.appendChild(document.createElement('button'))
  let steps = 0
  stepper.addEventListener('click', () => steps++)
  for (const time of [3000, 3120, 3240]) {
    await tap(stepper, time, 500)
    answer()
  }
  expect(steps).toBe(3)
})

it('passes over the taps that follow where one has removed what it hit', async () => {
  const list = document.body.appendChild(document.createElement('ul'))
  list.innerHTML = '<button><i></i></button>'.repeat(6)
  // The rest of the list moves up, and lies under the finger.
  const remove = (timeStamp: number, clientX: number, detail?: number) => tap(list.querySelector('i')!, timeStamp, clientX, detail)
  list.addEventListener('click', ({ target }) => (target as Element).parentElement!.remove())
  for (const time of [5000, 5250, 5500, 5750]) await remove(time, 100)
  expect(list.children).toHaveLength(5)
  // A tap after a look at the screen counts, as does one in another place.
  await remove(6100, 100)
  await remove(6200, 200)
  expect(list.children).toHaveLength(3)
  // Keys, and what the program opens by itself, all seem to be in one place.
  for (const time of [6300, 6400, 6500]) await remove(time, 0, 0)
  expect(list.children).toHaveLength(0)

  // A button that only changes its picture is still there.
  const heart = document.body.appendChild(document.createElement('button'))
  let turns = 0
  heart.addEventListener('click', () => (heart.innerHTML = `<i>${++turns}</i>`))
  await tap(heart, 7000, 100)
  for (const time of [7100, 7200]) await tap(heart.firstElementChild!, time, 100)
  expect(turns).toBe(3)
})
