import { copyText } from '@/core/base/copy-text'
import { $tips } from '@/core/base/dialogs'
import { deepClone } from '@/core/base/since-2021'
import { buildAddress, plainAddress, readAddress, type QueryValue } from '@/core/screens/address'
import { batchSave } from './album'
import { systemInfo } from './system'
import { createWxOpenLaunchWeapp } from './wechat'

/** Puts a text on the clipboard; `success` runs only when it is there. */
async function uniCopy({ data, success }: { data: string; success?: () => void }) {
  if (await copyText(data)) success?.()
  else $tips.showToast('复制失败，请长按文字复制')
}

const getUrlParamApp = (url: string, name: string): string | undefined => readAddress(url).query[name]

/** Hex colours and "rgb(…)" at an opacity; others stay as they are. */
export function colorRgba(colour: string, opacity = 1): string {
  const [, hex] = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(colour.trim()) ?? []
  const parts = hex
    ? (hex.length === 3 ? [...hex].map((digit) => digit + digit) : hex.match(/../g)!).map((part) => parseInt(part, 16))
    : /^rgba?\(\s*(\d+)[\s,]+(\d+)[\s,]+(\d+)/.exec(colour.trim())?.slice(1)
  return parts ? `rgba(${parts.join(', ')}, ${opacity})` : colour
}

let lastRun = 0
let pending: ReturnType<typeof setTimeout> | undefined
let lastId = 0

/** Helpers that screens know under these names. */
export const $utils = {
  batchSave,
  uniCopy,
  /** A parameter of the address's own query, before the "#". */
  getUrlParam: (name: string) => new URLSearchParams(location.search).get(name),
  getUrlParamApp,
  objectToUrlParams: (record: Record<string, QueryValue>) => buildAddress('', record).slice(1),
  deleteUrlParam(url: string, names: string[]) {
    const { route, query } = readAddress(url)
    return plainAddress(route, Object.fromEntries(Object.entries(query).filter(([name]) => !names.includes(name))))
  },
  deepClone,
  /** Runs at once, unless something ran through here within the last `wait` milliseconds. */
  throttle(run: () => void, wait = 500) {
    if (Date.now() - lastRun < wait) return
    lastRun = Date.now()
    run()
  },
  /** Runs the last of several once no other has come for `wait` milliseconds. */
  debounce(run: () => void, wait = 500) {
    clearTimeout(pending)
    pending = setTimeout(run, wait)
  },
  guid: (prefix = '') => `${prefix}${++lastId}`,
  colorRgba,
  objectValues: <T>(record: Record<string, T>): T[] => Object.values(record),
  /** Whether the phone has a gesture bar below its screen. */
  checkIphone: () => systemInfo().safeAreaInsets.bottom > 0,
  createWxOpenLaunchWeapp,
}

export const $validation = {
  /** Nothing, an empty text, list or record; 0 and false are values. */
  isEmpty: (value: unknown): boolean =>
    value === undefined || value === null || value === '' || (typeof value === 'object' && Object.keys(value).length === 0),
  array: (value: unknown): value is unknown[] => Array.isArray(value),
}
