// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'

/** A browser history that turns in its own time and forgets the oldest of many entries, as real ones do. */
class FakeHistory {
  most = 50
  answersIn = 0
  entries: { state: unknown; hash: string }[]
  at = 0
  constructor(hash: string) {
    this.entries = [{ state: null, hash }]
  }

  get state() {
    return this.entries[this.at].state
  }

  get length() {
    return this.entries.length
  }

  pushState(state: unknown, _: string, url = this.entries[this.at].hash) {
    this.entries.splice(++this.at, Infinity, { state, hash: url.slice(url.indexOf('#')) })
    this.entries = this.entries.slice(-this.most)
    this.at = this.length - 1
  }

  replaceState(state: unknown, _: string, url = this.entries[this.at].hash) {
    this.entries[this.at] = { state, hash: url.slice(url.indexOf('#')) }
  }

  go(by: number) {
    setTimeout(() => {
      if (!this.entries[this.at + by]) return
      this.at += by
      follow()
    }, this.answersIn)
  }
}

let fake: FakeHistory
/** What the stack under test does when the browser has turned. */
let follow: () => void
let stack: typeof import('./stack')
const open = () => stack.pages.map((page) => page.route.split('/').at(-1))
/** Lets the browser answer a few times, however busy the machine is. */
async function settled() {
  for (let answer = 0; answer < 5; answer++) await new Promise((resolve) => setTimeout(resolve, 4))
}

async function start(from: string | FakeHistory) {
  vi.resetModules()
  fake = typeof from === 'string' ? new FakeHistory(from) : from
  vi.stubGlobal('history', fake)
  vi.stubGlobal('addEventListener', (_: 'popstate', run: () => void) => (follow = run))
  vi.stubGlobal('location', {
    pathname: '/',
    search: '',
    get hash() {
      return fake.entries[fake.at].hash
    },
  })
  stack = await import('./stack')
  await stack.learnPages()
  await stack.startStack()
}
beforeEach(() => start('#/'))
afterEach(() => void vi.useRealTimers().unstubAllGlobals())

test.each([0, 1, 2, 3, 4, 5])('a page that is opened %i steps after a result was handed back stays', async (steps) => {
  const chosen = new Promise<unknown>((resolve) => stack.openPage('/pages/cats/cats', (page) => (page.settle = resolve)))
  stack.goBack()
  await chosen
  for (let step = 0; step < steps; step++) await undefined
  stack.openPage('/pages/cart/cart')
  await settled()
  expect(open()).toEqual(['index', 'cart'])
})

test('pages below stay in the stack and come back with what the page on top hands over', async () => {
  const home = stack.topPage.value
  const result = vi.fn()
  stack.openPage('/pages/cats/cats', (page) => (page.settle = result))
  stack.openPage('/pages/cats/cats?id=2')
  expect(open()).toEqual(['index', 'cats', 'cats'])
  stack.goBack()
  stack.goBack() // A double tap on "back" is one step.
  await settled()
  expect(open()).toEqual(['index', 'cats'])
  stack.topPage.value!.result = 'chosen'
  stack.goBack()
  await settled()
  expect(stack.topPage.value).toBe(home)
  expect(result).toHaveBeenCalledWith('chosen')
})

test('what was lent for a result is taken back with it, so that "forward" offers nothing', async () => {
  const { usePage } = await import('./page')
  const top = () => createApp({}).runWithContext(usePage)
  const chosen = top().openForResult('/pages/cats/cats', {}, { cats: [1] })
  expect(top().offered('cats')).toEqual([1])
  stack.goBack()
  await expect(chosen).resolves.toBeUndefined()
  await settled()
  fake.go(1)
  await settled()
  expect(open()).toEqual(['index', 'cats'])
  expect(top().offered('cats')).toBeUndefined()
})

test('what is chosen on a page that "forward" has opened reaches the page below', async () => {
  const taken = vi.fn()
  stack.topPage.value!.hooks.answer.add(taken)
  stack.openPage('/pages/cats/cats')
  stack.goBack()
  await settled()
  expect(taken).not.toHaveBeenCalled()
  fake.go(1)
  await settled()
  stack.topPage.value!.result = 'chosen'
  stack.goBack()
  await settled()
  expect(taken.mock.calls).toEqual([[{ from: '/pages/cats/cats', result: 'chosen' }]])
})

