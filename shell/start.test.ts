import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createWebview } from './start'

/** A phone on which a page of the mall is open; `depth` is how many pages lie below it. */
function phone() {
  const seen: string[] = []
  const keys: (() => void)[] = []
  const swipes: ((progress: number) => void)[] = []
  const stand = {
    depth: 0,
    delay: 0,
    swipe: '',
    seen,
    press: () => keys.forEach((run) => run()),
    swipeTo: (progress: number) => swipes.forEach((run) => run(progress)),
  }
  createWebview(
    {
      whenReady: (run) => run(),
      onBackKey: (run) => void keys.push(run),
      toast: (text) => void seen.push(text),
      quit: () => void seen.push('quit'),
      createWebview(address, id, style) {
        seen.push(`open ${address}`)
        stand.swipe = style.swipe
        return {
          show: () => void seen.push('show'),
          setStyle: ({ swipe }) => void (stand.swipe = swipe!),
          canBack: (answer) => void setTimeout(() => answer(stand.depth > 0), stand.delay),
          back: () => {
            seen.push('back')
            stand.depth = Math.max(0, stand.depth - 1)
          },
          onSwipe: (run) => void swipes.push(run),
        }
      },
    },
    'https://mall.example.com/',
  )
  return stand
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers().unstubAllGlobals())

test('the back key walks back through the mall, warns at its start, and quits only when pressed again soon', () => {
  const stand = phone()
  expect(stand.seen.splice(0)).toEqual(['open https://mall.example.com/plugins/mobile/h5/mall/1/?#/', 'show'])
  stand.depth = 1
  const press = () => {
    stand.press()
    vi.advanceTimersByTime(stand.delay)
  }
  press()
  press()
  vi.advanceTimersByTime(2000)
  press()
  // While another page is open, a press only closes that page. The warning stays valid, so the next press quits.
  stand.depth = 1
  press()
  stand.delay = 300
  press()
  expect(stand.seen).toEqual(['back', '再按一次退出应用', '再按一次退出应用', 'back', 'quit'])
})

test('a completed swipe goes back, and there is none at the start of the history', () => {
  const stand = phone()
  stand.seen.length = 0
  stand.depth = 1
  vi.advanceTimersByTime(500)
  expect(stand.swipe).toBe('hide')
  stand.swipeTo(60)
  expect(stand.seen).toEqual([])
  stand.swipeTo(100)
  vi.advanceTimersByTime(100)
  expect(stand.seen).toEqual(['back', 'show'])
  vi.advanceTimersByTime(500)
  expect(stand.swipe).toBe('none')
})

test('a phone project that has set no bridge yet is told so', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  vi.stubGlobal('window', {})
  await import('./main')
  expect(warn).toHaveBeenCalledOnce()
})
