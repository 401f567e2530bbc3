import { beforeEach, expect, test, vi } from 'vitest'

/** A browser history that turns in its own time, as real ones do. */
class FakeHistory {
  entries: { state: unknown; hash: string }[]
  at = 0
  constructor(hash: string) {
    this.entries = [{ state: null, hash }]
  }
  get state() {
    return this.entries[this.at].state
  }
  pushState(state: unknown, _: string, url: string) {
    this.entries.splice(++this.at, Infinity, { state, hash: url.slice(url.indexOf('#')) })
  }
  replaceState(state: unknown, _: string, url: string) {
    this.entries[this.at] = { state, hash: url.slice(url.indexOf('#')) }
  }
  go(by: number) {
    setTimeout(() => {
      if (!this.entries[this.at + by]) return
      this.at += by
      follow()
    })
  }
}

let fake: FakeHistory
/** What the stack under test does when the browser has turned. */
let follow: () => void
let stack: typeof import('./stack')
const open = () => stack.pages.map((page) => page.route.split('/').at(-1))
const settled = () => new Promise((resolve) => setTimeout(resolve, 20))

async function start(hash: string) {
  vi.resetModules()
  fake = new FakeHistory(hash)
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
  const { entries } = fake
  await start('#/')
  fake.entries = entries
  fake.at = 1
  follow()
  expect(stack.topPage.value!.query).toEqual({ id: '3' })
  stack.goBack()
  await settled()
  expect(open()).toEqual(['index'])
})

test('going back from a page that was opened directly leads home', async () => {
  await start('#/pages/goods/goods?id=1')
  stack.goBack()
  expect(open()).toEqual(['index'])
})

test('where the browser has lost its history, back leads home', async () => {
  stack.openPage('/pages/cats/cats')
  fake.entries = [fake.entries[1]]
  fake.at = 0
  stack.goBack()
  await vi.waitFor(() => expect(open()).toEqual(['index', 'index']), 2000)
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
