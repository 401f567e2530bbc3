import { execFileSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { request } from 'node:http'
import { createSecureServer } from 'node:http2'
import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'

/** A way along the line, in bytes a millisecond. All connections share its width. */
interface Way {
  width: number
  freeAt: number
}

const listen = async (server: Server) => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return (server.address() as AddressInfo).port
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

/** Answers over HTTP/2 as the host of a mall does, with what the server at the address says. */
function secureHost(address: string) {
  const { hostname, port } = new URL(address)
  return createSecureServer({ ...ownKey(), allowHTTP1: true }, (asked, answer) => {
    const sent = Object.entries(asked.headers).filter(([name]) => !name.startsWith(':'))
    const headers = { ...Object.fromEntries(sent), host: asked.headers[':authority'] ?? asked.headers.host, 'x-forwarded-proto': 'https' }
    const passed = request({ hostname, port, path: asked.url, method: asked.method, headers }, (reply) => {
      for (const name of olderHeaders) delete reply.headers[name]
      answer.writeHead(reply.statusCode!, reply.headers)
      reply.pipe(answer)
    })
    passed.on('error', () => answer.stream?.close())
    asked.pipe(passed)
  })
}

/** Passes bytes on, each as late as the line makes it. The first ones also wait until the connection itself was answered. */
function carry(from: Socket, to: Socket, way: Way, late: number, answered = 0) {
  let last = Promise.resolve()
  from.on('data', (bytes) => {
    for (let at = 0; at < bytes.length; at += 1400) {
      const part = bytes.subarray(at, at + 1400)
      way.freeAt = Math.max(way.freeAt, performance.now()) + part.length / way.width
      const due = way.freeAt + late + answered
      answered = 0
      last = last.then(async () => {
        const left = due - performance.now()
        if (left > 1) await setTimeout(left)
        if (to.writable) to.write(part)
      })
    }
  })
  from.on('end', () => void last.then(() => to.end()))
  from.on('error', () => to.destroy())
}

/**
 * A phone's line to the server at the address, with all that a visitor waits for: connecting, agreeing on a key, and as
 * many bytes as fit through. `latency` is the way there and back. Gives the address at its near end.
 */
export async function slowLine(address: string, { latency, down, up }: { latency: number; down: number; up: number }) {
  const host = secureHost(address)
  const port = await listen(host)
  const there = { width: up / 1000, freeAt: 0 }
  const back = { width: down / 1000, freeAt: 0 }
  const line = createServer((near) => {
    const far = connect(port, '127.0.0.1')
    for (const socket of [near, far]) socket.setNoDelay()
    carry(near, far, there, latency / 2, latency)
    carry(far, near, back, latency / 2)
  })
  return { address: `https://127.0.0.1:${await listen(line)}/`, close: () => [line, host].forEach((server) => server.close()) }
}
