import { chromium, type Browser, type BrowserContext, type BrowserContextOptions, type Locator, type Page, type Route } from 'playwright-core'
import { afterAll, afterEach, beforeAll, expect, inject } from 'vitest'

export interface Visit {
  page: Page
  context: BrowserContext
  /** What went wrong so far: console errors, exceptions, failed requests. */
  faults: string[]
  /** What the page's toasts have said so far. They stay for two seconds, and a busy machine looks later. */
  toasts: string[]
  /** Waits until a toast has said these words, and gives its whole text. */
  told: (words: string) => Promise<string>
  /** Opens a route as a typed address would. */
  open: (url: string) => Promise<void>
  /** Asks the demo back end for a delay, a certain reply or a fresh mall; see demo/server.ts. */
  demand: (order: Record<string, unknown>) => Promise<void>
  signIn: (mobile?: string) => Promise<void>
}

const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  reducedMotion: 'reduce',
} as const

/**
 * Whoever writes Chinese lets letters grow until a word takes their place. Pages hear other events then than by `fill`, which
 * puts the whole word there at once; so journeys write as people do.
 */
async function writeWords(browser: Browser) {
  const page = await browser.newPage()
  const fields = Object.getPrototypeOf(page.locator('*')) as Pick<Locator, 'fill'>
  await page.close()
  const { fill } = fields
  fields.fill = async function (this: Locator, text, options) {
    const isChinese = /\p{Script=Han}/u.test(text)
    await fill.call(this, isChinese ? '' : text, options)
    if (!isChinese) return
    await this.focus()
    const keyboard = await this.page().context().newCDPSession(this.page())
    for (const letters of ['x', 'xi'])
      await keyboard.send('Input.imeSetComposition', { text: letters, selectionStart: letters.length, selectionEnd: letters.length })
    await keyboard.send('Input.insertText', { text })
    await keyboard.detach()
  }
}

let browser: Browser
let visits: Visit[] = []
let count = 0

beforeAll(async () => {
  // The slow line's key is its own. A browser that has to ask about it would connect twice.
  browser = await chromium.launch({ executablePath: inject('chromium'), args: ['--ignore-certificate-errors'] })
  await writeWords(browser)
})
/** What was on a phone when its journey failed. */
async function tellLastSight({ page, toasts, faults }: Visit) {
  const words = await topPage(page).last().innerText({ timeout: 2000 }).catch(() => '')
  console.info(page.url(), { toasts, faults }, words.replace(/\s+/g, ' ').slice(0, 800))
}
afterEach(async ({ task }) => {
  if (task.result?.state === 'fail') for (const visitor of visits) await tellLastSight(visitor)
  // Replies that a journey has changed may still be on their way.
  await Promise.all(visits.map(({ page }) => page.isClosed() || page.unrouteAll({ behavior: 'ignoreErrors' })))
  await Promise.all(visits.map(({ context }) => context.close()))
  visits = []
})
afterAll(() => browser?.close())

/**
 * Runs in the page. To measure something in a covered page is a fault; `.page-away` tells why. Vue's transitions do so, too,
 * unless they have a `duration`.
 */
function noteMeasures() {
  const check = (element: Element, name: string) => {
    if (element.parentElement?.closest('.page-away')) console.error(`${name} in a covered page`, new Error().stack)
  }
  const { getBoundingClientRect } = Element.prototype
  Element.prototype.getBoundingClientRect = function () {
    check(this, 'getBoundingClientRect')
    return getBoundingClientRect.call(this)
  }
  const { getComputedStyle } = window
  window.getComputedStyle = (element, part) => {
    check(element, 'getComputedStyle')
    return getComputedStyle(element, part)
  }
}

/** Runs in the page. The mall takes a second tap within a moment for the same one, also where another page lies there by then. */
function noteTaps() {
  addEventListener('click', () => ((window as any).tapped = new Promise((done) => setTimeout(done, 300))), { capture: true })
}

/** Runs in the page. */
function noteToasts() {
  const seen = new WeakMap<Element, string>()
  new MutationObserver(() => {
    for (const toast of document.querySelectorAll('.dialog-toast:not(.dialog-late)')) {
      const text = toast.textContent!.trim()
      if (seen.get(toast) !== text) (window as any).noteToast(text)
      seen.set(toast, text)
    }
  }).observe(document, { childList: true, subtree: true, characterData: true })
}

