import { siteInfo } from './site'

/** The key of the sign-in token. */
export const TOKEN = '_USER_ACCESS_TOKEN'
/** The key of the merchant's sign-in, a record with its token. */
export const MERCHANT = 'MCH2019'

/** By these names one knows what is never written down, not even for a tab. */
export const SECRET = /password|pass$|captcha/i

interface AsyncCall<T = unknown> {
  key: string
  data?: T
  success?: (result: { data: T }) => void
  fail?: () => void
}

/** Values that no storage would keep; they last until the next reload. */
const unkept = new Map<string, string>()

/** Whether a value that was written outlives the page. */
export const willLast = (key: string) => !unkept.has(fullKey(key))

const fullKey = (key: string) => `${key}_${siteInfo.id}_${siteInfo.platform}`

/** How the names begin under which the tab keeps what found no room beside it; it has room of its own. */
const REFUSED = 'REFUSED_'

function readItem(key: string): string | null {
  const refused = unkept.get(key) ?? inTab((storage) => storage.getItem(REFUSED + key))
  if (refused != null) return refused
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}

function forgetRefused(key: string) {
  unkept.delete(key)
  inTab((storage) => storage.removeItem(REFUSED + key))
}

function write(key: string, value: unknown) {
  const text = JSON.stringify(value) ?? 'null'
  try {
    localStorage.setItem(key, text)
    forgetRefused(key)
  } catch {
    const isKept = inTab((storage) => (storage.setItem(REFUSED + key, text), true))
    if (isKept) unkept.delete(key)
    else unkept.set(key, text)
  }
}

function remove(key: string) {
  forgetRefused(key)
  try {
    localStorage.removeItem(key)
  } catch {
    // The browser forbids its storage, so nothing was kept there.
  }
}

function parse(text: string | null): unknown {
  if (text === null) return ''
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Empties the storage, all but what lies under names that begin so. What found no room in it is cleared or kept alike. */
export function clearStorageBut(starts: string[]) {
  const isCleared = (key: string) => !starts.some((start) => key.startsWith(start))
  for (const key of unkept.keys()) if (isCleared(key)) unkept.delete(key)
  forgetInTab(REFUSED, starts.map((start) => REFUSED + start))
  try {
    Object.keys(localStorage).filter(isCleared).forEach((key) => localStorage.removeItem(key))
  } catch {
    // The browser forbids its storage, so nothing was kept there.
  }
}
const clearStorage = () => clearStorageBut([])

function setStorageSync(key: string, value: unknown) {
  write(key === 'WEB_URL' ? key : fullKey(key), value)
}

/** The stored value, or "" when there is none. */
function getStorageSync<T = any>(key: string): T | '' {
  return parse(readItem(fullKey(key))) as T | ''
}

function removeStorageSync(key: string) {
  remove(fullKey(key))
}

async function getStorage<T = any>({ key, success, fail }: AsyncCall<T>) {
  await null
  const text = readItem(fullKey(key))
  if (text === null) fail?.()
  else success?.({ data: parse(text) as T })
}

async function setStorage<T>({ key, data, success }: AsyncCall<T>) {
  await null
  write(fullKey(key), data)
  success?.({ data: data as T })
}

async function removeStorage({ key, success }: AsyncCall<undefined>) {
  await null
  remove(fullKey(key))
  success?.({ data: undefined })
}

/** The tab's own storage. Where it is full or forbidden, a form is only as safe as without it. */
export function inTab<T>(use: (storage: Storage) => T): T | undefined {
  try {
    return use(sessionStorage)
  } catch {
    return undefined
  }
}

/** A record that the tab keeps under a name. */
export const readInTab = <T>(name: string): T | undefined => inTab((storage) => JSON.parse(storage.getItem(name)!) as T | null) ?? undefined
/** Keeps a record in the tab under a name; undefined removes it. */
export const keepInTab = (name: string, record: unknown) =>
  void inTab((storage) => (record === undefined ? storage.removeItem(name) : storage.setItem(name, JSON.stringify(record))))

/** Removes from the tab's storage all whose names begin so, but for those that begin with one of `kept`. */
export const forgetInTab = (start: string, kept: string[] = []) =>
  inTab((storage) =>
    Object.keys(storage)
      .filter((name) => name.startsWith(start) && !kept.some((one) => name.startsWith(one)))
      .forEach((name) => storage.removeItem(name)),
  )

/** Local storage whose keys belong to one mall and platform, so that several malls can share a host. */
export const $storage = {
  clearStorage,
  setStorageSync,
  getStorageSync,
  getStorage,
  setStorage,
  removeStorageSync,
  removeStorage,
}
