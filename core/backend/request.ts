import { copyText } from '@/core/base/copy-text'
import { $tips, dialogs } from '@/core/base/dialogs'
import { quoteLongNumbers } from '@/core/base/id'
import { siteInfo } from '@/core/base/site'
import { isUnasked } from '@/core/base/unasked'
import { $platDiff } from '@/core/screens/plat-diff'
import { replacePage, topPage, type OpenPage } from '@/core/screens/stack'
import { isRecordRoute, routeText, type Method, type Route } from './api/route'
import { headersOf, sendCall, type RawReply } from './call'
import { readFields } from './fields'
import { formIds } from './form-ids'
import { session } from './session'

export interface Envelope<Reply = unknown> {
  /** 0 is success; the caller shows `msg` for other codes. */
  code: number
  msg: string
  data: Reply
}

export type Call<Data, Reply, By extends Method = any> = (By extends 'post' ? { method: 'post' } : { method?: 'get' }) & {
  url: Route<Data, Reply, By>
  data?: NoInfer<Data>
  /** Only "X-Requested-With", "content-type" and "X-App-Platform" are taken from it. */
  header?: Record<string, string>
  /** The caller tells of a failed connection itself, in place of the network-error dialog. */
  quiet?: boolean
  /** It follows a tap and the page has loaded: a failed connection is told in passing, as with all changes. */
  inPassing?: boolean
  /** For how long `fetchData` tells of a refusal, in milliseconds. */
  toldFor?: number
}

/** How the visitor hears that a call has failed: a page that did not load is offered afresh; what was typed must stay. */
type Telling = 'dialog' | 'toast' | 'none'

/** What is known of a failed call. */
export interface ErrorReport {
  code: number
  msg: string
  data: unknown
  /** An answer came, but no data with it. */
  isEmpty?: boolean
  /** The call was turned away at the door, since too many came at once. */
  isTooBusy?: boolean
  /** The page can do without this answer, so no screen tells of the failure. */
  isQuiet?: boolean
  /** There is no such record, and trying again brings none. */
  isGone?: boolean
}

/** The headers of a call in the name of whoever uses the front-end now. */
export const requestHeaders = (url: string, header?: Record<string, string>) =>
  headersOf({ ...session.sender(routeText(url)), formIds: formIds.popAll() }, header)

/** Who has sent a call, and from which page: a late answer may find somebody else there. */
export interface Caller {
  headers: Record<string, string>
  page: OpenPage | undefined
  method: 'get' | 'post'
}

/** Calls the back end. Resolves with the envelope for every code that is the caller's business. */
export async function $request<Data, Reply, By extends Method = 'get'>(call: Call<Data, Reply, By>): Promise<Envelope<Reply>> {
  const { url, method = 'get', data, header, quiet = false, inPassing = method === 'post' } = call
  // Only the mall's own back end may see a token. Addresses of other malls on the same host may begin like its own.
  if (!url.startsWith(`${siteInfo.apiroot}&r=`)) throw new Error('This address is not the mall\'s back end')
  const caller: Caller = { headers: requestHeaders(url, header), page: topPage.value, method }
  const telling = quiet ? 'none' : inPassing ? 'toast' : 'dialog'
  let reply: RawReply
  try {
    reply = await sendCall(url, method, data as object | undefined, caller.headers)
  } catch (error) {
    throw transportFailure(error instanceof Error ? error.message : String(error), { route: routeText(url) }, telling)
  }
  return readReply<Reply>(reply, url, caller, telling)
}