/** A visitor with a phone, a browser without a past and a mall of its own. */
export async function visit(options: BrowserContextOptions = {}): Promise<Visit> {
  const address = inject('address')
  const context = await browser.newContext({ ...phone, ...options })
  const demand = async (order: Record<string, unknown>) => {
    await context.request.post(`${address}demo-control`, { data: order })
  }
  await demand({ copy: `${process.pid}x${++count}`, fresh: true })
  const page = await context.newPage()
  const faults: string[] = []
  page.on('console', (message) => message.type() === 'error' && faults.push(`console: ${message.text()}`))
  page.on('pageerror', (error) => faults.push(`exception: ${error.stack ?? error.message}`))
  page.on('requestfailed', (request) => {
    // A page that is left takes its unfinished requests with it.
    if (request.failure()?.errorText !== 'net::ERR_ABORTED') faults.push(`failed: ${request.url()}`)
  })
  page.on('response', (response) => response.status() >= 400 && faults.push(`${response.status()}: ${response.url()}`))
  const toasts: string[] = []
  await page.exposeFunction('noteToast', (text: string) => toasts.push(text))
  await page.addInitScript(noteTaps)
  await page.addInitScript(noteToasts)
  await page.addInitScript(noteMeasures)
  const visitor: Visit = {
    page,
    context,
    faults,
    toasts,
    async told(words) {
      await expect.poll(() => toasts).toContainEqual(expect.stringContaining(words))
      // Nobody taps again before having read it.
      await page.waitForTimeout(300)
      return toasts.filter((text) => text.includes(words)).at(-1)!
    },
    demand,
    async open(url) {
      // Nobody types an address within a moment of a tap.
      await page.evaluate(() => (window as any).tapped).catch(() => {})
      await page.goto(`${address}?#${url}`)
    },
    async signIn(mobile = '13800000001') {
      const reply = await context.request.post(`${address}api?_mall_id=1&r=registered/login`, {
        form: { type: 'username', mobile, password: 'demo1234' },
      })
      const { access_token } = (await reply.json()).data
      await context.addInitScript((token) => {
        localStorage.setItem('_USER_ACCESS_TOKEN_1_mobile', JSON.stringify(token))
      }, access_token)
    },
  }
  visits.push(visitor)
  return visitor
}

/** Somebody else on another phone, in the same mall. */
export async function alongside(first: Visit, mobile: string): Promise<Visit> {
  const other = await visit()
  await other.context.addCookies(await first.context.cookies())
  await other.signIn(mobile)
  return other
}

/** Goes back from what was typed. A busy browser learns a moment later that "back" has something to ask first. */
export async function leaveTyped(page: Page) {
  await page.waitForTimeout(300)
  await page.goBack()
}

/** Signs in as a person does, once the sign-in page is open. */
export async function typeSignIn(page: Page, mobile = '13800000001') {
  const form = topPage(page)
  await form.getByRole('button', { name: '密码登入' }).click()
  await form.getByPlaceholder('请输入手机号').fill(mobile)
  await form.getByPlaceholder('请输入密码').fill('demo1234')
  await form.getByRole('button', { name: '登入', exact: true }).click()
  await page.waitForURL(/\/pages\/user-center\/user-center/)
}

/** Signs a merchant in, whoever shops on the same phone. */
export async function signInMerchant({ context }: Visit, username = '13800000003') {
  const reply = await context.request.post(`${inject('address')}api?_mall_id=1&r=mch/login`, { form: { username, password: 'demo1234' } })
  const { data } = await reply.json()
  await context.addInitScript((record) => localStorage.setItem('MCH2019_1_mobile', JSON.stringify(record)), data)
}

/** Puts the browser aside for another app, and the phone drops the page: whoever comes back finds it loaded anew. */
export async function drop(page: Page) {
  await page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: true })
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await page.reload()
}

/** The page on top of the stack. */
export const topPage = (page: Page) => page.locator('.page:visible')

/** Reads the address in a code on the screen, as another phone does. */
export const addressIn = async (code: Locator) => new URL(new URL((await code.getAttribute('src'))!, 'http://x').searchParams.get('text')!).hash.slice(1)

