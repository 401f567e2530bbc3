import { execFileSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { request } from 'node:http'
import { createSecureServer } from 'node:http2'
import { createServer, type AddressInfo, type Socket } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { Duplex, Readable } from 'node:stream'
import { setTimeout } from 'node:timers/promises'

/** A way along the line, in bytes a millisecond, and how late they arrive. All connections share its width. */
interface Way {
  width: number
  late: number
  freeAt: number
}

/** A key that is only good for this run. */
function ownKey() {
  const folder = mkdtempSync(join(tmpdir(), 'line-'))
  const [key, cert] = ['key.pem', 'cert.pem'].map((name) => join(folder, name)) as [string, string]
  const what = 'req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -days 2 -subj /CN=127.0.0.1'
  execFileSync('openssl', [...what.split(' '), '-keyout', key, '-out', cert], { stdio: 'ignore' })
  const made = { key: readFileSync(key), cert: readFileSync(cert) }
  rmSync(folder, { recursive: true })
  return made
}

/** HTTP/2 has its own way to say these, and allows no others. */
const olderHeaders = ['connection', 'keep-alive', 'transfer-encoding']

/** Hosts send a piece of each file in turn, so that a large one holds up no others. */
async function* inPieces(reply: Readable) {
  for await (const bytes of reply) for (let at = 0; at < bytes.length; at += 8192) yield bytes.subarray(at, at + 8192)
}

/** Answers over HTTP/2 as the host of a mall does, with what the server at the address says. */
function secureHost(address: string) {
  const { hostname, port } = new URL(address)
  return createSecureServer({ ...ownKey(), allowHTTP1: true }, (asked, answer) => {
    const sent = Object.entries(asked.headers).filter(([name]) => !name.startsWith(':'))
    const headers = { ...Object.fromEntries(sent), host: asked.headers[':authority'] ?? asked.headers.host, 'x-forwarded-proto': 'https' }
    const passed = request({ hostname, port, path: asked.url, method: asked.method, headers }, (reply) => {
      for (const name of olderHeaders) delete reply.headers[name]
      answer.writeHead(reply.statusCode!, reply.headers)
      Readable.from(inPieces(reply), { objectMode: false }).pipe(answer)
    })
    passed.on('error', () => answer.stream?.close())
    asked.pipe(passed)
  })
}

/** Passes bytes on in their order, each as late as the way makes it. The first ones also wait until the connection itself was answered. */
function along(way: Way, pass: (part: Buffer) => void, answered = 0) {
  let last = Promise.resolve()
  return (bytes: Buffer = Buffer.alloc(0)) => {
    for (let at = 0; at < bytes.length; at += 1400) {
      const part = bytes.subarray(at, at + 1400)
      way.freeAt = Math.max(way.freeAt, performance.now()) + part.length / way.width
      const due = way.freeAt + way.late + answered
      answered = 0
      last = last.then(async () => {
        const left = due - performance.now()
        if (left > 1) await setTimeout(left)
        pass(part)
      })
    }
    return last
  }
}

/** So many bytes wait in the line at most. The host keeps the rest, so that what is asked for later but needed sooner can pass it. */
const QUEUE = 64 * 1024

/** The host's end of a phone's connection. */
function hostEnd(phone: Socket, there: Way, back: Way) {
  const toHost = along(there, (part) => end.push(part), 2 * there.late)
  const toPhone = along(back, (part) => phone.writable && phone.write(part))
  const end: Duplex = new Duplex({
    read() {},
    async write(bytes: Buffer, _, done) {
      void toPhone(bytes)
      await setTimeout(Math.max(0, back.freeAt - performance.now() - QUEUE / back.width))
      done()
    },
    final: (done) => void toPhone().then(() => phone.end(done)),
    destroy(error, done) {
      phone.destroy()
      done(error)
    },
  })
  phone.on('data', toHost)
  phone.on('end', () => void toHost().then(() => end.push(null)))
  phone.on('error', () => end.destroy())
  return end
}

/**
 * A phone's line to the server at the address, with all that a visitor waits for: connecting, agreeing on a key, and as
 * many bytes as fit through. `latency` is the way there and back. Gives the address at its near end.
 */
export async function slowLine(address: string, { latency, down, up }: { latency: number; down: number; up: number }) {
  const host = secureHost(address)
  const there = { width: up / 1000, late: latency / 2, freeAt: 0 }
  const back = { width: down / 1000, late: latency / 2, freeAt: 0 }
  const line = createServer((phone) => host.emit('connection', hostEnd(phone.setNoDelay(), there, back)))
  await new Promise<void>((resolve) => line.listen(0, '127.0.0.1', resolve))
  return { address: `https://127.0.0.1:${(line.address() as AddressInfo).port}/`, close: () => line.close() }
}
