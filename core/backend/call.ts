import { $appVersion, siteInfo } from '@/core/base/site'

// How a call travels. The host page uses it too, before the rest of the front-end has arrived, so it needs nothing else.

const TIMEOUT = 60_000

export interface RawReply {
  status: number
  text: string
}

/** In whose name a call is made. */
export interface Sender {
  token: string
  /** The inviting user; 0 is none. */
  inviter: number | string
  /** Only on calls for the merchant who is signed in. */
  merchantToken?: string
  formIds?: string[]
}

/** Records and lists travel as JSON text; absent values do not travel. */
export function formEncode(data: object = {}): string {
  const form = new URLSearchParams()
  for (const [key, value] of Object.entries(data)) {
    if (value === undefined || value === null) continue
    form.append(key, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  return form.toString()
}

export function headersOf(sender: Sender, header: Record<string, string> = {}): Record<string, string> {
  const headers: Record<string, string> = {
    'X-Form-Id-List': JSON.stringify(sender.formIds ?? []),
    'X-Requested-With': header['X-Requested-With'] || 'XMLHttpRequest',
    'X-App-Version': $appVersion,
    'content-type': header['content-type'] || 'application/x-www-form-urlencoded',
  }
  if (sender.token) headers['X-Access-Token'] = sender.token
  if (sender.inviter !== 0) headers['X-User-Id'] = String(sender.inviter)
  if (sender.merchantToken) headers['Mch-Access-Token'] = sender.merchantToken
  headers['X-App-Platform'] = header['X-App-Platform'] || siteInfo.platform
  return headers
}

async function fetchReply(address: string, method: string, headers: Record<string, string>, body?: string): Promise<RawReply> {
  const line = new AbortController()
  const patience = setTimeout(() => line.abort(), TIMEOUT)
  try {
    // The browser looks for a kept answer by its address alone, and would show it to whoever signs in next. Another host has to
    // forbid that itself: with 'no-store', browsers forget that they may call it, and ask before each call.
    const { origin, href } = globalThis.location ?? {}
    const cache = new URL(address, href).origin === origin ? 'no-store' : 'default'
    const response = await fetch(address, { method: method.toUpperCase(), headers, body, signal: line.signal, cache })
    return { status: response.status, text: await response.text() }
  } finally {
    clearTimeout(patience)
  }
}

/** Calls that were sent before anybody asked for them, by address. */
const early = new Map<string, { headers: string; at: number; reply: Promise<RawReply> }>()
/** An answer that was fetched ahead serves for so long; after that it may be out of date. */
const FRESH = 15_000

const addressOf = (url: string, data: object | undefined) => [url, formEncode(data)].filter(Boolean).join('&')

/** The answer of an early call, only for the caller in whose name it was sent. */
function earlyReply(address: string, headers: Record<string, string>): Promise<RawReply> | undefined {
  const call = early.get(address)
  return call?.headers === JSON.stringify(headers) && Date.now() - call.at < FRESH ? call.reply : undefined
}

/** Sends a call whose answer will be asked for in a moment. The second of two taps sends none. */
export function sendEarly(url: string, data: object | undefined, sender: Sender): Promise<RawReply> {
  const address = addressOf(url, data)
  const headers = headersOf(sender)
  const sent = earlyReply(address, headers)
  if (sent) return sent
  const reply = fetchReply(address, 'get', headers)
  // After a failure the page sends the call anew.
  reply.catch(() => early.delete(address))
  early.set(address, { headers: JSON.stringify(headers), at: Date.now(), reply })
  return reply
}

export async function sendCall(url: string, method: string, data: object | undefined, headers: Record<string, string>): Promise<RawReply> {
  if (method !== 'get') return fetchReply(url, method, headers, formEncode(data))
  const address = addressOf(url, data)
  const reply = earlyReply(address, headers)
  // It serves once: whoever asks again wants to know what has changed.
  early.delete(address)
  const ask = () => fetchReply(address, method, headers)
  // A cut line is tried again. After a minute in vain the visitor is told, and waits for no second one.
  return reply?.catch((reason) => (reason.name === 'AbortError' ? Promise.reject(reason) : ask())) ?? ask()
}