/** The button that loads the mall afresh. It is offered where a file of code can't be had, also by trying again. */
export const freshPage = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: '刷新页面' })

/** Draws a finger over the screen, from a point so many pixels aside or down, once what has just opened there takes touches. */
export async function swipe(page: Page, from: { x: number; y: number }, { x = 0, y = 0 }) {
  await page.waitForFunction(({ x, y }) => !document.elementFromPoint(x, y)?.matches('.page-glass'), from)
  const finger = await page.context().newCDPSession(page)
  for (let step = 0; step <= 5; step++) {
    const touchPoints = [{ x: from.x + (x * step) / 5, y: from.y + (y * step) / 5 }]
    await finger.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints })
  }
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.waitForTimeout(400)
}

/**
 * Holds the next calls of a route back until the test has looked, however long that takes. What this gives lets them go
 * and waits until the page has their answers.
 */
export async function holdBack({ page }: Pick<Visit, 'page'>, route: string, times = 1) {
  const held: Route[] = []
  await page.route(
    (url) => url.searchParams.get('r') === route,
    (call) => (held.length < times ? void held.push(call) : call.fallback()),
  )
  return async () => {
    await expect.poll(() => held.length).toBe(times)
    for (const call of held) {
      await call.continue()
      await (await call.request().response())?.finished()
    }
    await page.waitForTimeout(100)
  }
}

/**
 * Decides what becomes of the next calls to an address. The route stays after them, unlike one with `times`: a call that the
 * page sends just while the browser's last route ends is now and then never answered.
 */
export const nextCalls = (page: Page, address: string | RegExp, act: (call: Route) => unknown, times = 1) =>
  page.route(address, (call) => (times-- > 0 ? act(call) : call.fallback()))

/** The back end does what it is asked to, and its answer gets lost. */
export const loseAnswer = (page: Page, address: string | RegExp, seen: (reply: any) => void = () => {}) =>
  nextCalls(page, address, async (call) => {
    seen(await (await call.fetch()).json())
    await call.abort()
  })

/** Calls the back end as the page's front-end does, once that has begun. */
export async function ask({ page }: Pick<Visit, 'page'>, group: string, name: string, data: object = {}, method = 'post') {
  await topPage(page).first().waitFor()
  return page.evaluate(
    async ([group, name, data, method]) => {
      const app = (document.querySelector('#app') as any)._vnode.appContext.config.globalProperties
      return (await app.$request({ url: `${(window as any).siteInfo.apiroot}&r=${group}/${name}`, method, data })).data
    },
    [group, name, data, method] as const,
  )
}

/** Reads the picture code as a person would, asks for an SMS and types the code that arrives, or what phones copy of the message. */
export async function proveByCode({ page, toasts, told }: Visit, copied = (code: string) => code) {
  const form = topPage(page)
  const picture = await form.getByAltText('图形验证码').getAttribute('src')
  const drawn = await page.request.get(picture!)
  const digits = [...(await drawn.text()).matchAll(/>(\d)</g)].map(([, digit]) => digit).join('')
  await form.getByPlaceholder('请输入图形验证码').fill(digits)
  // Forgets earlier toasts, because only the latest code is valid.
  toasts.length = 0
  await form.getByRole('button', { name: '获取验证码' }).click()
  const code = /\d{6}/.exec(await told('验证码已发送'))![0]
  await form.getByPlaceholder('请输入短消息验证码').fill(copied(code))
}

/** Pays from the balance, once the pay sheet is open. */
export async function payFromBalance({ page }: Visit) {
  await page.getByRole('button', { name: '提交订单' }).click()
  for (const digit of '123456') await topPage(page).getByRole('button', { name: digit, exact: true }).click()
}

/** Makes a payment of 19.90 and lets the front-end pay it, as a checkout does. The page's title tells what came of it. */
export async function startPaying({ page }: Pick<Visit, 'page'>) {
  const { pay_id } = await ask({ page }, 'demo', 'payment', { amount: '19.90' }, 'get')
  await page.evaluate((id) => {
    const app = (document.querySelector('#app') as any)._vnode.appContext.config.globalProperties
    const told = (outcome: string) => () => (document.title = outcome)
    document.title = 'waiting'
    app.$payment.pay(id).then(told('paid'), told('not paid'))
  }, pay_id)
  await page.getByText('提交订单').waitFor()
}
