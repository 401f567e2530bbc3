import { quoteLongNumbers } from '@/core/base/id'

export type Query = Record<string, string>
export type QueryValue = string | number | boolean | null | undefined

export const HOME = '/pages/index/index'

/** Decodes an escaped value once. Older links carry raw values: a lone "%" stays, beside what the browser escaped itself. */
export const unescapeValue = (text: string) =>
  text.replace(/(?:%[\da-f]{2})+/gi, (escaped) => {
    try {
      return decodeURIComponent(escaped)
    } catch {
      return escaped
    }
  })

function pairs(query: string): [string, string][] {
  return query
    .split('&')
    .filter(Boolean)
    .map((pair) => {
      const at = pair.indexOf('=')
      return at < 0 ? [unescapeValue(pair), ''] : [unescapeValue(pair.slice(0, at)), unescapeValue(pair.slice(at + 1))]
    })
}

/** Takes "/pages/goods/goods?id=5" apart. The root is the home page's second name. Never throws. */
export function readAddress(url: string): { route: string; query: Query } {
  const text = url.replace(/^#/, '')
  const at = text.indexOf('?')
  const path = at < 0 ? text : text.slice(0, at)
  const route = path.startsWith('/') ? path : `/${path}`
  return {
    route: route === '/' ? HOME : route,
    query: Object.fromEntries(at < 0 ? [] : pairs(text.slice(at + 1))),
  }
}

/** Only these lead out of the mall; "javascript:" and the like lead nowhere. */
export const isOutside = (address: unknown) => /^https?:\/\//i.test(String(address))

/** Builds an address; each value is escaped once, absent ones are left out. A query in `route` is kept. */
export function buildAddress(route: string, query: Record<string, QueryValue> = {}): string {
  const text = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&')
  if (!text) return route
  return route + (route.includes('?') ? '&' : '?') + text
}

/** The address with decoded values, as the mall's configuration writes its tab entries. */
export function plainAddress(route: string, query: Query): string {
  const text = Object.entries(query)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')
  return text ? `${route}?${text}` : route
}

/** JSON that travelled in a query, in its escaped or its older raw form; undefined when it is none. */
export function readJson<T>(text: string | undefined): T | undefined {
  if (!text) return undefined
  for (const form of [text, unescapeValue(text)]) {
    try {
      return JSON.parse(quoteLongNumbers(form)) as T
    } catch {
      // The next form may be readable.
    }
  }
  return undefined
}

/** UTF-8 text in standard Base64. */
export function toBase64(text: string): string {
  return btoa(String.fromCharCode(...new TextEncoder().encode(text)))
}

/** Reads Base64 that may have lost its "+" on the way; older links hold one byte a character. */
export function fromBase64(text: string): string | undefined {
  let bytes: string
  try {
    bytes = atob(unescapeValue(text).replace(/ /g, '+'))
  } catch {
    return undefined
  }
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(bytes, (char) => char.charCodeAt(0)))
  } catch {
    return bytes
  }
}

/** The address of the page that a shared link names in `params`; undefined when it names none that can be written. */
export function sharedAddress(params: string | undefined): string | undefined {
  const shared = readJson<Record<string, QueryValue> | null>(fromBase64(params ?? ''))
  if (typeof shared?.path !== 'string' || !shared.path) return undefined
  try {
    return buildAddress(shared.path, shared)
  } catch {
    // Half a character has no place in an address.
    return undefined
  }
}
