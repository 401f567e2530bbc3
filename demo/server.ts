import type { IncomingMessage, ServerResponse } from 'node:http'
import { gzipSync } from 'node:zlib'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { chance } from './chance'
import { examplesFor, Refusal, refuse, reply, SHARED, type Mall, type Session } from './frame'
import { servePicture } from './media'

// Each file here that answers routes registers them when it is loaded.
import.meta.glob(['./*.ts', './*/*.ts', '!./{server,plugin,compress,phone-of}.ts', '!./gallery/**', '!./**/*.test.ts'], { eager: true })

/** Anybody can name new copies of the mall, and force replies: only so many are kept. */
const MOST_COPIES = 300
const MOST_FORCED = 20

/** The copies, the one that was used last at the end. */
const malls = new Map<string, Mall>()

/** Replies that somebody has asked for: a delay, a certain envelope or a broken answer. */
interface Forced {
  copy: string
  route: string
  delay?: number
  status?: number
  reply?: unknown
  times: number
}
let forced: Forced[] = []

function mallOf(copy: string): Mall {
  const mall = malls.get(copy) ?? { id: copy }
  malls.delete(copy)
  malls.set(copy, mall)
  if (malls.size > MOST_COPIES) malls.delete([...malls.keys()].find((name) => name !== SHARED)!)
  return mall
}

const MB = 1024 * 1024

const tooLarge = (most: number) => refuse(`提交的内容不能超过${Math.floor(most)}MB`)

/** Keeps a body of so many megabytes. A larger one is read to its end all the same: a line that is cut looks like a bad network. */
async function readBody(request: IncomingMessage, most: number): Promise<Buffer> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length
    if (size <= most * MB) chunks.push(chunk)
  }
  return size <= most * MB ? Buffer.concat(chunks) : tooLarge(most)
}

function send(response: ServerResponse, body: unknown, status = 200) {
  response.statusCode = status
  response.setHeader('content-type', 'application/json; charset=utf-8')
  response.setHeader('cache-control', 'no-store')
  const text = typeof body === 'string' ? body : JSON.stringify(body)
  if (text.length < 2000 || !response.req.headers['accept-encoding']?.includes('gzip')) return response.end(text)
  response.setHeader('content-encoding', 'gzip')
  response.end(gzipSync(text))
}

/** No form has so many fields. Some millions keep the whole mall busy for minutes. */
const TOO_MANY = 1000

async function readForm(request: IncomingMessage, isUpload = false) {
  const files: Session['files'] = new Map()
  const fields: Record<string, string> = {}
  const type = request.headers['content-type'] ?? ''
  // A file of 50 MB comes in a form, which takes some more.
  const body = await readBody(request, isUpload ? 50.5 : 5)
  const isInParts = type.startsWith('multipart/form-data')
  if (body.toString('latin1').split(isInParts ? 'form-data' : '&', TOO_MANY).length === TOO_MANY) refuse('提交的内容无法读取')
  if (isInParts) {
    const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData().catch(() => refuse('提交的内容无法读取'))
    for (const [key, value] of form) {
      if (typeof value === 'string') fields[key] = value
      else if (isUpload) files.set(key, { name: value.name, type: value.type, bytes: new Uint8Array(await value.arrayBuffer()) })
    }
  } else {
    // Blanks arrive as "+". The parser turns them back too, but needs gigabytes for some millions of them.
    const text = body.map((byte) => (byte === 43 ? 32 : byte)).toString()
    Object.assign(fields, Object.fromEntries(new URLSearchParams(text)))
  }
  // The longest text is a goods form with all its variants. Texts are kept, and some hundred long ones would fill the memory.
  if (!isUpload && Object.values(fields).some(({ length }) => length > MB)) tooLarge(1)
  return { fields, files }
}

const header = (request: IncomingMessage, name: string) => String(request.headers[name] ?? '')
const copyOf = (request: IncomingMessage) => /(?:^|;\s*)demo-mall=(\w+)/.exec(request.headers.cookie ?? '')?.[1] ?? SHARED

/** Answers calls to the mall's single entry, the demo's pictures and its control. */
export async function handle(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  try {
    return await answer(request, response)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    send(response, { code: error.code, msg: error.message, data: null })
    return true
  }
}

async function answer(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  // Behind a host that speaks https, pictures must too.
  const host = `${request.headers['x-forwarded-proto'] ?? 'http'}://${request.headers.host}`
  const url = new URL(request.url!, host)
  if (url.pathname === '/api') {
    await answerCall(request, response, url, host)
    return true
  }
  if (url.pathname === '/demo-control') {
    if (request.method === 'GET') send(response, { examples: examplesFor(sessionOf(request, host, new Map())) })
    else control(response, copyOf(request), JSON.parse((await readBody(request, 1)).toString() || '{}'))
    return true
  }
  const { fields, files } = await readForm(request)
  return servePicture(url, response, sessionOf(request, host, files), request.method === 'POST' ? fields : undefined)
}

const sessionOf = (request: IncomingMessage, host: string, files: Session['files']): Session => ({
  mall: mallOf(copyOf(request)),
  token: header(request, 'x-access-token'),
  inviter: Number(header(request, 'x-user-id')) || 0,
  isPost: request.method === 'POST',
  merchantToken: header(request, 'mch-access-token'),
  isInWechat: header(request, 'x-app-platform') === 'wechat',
  host,
  files,
})

/** By up to so many milliseconds calls are answered late, by chance: journeys that wait for less than they need then fail. */
const LATE = Number(process.env.LATE ?? 0)
const pause = (duration: number) => new Promise<void>((resolve) => setTimeout(resolve, duration))
/** Before and after an answer is made, for half of that each. */
const dawdle = async () => void (LATE && (await pause((chance() * LATE) / 2)))

async function answerCall(request: IncomingMessage, response: ServerResponse, url: URL, host: string) {
  const copy = copyOf(request)
  const route = url.searchParams.get('r') ?? ''
  const { fields, files } = await readForm(request, route === routeText($api.upload.file))
  await dawdle()
  const demand = forced.find((item) => item.copy === copy && item.route === route && item.times > 0)
  if (demand) {
    demand.times--
    if (demand.delay) await pause(demand.delay)
    if (demand.reply !== undefined || demand.status) return send(response, demand.reply ?? '', demand.status)
  }
  const answer = await reply(route, { ...Object.fromEntries(url.searchParams), ...fields }, sessionOf(request, host, files))
  await dawdle()
  send(response, answer)
}

/**
 * For tests and for trying things out. POST JSON:
 * {"fresh": true} starts this visitor's mall anew; {"copy": "name"} moves the browser to a mall of its own;
 * {"route": "goods/detail", "delay": 800, "reply": {…}, "status": 500, "times": 1} forces the next answers.
 */
function control(response: ServerResponse, copy: string, order: any) {
  if (order.copy) {
    copy = String(order.copy).replace(/\W/g, '')
    response.setHeader('set-cookie', `demo-mall=${copy}; Path=/`)
  }
  if (order.fresh) {
    malls.delete(copy)
    forced = forced.filter((item) => item.copy !== copy)
  }
  // Those that were given have no place among them any more.
  if (order.route) forced = [...forced.filter(({ times }) => times > 0), { times: 1, ...order, copy }].slice(-MOST_FORCED)
  send(response, { copy })
}
