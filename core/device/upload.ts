import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { pictureUpload } from '@/core/backend/api/upload'
import { formEncode, type RawReply } from '@/core/backend/call'
import { readReply, requestHeaders, transportFailure, type Caller } from '@/core/backend/request'
import { $tips, dialogs } from '@/core/base/dialogs'
import { pages, restingPage, topPage, type OpenPage } from '@/core/screens/stack'
import { wasTurnedAway } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { wasTold } from '@/core/use/action'
import { chooseImages, encodePicture, type PictureSource } from './pictures'

const header = { 'X-Requested-With': 'XMLHttpRequest' }

interface UploadOptions {
  url?: string
  maxNum?: number
  success?: (answer: { res: string; header: Record<string, string> }) => void
}

/**
 * Gives callers that upload by themselves the headers for it. Only `success` gets them; the promise never settles. No screen
 * calls this; it is kept on purpose, for whoever adds to the mall.
 */
export function uploadHelper({ success }: UploadOptions = {}): Promise<never> {
  success?.({ res: '', header })
  return new Promise(() => {})
}

/** Tells the visitor why an upload came to nothing, and rejects as told. */
function fail(content: string, title = ''): never {
  // Several pictures are often refused for the same reason.
  if (!dialogs.modals.some((modal) => modal.content === content)) void $tips.showModal({ title, content, showCancel: false })
  throw content
}

const addressIn = (data: { url?: string } | null, refuse = fail) => data?.url || refuse('文件没有保存，请重试')

const callerOf = (url: string, header = {}): Caller => ({ headers: requestHeaders(url, header), page: topPage.value, method: 'post' })

/** An upload that has not moved on for so long has stopped for good. */
const STANDSTILL = 60_000
const STUCK = '网络没有反应'

/** Sends a picture or a film. */
function transfer(url: string, body: FormData | string, headers: Record<string, string>) {
  return new Promise<RawReply>((resolve, reject) => {
    // fetch can't tell whether a body moves.
    const call = new XMLHttpRequest()
    call.open('POST', url)
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    let limit: ReturnType<typeof setTimeout>
    const movedOn = (patience = 0) => {
      clearTimeout(limit)
      limit = setTimeout(() => call.abort(), STANDSTILL + patience)
    }
    const began = Date.now()
    call.upload.onprogress = () => movedOn()
    // What has left the phone may lie before a slow line for longer than it took so far.
    call.upload.onload = () => movedOn(2 * (Date.now() - began))
    call.onabort = () => reject(STUCK)
    call.onerror = () => reject('网络不通')
    // An empty answer is a refusal without a word.
    call.onload = () => resolve({ status: call.status, text: call.responseText || '{}' })
    call.onloadend = () => clearTimeout(limit)
    movedOn()
    call.send(body)
  })
}

/** The mall, or the server before it, takes nothing so large. */
function refuseTooLarge({ status, text }: RawReply, refuse = fail) {
  if (status !== 413) return
  let reason: string | undefined
  try {
    reason = JSON.parse(text).msg
  } catch {
    // A page of the server's own.
  }
  refuse(reason || '文件太大，商城没有收下')
}

let isLineTaken = false
/** How many photos in a row got stuck. */
let stuck = 0
const waiting: { begin: () => void; giveUp: (reason: unknown) => void }[] = []

/**
 * Photos leave one by one: a slow line is soon done with the first ones, and a phone has no room to draw many at once. `pass` lets
 * the next one begin before this one has ended.
 */
async function inTurn<Result>(act: (pass: () => void) => Promise<Result>): Promise<Result> {
  if (isLineTaken) await new Promise<void>((begin, giveUp) => waiting.push({ begin, giveUp }))
  else stuck = 0
  isLineTaken = true
  let hasPassed = false
  const pass = () => {
    if (hasPassed) return
    hasPassed = true
    const next = waiting.shift()
    isLineTaken = Boolean(next)
    next?.begin()
  }
  try {
    return await act(pass)
  } finally {
    pass()
  }
}

const hasGone = (page: OpenPage | undefined) => page !== undefined && page !== restingPage.value && !pages.includes(page)

