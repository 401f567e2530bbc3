import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { connect, createServer, type AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { inject, onTestFinished, vi } from 'vitest'

/** Under this name the protocol hands over elements. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf'
const patiently = { timeout: 60_000, interval: 100 }

/** Starts a program that ends with the test. */
function start(program: string, args: string[], env = process.env, stderr: 'inherit' | 'ignore' = 'inherit') {
  const started = spawn(program, args, { env, stdio: ['ignore', 'ignore', stderr, 'pipe'] })
  onTestFinished(() => void started.kill())
  return started
}

const freePort = () =>
  new Promise<number>((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as AddressInfo
      server.close(() => resolve(port))
    })
  })

/**
 * Finds the element that has a name as its label, placeholder or text, and tells where it lies. A dialog may be called like
 * a button in it, and stand there before the button. A button that can't be tapped yet is not there.
 */
const FIND = `
  const nameOf = (one) => one.getAttribute('aria-label') || one.getAttribute('placeholder') || one.innerText || ''
  const isSeen = (one) => one.checkVisibility({ opacityProperty: true, visibilityProperty: true })
  const found = [...document.querySelectorAll('#app :not([role=dialog])')].filter((one) => isSeen(one) && nameOf(one).trim() === arguments[0]).at(-1)
  return found && !found.matches(':disabled') && [found, JSON.stringify(found.getBoundingClientRect())]`

/** What a browser's own driver does. */
interface Driver {
  open: (url: string) => Promise<unknown>
  run: (script: string, args: string[]) => Promise<any>
  click: (element: string) => Promise<unknown>
  type: (element: string, text: string) => Promise<unknown>
}

function visitWith({ open, run, click, type }: Driver) {
  /** Does something with the element of this name, once it stands still. */
  function act(name: string, deed?: (element: string) => Promise<unknown>) {
    let before: string
    return vi.waitFor(async () => {
      const [found, place] = (await run(FIND, [name])) || []
      const isStill = place && place === before
      before = place
      if (!isStill) throw new Error(`“${name}” does not show`)
      await deed?.(found[ELEMENT])
    }, patiently)
  }
  return {
    open: (route: string) => open(`${inject('address')}?#${route}`),
    see: (name: string) => act(name),
    tap: (name: string) => act(name, click),
    fill: (name: string, text: string) => act(name, (element) => type(element, text)),
  }
}

/** A visitor with the engine of iPhones: Debian's, which has a plain W3C driver and none for the other journeys. */
export async function visitWithWebKit() {
  const screen = start('Xvfb', ['-displayfd', '3', '-screen', '0', '800x1000x24', '-nolisten', 'tcp'])
  const display = await new Promise((resolve) => screen.stdio[3]!.once('data', (number) => resolve(String(number).trim())))
  const port = await freePort()
  start('WebKitWebDriver', [`--port=${port}`], { ...process.env, DISPLAY: `:${display}` })

  async function ask(path: string, body: object = {}) {
    const reply = await fetch(`http://127.0.0.1:${port}/session${path}`, { method: 'POST', body: JSON.stringify(body) })
    const { value } = await reply.json()
    if (!reply.ok) throw new Error(`${path}: ${value.message}`)
    return value
  }
  // This port alone draws fixed bars half their height aside, unless it is told not to.
  const browserOptions = { args: ['--automation', '--features=-AsyncOverflowScrolling'] }
  const capabilities = { alwaysMatch: { 'webkitgtk:browserOptions': browserOptions } }
  const { sessionId } = await vi.waitFor(() => ask('', { capabilities }), patiently)
  const tell = (command: string, body?: object) => ask(`/${sessionId}/${command}`, body)
  await tell('window/rect', { width: 390, height: 844 })
  return visitWith({
    open: (url) => tell('url', { url }),
    run: (script, args) => tell('execute/sync', { script, args }),
    click: (element) => tell(`element/${element}/click`),
    type: (element, text) => tell(`element/${element}/value`, { text }),
  })
}

/** A visitor with Firefox, whose window is no narrower than 500 pixels. The other journeys' driver asks for more than Debian's version knows. */
export async function visitWithFirefox() {
  const profile = mkdtempSync(join(tmpdir(), 'mall-firefox-'))
  onTestFinished(() => rmSync(profile, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 }))
  const port = await freePort()
  writeFileSync(join(profile, 'user.js'), `user_pref('marionette.port', ${port});`)
  start('firefox-esr', ['--headless', '--marionette', '--no-remote', '--profile', profile], process.env, 'ignore')
  const line = await vi.waitFor(() => new Promise<ReturnType<typeof connect>>((resolve, reject) => {
    const line = connect(port, '127.0.0.1', () => resolve(line)).once('error', reject)
  }), patiently)

  const waiting = new Map<number, (answer: [error: { message: string } | null, value: any]) => void>()
  let count = 0
  let unread = Buffer.alloc(0)
  // Each message stands behind its length: 25:[1,3,null,{"value":null}]
  line.on('data', (data) => {
    unread = Buffer.concat([unread, data as Buffer])
    for (;;) {
      const from = unread.indexOf(':') + 1
      const to = from + Number(unread.subarray(0, from - 1))
      if (!from || unread.length < to) return
      const message = JSON.parse(String(unread.subarray(from, to)))
      waiting.get(message[1])?.(message.slice(2))
      unread = unread.subarray(to)
    }
  })
  async function tell(command: string, body: object = {}) {
    const message = Buffer.from(JSON.stringify([0, ++count, `WebDriver:${command}`, body]))
    line.write(`${message.length}:${message}`)
    const [error, reply] = await new Promise<[{ message: string } | null, any]>((resolve) => waiting.set(count, resolve))
    if (error) throw new Error(`${command}: ${error.message}`)
    return reply.value
  }
  await tell('NewSession')
  return visitWith({
    open: (url) => tell('Navigate', { url }),
    run: (script, args) => tell('ExecuteScript', { script, args }),
    click: (id) => tell('ElementClick', { id }),
    type: (id, text) => tell('ElementSendKeys', { id, text }),
  })
}