test('the same address replaced by itself starts anew; a route outside the table changes nothing', () => {
  const before = stack.topPage.value
  expect(stack.replacePage('/')).toBe(true)
  expect(stack.topPage.value).not.toBe(before)
  expect(stack.openPage('/no/such/page')).toBe(false)
  expect(open()).toEqual(['index'])
})

test('relaunch leaves one page, and what is asked meanwhile waits for the browser', async () => {
  stack.openPage('/pages/cats/cats')
  stack.openPage('/pages/cart/cart')
  stack.relaunchPage('/pages/user-center/user-center')
  stack.openPage('/pages/favorite/favorite')
  await settled()
  expect(open()).toEqual(['user-center', 'favorite'])
  expect(fake.entries.map((entry) => entry.hash)).toEqual(['#/pages/user-center/user-center', '#/pages/favorite/favorite'])
})

test('after a reload, going back opens the page that lay below', async () => {
  stack.openPage('/pages/cats/cats?id=3')
  await start(fake)
  expect(stack.topPage.value!.query).toEqual({ id: '3' })
  stack.goBack()
  await settled()
  expect(open()).toEqual(['index'])
})

/** The mall, opened from elsewhere. */
async function comeFromElsewhere() {
  const browser = new FakeHistory('#/elsewhere')
  browser.pushState(null, '', '#/')
  await start(browser)
}

test.each(['mobile', 'wechat'])('what a page hands back reaches the one below, also where the phone has loaded both anew: %s', async (platform) => {
  // Inside WeChat the browser may load the mall once more to go back, but need not.
  vi.stubGlobal('siteInfo', { id: 1, apiroot: '', platform })
  await comeFromElsewhere()
  stack.openPage('/pages/cats/cats')
  stack.openPage('/pages/favorite/favorite')
  await start(fake)
  stack.topPage.value!.result = 7
  stack.goBack()
  await settled()
  expect([open(), stack.topPage.value!.answer]).toEqual([['cats'], { from: '/pages/favorite/favorite', result: 7 }])
  fake.go(1)
  await settled()
  expect([open(), stack.topPage.value!.answer]).toEqual([['cats', 'favorite'], undefined])
  await start(fake)
  stack.goBack()
  await settled()
  expect(stack.topPage.value!.answer).toEqual({ from: '/pages/favorite/favorite', result: undefined })
  await start(fake)
  expect(stack.topPage.value!.answer).toBeUndefined()
})

// Chromium, asked to load the host page again, forgets that it has moved on since, and keeps only the new mark.
test.each([
  { depth: 0, dropped: true },
  { depth: 0, dropped: false },
  { depth: 1, dropped: true },
  { depth: 1, dropped: false },
])('a dialog that opens while the host page is loaded again leads nobody out of the mall: %o', async ({ depth, dropped }) => {
  const reload = async () => {
    await comeFromElsewhere()
    if (depth) stack.openPage('/pages/cats/cats')
    const stoodAt = fake.at
    stack.layOver(stack.topPage.value!, () => {})
    if (dropped) {
      fake.entries[stoodAt] = fake.entries[fake.at]!
      fake.at = stoodAt
    }
    await start(fake)
  }
  await reload()
  // A friend's link invites nobody anew.
  expect(stack.topPage.value!.isReopened).toBe(true)
  stack.relaunchPage('/pages/cart/cart')
  await settled()
  expect([open(), fake.at > 0]).toEqual([['cart'], true])
  fake.go(-1)
  await settled()
  expect(fake.at).toBe(0)

  await reload()
  stack.goBack()
  await settled()
  expect([open(), fake.at > 0]).toEqual([['index'], true])
})