/** Uploads a picture in a sensible size, without the place where it was taken, and gives its address. Failures are told and reject. */
export async function uploadPicture(file: Blob, refuse = fail): Promise<string> {
  const caller = callerOf(pictureUpload, header)
  const { headers, page } = caller
  return inTurn(async (pass) => {
    // Until its turn comes, somebody may have gone on, or be asked to sign in anew.
    const isSignedOut = headers['X-Access-Token'] && !headers['Mch-Access-Token'] && !useUser().accessToken
    if (hasGone(page) || isSignedOut) throw '没有上传'
    // Nobody waits for a photo of a page that has gone, nor for one that the browser never finishes reading.
    page?.hooks.leave.add(pass)
    const patience = setTimeout(pass, STANDSTILL)
    const database = await encodePicture(file)
    clearTimeout(patience)
    if (!database) return refuse('这张图片无法读取，请换一张')
    const reply = await transfer(pictureUpload, formEncode({ database }), headers).catch((reason) => {
      const report = transportFailure(String(reason), { route: routeText(pictureUpload) }, 'toast')
      // One may be too much for the back end. After a second one, each of the others would take as long to fail.
      if (reason === STUCK && ++stuck > 1) for (const { giveUp } of waiting.splice(0)) giveUp(report)
      throw report
    })
    stuck = 0
    refuseTooLarge(reply, refuse)
    const { code, msg, data } = readReply<{ url: string }>(reply, pictureUpload, caller, 'toast')
    return code === 0 ? addressIn(data, refuse) : refuse(msg)
  })
}

interface Choice {
  count?: number
  source?: PictureSource
  /** Gets what has arrived so far, before the visitor is asked whether the others are to be sent again. */
  take?: (addresses: string[]) => void
}

/**
 * Lets the visitor choose pictures and uploads them; gives the addresses of those that arrived, as they were chosen. The screen
 * is locked while they are on their way. Don't lock anything before: a closed chooser may never answer.
 */
export async function addPictures({ count = 1, source, take }: Choice = {}): Promise<string[]> {
  const files = await chooseImages({ count, source })
  const page = topPage.value
  const addresses: string[] = []
  let isTurnedAway = false
  let missing = [...files.keys()]
  while (missing.length) {
    /** Of several pictures, one dialog tells in the end which are missing, and why. */
    const refused: string[] = []
    let isLocked = true
    const tellHowFar = () => {
      const share = files.length > 1 ? ` ${addresses.filter(Boolean).length}/${files.length}` : ''
      if (isLocked) $tips.showLoading({ title: `上传中${share}...`, mask: true })
    }
    /** The page that somebody goes back to is not locked. */
    const unlock = () => {
      if (isLocked) $tips.hideLoading()
      isLocked = false
    }
    tellHowFar()
    page?.hooks.leave.add(unlock)
    try {
      await Promise.all(
        missing.map(async (at) => {
          const refuse = (why: string): never => {
            throw (refused[at] = why)
          }
          try {
            addresses[at] = await uploadPicture(files[at]!, files.length > 1 ? refuse : fail)
            take?.(addresses.filter(Boolean))
            tellHowFar()
          } catch (reason) {
            if (!wasTold(reason)) throw reason
            isTurnedAway ||= await wasTurnedAway(reason)
            if (isTurnedAway) unlock()
          }
        }),
      )
    } finally {
      unlock()
      page?.hooks.leave.delete(unlock)
    }
    missing = missing.filter((at) => !addresses[at])
    if (files.length === 1 || !missing.length || isTurnedAway || hasGone(page)) break
    const content = missing.map((at) => `第${at + 1}张：${refused[at] ?? '没有传完'}`).join('\n')
    missing = missing.filter((at) => !refused[at])
    const again = missing.length ? { confirmText: '重新上传' } : { showCancel: false }
    if (!(await $tips.showModal({ title: '有图片没有上传', content, ...again })).confirm) break
  }
  return addresses.filter(Boolean)
}

/** Uploads a file as it is, such as a video, and gives its address. */
export async function uploadFile(file: File): Promise<string> {
  const url = $api.upload.file
  const caller = callerOf(url)
  const { 'content-type': _, ...headers } = caller.headers
  const form = new FormData()
  form.append('file', file, file.name)
  // Some back ends ask for a name beside the file, and make up their own.
  form.append('file_name', '')
  const reply = await transfer(url, form, headers).catch(() => fail('文件没有传完，请检查网络后重试', '错误'))
  refuseTooLarge(reply)
  const { code, msg, data } = readReply<{ url: string }>(reply, url, caller, 'toast')
  return code === 0 ? addressIn(data) : fail(msg)
}
