import { spawn } from 'node:child_process'
import { createServer, type AddressInfo } from 'node:net'
import { inject, onTestFinished, vi } from 'vitest'

/** Under this name the protocol hands over elements. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf'
const patiently = { timeout: 60_000, interval: 100 }

/** Starts a program that ends with the test. */
function start(program: string, args: string[], env = process.env) {
  const started = spawn(program, args, { env, stdio: ['ignore', 'ignore', 'inherit', 'pipe'] })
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

  /** Does something with the element of this name, once it stands still. */
  function act(name: string, command?: string, body?: object) {
    let before: string
    return vi.waitFor(async () => {
      const [found, place] = (await tell('execute/sync', { script: FIND, args: [name] })) ?? []
      const isStill = place && place === before
      before = place
      if (!isStill) throw new Error(`“${name}” does not show`)
      if (command) await tell(`element/${found[ELEMENT]}/${command}`, body)
    }, patiently)
  }
  return {
    open: (route: string) => tell('url', { url: `${inject('address')}?#${route}` }),
    see: (name: string) => act(name),
    tap: (name: string) => act(name, 'click'),
    fill: (name: string, text: string) => act(name, 'value', { text }),
  }
}