test.each([
  { move: () => stack.relaunchPage('/pages/cart/cart'), shows: ['cart'] },
  { move: () => stack.goBack(2), shows: ['index'] },
])('a browser that answers late changes nothing on the screen, whatever was tapped meanwhile: $shows', async ({ move, shows }) => {
  const next = {
    nothing: () => shows,
    page: () => stack.openPage('/pages/favorite/favorite') && [...shows, 'favorite'],
    home: () => stack.relaunchPage('/pages/index/index') && ['index'],
    back: () => {
      stack.goBack()
      return ['index']
    },
  }
  for (const [name, tap] of Object.entries(next)) {
    vi.useRealTimers()
    await comeFromElsewhere()
    stack.openPage('/pages/cats/cats?id=1')
    stack.openPage('/pages/cats/cats?id=2')
    vi.useFakeTimers()
    fake.answersIn = 1500
    move()
    await vi.advanceTimersByTimeAsync(1200)
    expect(open(), name).toEqual(shows)
    const expected = tap()
    await vi.runAllTimersAsync()
    expect(open(), name).toEqual(expected)
    expect(fake.at, name).toBeGreaterThan(0)
    expect(fake.state, name).toMatchObject({ id: stack.topPage.value!.id })
  }
})

test('going back from a page that was opened directly leads home', async () => {
  await start('#/pages/goods/goods?id=1')
  stack.goBack()
  expect(open()).toEqual(['index'])
})

test('where the browser has lost its history, the stack goes back alone', async () => {
  const home = stack.topPage.value
  stack.openPage('/pages/cats/cats')
  fake.entries = [fake.entries[1]]
  fake.at = 0
  stack.goBack()
  await vi.waitFor(() => expect(open()).toEqual(['index']), 2000)
  expect(stack.topPage.value).toBe(home)
})

test('closing all pages leaves one, however many entries the browser has forgotten', async () => {
  for (let id = 1; id <= 60; id++) stack.openPage(`/pages/cats/cats?id=${id}`)
  stack.relaunchPage('/pages/cart/cart')
  await settled()
  expect(open()).toEqual(['cart'])
  expect([fake.at, stack.canGoBack()]).toEqual([0, false])
})

test('pages closed under the one on top open anew when somebody goes back', async () => {
  stack.openPage('/pages/cats/cats?id=1')
  const before = stack.topPage.value
  stack.openPage('/pages/cart/cart')
  stack.closeBelow()
  expect(open()).toEqual(['cart'])
  stack.goBack()
  await settled()
  expect(stack.topPage.value).toMatchObject({ route: before!.route, query: { id: '1' } })
  expect(stack.topPage.value).not.toBe(before)
})

test('a page that rests is there again at its address, but not for the next person, nor with something open over it', () => {
  const home = stack.topPage.value!
  home.rests = true
  const shown = vi.fn()
  const comeBack = (url = '/pages/index/index') => {
    stack.replacePage('/pages/cats/cats')
    stack.relaunchPage(url)
    return stack.topPage.value
  }
  home.hooks.show.add(shown)
  expect(comeBack()).toBe(home)
  expect(shown).toHaveBeenCalledOnce()
  expect(comeBack('/pages/index/index?page_id=5')).not.toBe(home)

  const left = [() => stack.closeBelow(), () => stack.layOver(stack.restingPage.value!, () => {})]
  for (const change of left) {
    stack.replacePage('/pages/index/index')
    const before = stack.topPage.value!
    before.rests = true
    stack.replacePage('/pages/cats/cats')
    change()
    stack.replacePage('/pages/index/index')
    expect(stack.topPage.value).not.toBe(before)
  }
})

/** Dice that fall alike in each run. */
const dice = (seed: number) => (sides: number) => (seed = (seed * 48271) % 2147483647) % sides