/** Only in a list does an empty place follow a bracket or a comma. */
const emptyPlace = /[[,]\s*null\b/

/**
 * Takes records that are gone out of lists, where a back end leaves "null" for them; screens need not look for it. Lists
 * of plain values keep theirs.
 */
function parseReply(text: string): unknown {
  const isOfRecords = (value: unknown) => Array.isArray(value) && value.every((one) => typeof one === 'object')
  const withoutHoles = (_: string, value: any) => (isOfRecords(value) ? value.filter(Boolean) : value)
  return JSON.parse(quoteLongNumbers(text), emptyPlace.test(text) ? withoutHoles : undefined)
}

const isBare = (data: unknown) => !Object.keys(Object(data) as object).length
const isAllNull = (data: unknown) => Object.values(Object(data) as object).every((value) => value === null)

/** Turns a reply into its envelope, or acts on the codes that concern the whole front-end and rejects. */
export function readReply<Reply>(
  reply: RawReply,
  url: string,
  caller: Caller,
  telling: Telling,
): Envelope<Reply> {
  const isFault = reply.status >= 400
  if (!reply.text && !isFault) throw emptyReply(url, reply, telling === 'none')
  let envelope: (Envelope<Reply> & { error?: unknown }) | undefined
  let isEmpty = false
  try {
    envelope = Object(parseReply(reply.text)) as Envelope<Reply>
    const isRead = caller.method === 'get'
    // What is read and holds nothing but null is empty, too; once its lists are lists, it would look like a record.
    isEmpty = isRead ? isAllNull(envelope.data) : isBare(envelope.data)
    readFields(envelope)
    if (isRead) isEmpty ||= isBare(envelope.data)
  } catch {
    // Without an envelope, the code below tells of an unreadable reply.
  }
  // A refusal may come with an HTTP error; a success can't. That too many came at once is told by the status alone.
  if (!envelope || (isFault && !envelope.code) || (reply.status === 429 && envelope.code >= 400)) {
    const msg = isFault ? `HTTP ${reply.status}` : '回复无法读取'
    throw transportFailure(msg, { status: reply.status, route: routeText(url) }, telling)
  }
  // Some back ends write numbers as text.
  if (/^-?\d+$/.test(envelope.code as unknown as string)) envelope.code = Number(envelope.code)
  // To a change, an empty answer says no more than that it worked.
  if (isEmpty && caller.method === 'post') envelope.data = null as Reply
  else if (isEmpty && envelope.code === 0) {
    if (isRecordRoute(routeText(url))) throw { ...emptyReply(url, envelope, telling === 'none'), isGone: true }
    envelope.data = Object.assign(envelope.data || [], { list: [] }) as Reply
  }
  const { code, msg } = envelope
  // The screen tells the visitor; whoever runs the back end looks here.
  const hasNoCode = typeof code !== 'number' && routeText(url) !== 'registered/captcha'
  if (code === 200 || hasNoCode) console.warn(`${routeText(url)} answers with code ${code}, which is a refusal; 0 means success`)
  else if (code > 0 && code < 400 && caller.method === 'get') console.warn(`${routeText(url)} refuses with code ${code}: ${msg}`)
  if (code >= 400) {
    tellFailure({ code, msg, data: envelope.error || envelope.data || msg }, telling, routeText(url))
    throw msg
  }
  if (code && session.refused(envelope, routeText(url), caller)) throw msg
  // A tap must not end in silence.
  if (code !== 0 && (caller.method === 'post' || telling === 'toast')) envelope.msg ||= '没有成功，请重试'
  return envelope
}

/** The reason of a call that came back without data. Nobody is told here; that is left to whoever waits for the answer. */
function emptyReply(url: string, data: unknown, isQuiet?: boolean): ErrorReport {
  console.warn(`${routeText(url)} answers without data`)
  return { code: 200, msg: '数据不存在', data, isEmpty: true, isQuiet }
}

export function transportFailure(msg: string, detail: { route: string; status?: number }, telling: Telling): ErrorReport {
  const report = { code: 400, msg, data: detail, isTooBusy: detail.status === 429 }
  tellFailure(report, telling, detail.route)
  return report
}

/**
 * Whether a call was turned away at the door, since too many came at once. What it asked for was not done. A 503 doesn't say
 * that: some servers in between answer so as well when they lose a call that has begun.
 */
export const isTooBusy = (reason: unknown) => (reason as ErrorReport | undefined)?.isTooBusy === true

function tellFailure(report: ErrorReport, telling: Telling, route: string) {
  console.warn(`${route} has failed: ${diagnosticText(report)}`)
  if (telling === 'dialog') void showNetworkError(report)
  else if (telling === 'toast') $tips.showToast('网络不通，请重试')
}

const NETWORK_ERROR = '网络错误'

/** One dialog for all calls that fail at the same time. */
async function showNetworkError(report: ErrorReport) {
  if (dialogs.modals.some((modal) => modal.title === NETWORK_ERROR)) return
  const { confirm, cancel } = await $tips.showModal({
    title: NETWORK_ERROR,
    content: '网络开了小差，请刷新重试下哦~',
    cancelText: '复制错误',
    confirmText: '刷新页面',
  })
  if (confirm) replacePage($platDiff.routeWithOption())
  else if (cancel) $tips.showToast((await copyText(diagnosticText(report))) ? '已复制' : '复制失败')
}

export function diagnosticText({ code, msg, data }: ErrorReport): string {
  const detail = typeof data === 'string' && data ? data : data ? JSON.stringify(data) : 'null'
  return `code: ${code}, \r\nmsg: ${msg}, \r\ndetail: ${detail}`
}

/** A reply's `data`; a refusal is toasted and rejects, like every failure that the visitor has been told of. */
export function dataOf<Reply>({ code, msg, data }: Envelope<Reply>, toldFor?: number): Reply {
  if (code === 0) return data
  $tips.showToast({ title: msg, duration: toldFor })
  throw msg
}

export async function fetchData<Data, Reply, By extends Method = 'get'>(call: Call<Data, Reply, By>): Promise<Reply> {
  if (!isUnasked) return dataOf(await $request(call), call.toldFor)
  const { code, msg, data } = await $request({ ...call, quiet: true })
  if (code !== 0) throw msg
  return data
}