// What a shopper takes the stack for: pages that lie on each other, each with its sheets.
test.each(Array.from({ length: 20 }, (_, seed) => seed + 1))('a random walk through the stack, number %i', async (seed) => {
  vi.useFakeTimers()
  const roll = dice(seed)
  fake.most = 6 + roll(60)
  const expected = [{ url: '/pages/index/index', page: stack.topPage.value!, sheets: [] as (() => void)[] }]
  const top = () => expected.at(-1)!
  let count = 0

  async function visit(move: (url: string) => boolean, closed: number) {
    const url = roll(4) ? `/pages/cats/cats?id=${++count}` : '/pages/index/index'
    move(url)
    await vi.runAllTimersAsync()
    if (url === '/pages/index/index') stack.topPage.value!.rests = true
    expected.length -= closed
    expected.push({ url, page: stack.topPage.value!, sheets: [] })
  }
  const moves = {
    open: () => visit(stack.openPage, 0),
    replace: () => visit(stack.replacePage, 1),
    relaunch: () => visit(stack.relaunchPage, expected.length),
    back() {
      if (expected.length === 1) return
      const steps = 1 + roll(Math.min(3, expected.length - 1))
      stack.goBack(steps)
      expected.length -= steps
    },
    browserBack() {
      const leavesMall = !fake.at || (expected.length === 1 && !top().sheets.length)
      if (leavesMall) return
      fake.go(-1)
      if (!top().sheets.length) expected.pop()
    },
    openSheet() {
      const { page, sheets } = top()
      const takeAway = stack.layOver(page, () => close())
      const close = () => {
        takeAway()
        sheets.splice(sheets.indexOf(close), 1)
      }
      sheets.push(close)
    },
    closeSheet: () => top().sheets.at(-1)?.(),
  }
  const likely = ['open', 'open', 'open', 'open', 'openSheet', 'openSheet', 'closeSheet', 'back', 'browserBack', 'browserBack', 'replace'] as const
  let way = ''
  for (let step = 0; step < 200; step++) {
    const move = roll(40) ? likely[roll(likely.length)]! : 'relaunch'
    way += ` ${move}`
    await moves[move]()
    await vi.runAllTimersAsync()
    expect(stack.pages.map(stack.addressOfPage), way).toEqual(expected.map(({ url }) => url))
    expect(stack.topPage.value, way).toBe(top().page)
    expect(fake.state, way).toMatchObject({ id: top().page.id, depth: top().page.depth })
    expect(stack.pages, way).not.toContain(stack.restingPage.value)
  }
})

test('"back" closes what lies over a page, the uppermost first, and only then leaves the page', async () => {
  stack.openPage('/pages/cats/cats')
  const page = stack.topPage.value!
  const closed: string[] = []
  const lay = (name: string) => {
    const takeAway = stack.layOver(page, () => {
      closed.push(name)
      takeAway()
    })
    return takeAway
  }
  const back = async () => {
    fake.go(-1)
    await settled()
  }
  lay('sheet')
  lay('question')
  // A page opened from the sheet leaves it as it was.
  stack.openPage('/pages/goods/goods')
  await back()
  expect(closed).toEqual([])
  await back()
  expect(closed).toEqual(['question'])
  await back()
  expect(closed).toEqual(['question', 'sheet'])
  expect(stack.topPage.value).toBe(page)
  await back()
  expect(open()).toEqual(['index'])
})

test('a page with something lying over it may give way as soon as somebody comes back to it', async () => {
  stack.openPage('/pages/cats/cats')
  const page = stack.topPage.value!
  stack.layOver(page, () => {})
  stack.openPage('/pages/goods/goods')
  page.hooks.show.add(() => stack.replacePage('/pages/cart/cart'))
  fake.go(-1)
  await settled()
  expect(open()).toEqual(['index', 'cart'])
  expect(fake.state).toMatchObject({ id: stack.topPage.value!.id })
})

test('what was closed otherwise costs no "back" of its own', async () => {
  stack.openPage('/pages/cats/cats')
  stack.layOver(stack.topPage.value!, () => {})()
  stack.openPage('/pages/goods/goods')
  stack.layOver(stack.topPage.value!, () => {})()
  stack.replacePage('/pages/cart/cart')
  await settled()
  expect(open()).toEqual(['index', 'cats', 'cart'])
  stack.layOver(stack.topPage.value!, () => {})()
  fake.go(-1)
  await settled()
  expect(open()).toEqual(['index', 'cats'])
  stack.layOver(stack.topPage.value!, () => {})()
  stack.relaunchPage('/pages/cart/cart')
  await settled()
  expect(open()).toEqual(['cart'])
  expect(fake.at).toBe(0)
})
