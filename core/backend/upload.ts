import { $tips, dialogs } from '@/core/device/dialogs'
import { chooseImages, encodePicture, type PictureSource } from '@/core/device/pictures'
import { pages, resting, topPage, type OpenPage } from '@/core/screens/stack'
import { wasTurnedAway } from '@/core/store/sign-in'
import { wasTold } from '@/core/use/action'
import { $api } from './api'
import { pictureUpload } from './api/upload'
import { $request, readReply, requestHeaders, type Caller } from './request'

const header = { 'X-Requested-With': 'XMLHttpRequest' }

interface UploadOptions {
  url?: string
  maxNum?: number
  success?: (answer: { res: string; header: Record<string, string> }) => void
}

/** Gives callers that upload by themselves the headers for it. Only `success` gets them; the promise never settles. */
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

/** An upload that has not moved on for so long has stopped for good. */
const STANDSTILL = 60_000

/** Once a photo has been so quick, another one may leave beside the next. */
const QUICK = 15_000
/** Photos that share a slow line would all come too late, and a phone has no room to draw many at once. */
let most = 1
let underWay = 0
const waiting: { begin: () => void; giveUp: (reason: unknown) => void }[] = []

async function inTurn<Result>(act: () => Promise<Result>): Promise<Result> {
  if (underWay < most) underWay++
  else await new Promise<void>((begin, giveUp) => waiting.push({ begin, giveUp }))
  const began = Date.now()
  try {
    return await act()
  } catch (reason) {
    // Where nothing comes through any more, each of the others would take as long to fail.
    if (Date.now() - began >= STANDSTILL) for (const { giveUp } of waiting.splice(0)) giveUp(reason)
    throw reason
  } finally {
    most = Date.now() - began < QUICK ? 2 : 1
    underWay--
    for (const { begin } of waiting.splice(0, Math.max(0, most - underWay))) {
      underWay++
      begin()
    }
  }
}

const hasGone = (page: OpenPage | undefined) => page !== undefined && page !== resting.value && !pages.includes(page)

/** Uploads a picture in a sensible size, without the place where it was taken, and gives its address. Failures are told and reject. */
export async function uploadPicture(file: Blob, refuse = fail): Promise<string> {
  // Until its turn comes, another page may lie on top, and somebody else may have signed in.
  const caller: Caller = { headers: requestHeaders(pictureUpload, header), page: topPage.value, method: 'post' }
  return inTurn(async () => {
    if (hasGone(caller.page)) throw '页面已离开'
    const database = await encodePicture(file)
    if (!database) return refuse('这张图片无法读取，请换一张')
    const { code, msg, data } = await $request({ url: pictureUpload, method: 'post', data: { database }, caller })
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
    $tips.showLoading({ title: '上传中...', mask: true })
    try {
      await Promise.all(
        missing.map(async (at) => {
          const refuse = (why: string): never => {
            throw (refused[at] = why)
          }
          try {
            addresses[at] = await uploadPicture(files[at]!, files.length > 1 ? refuse : fail)
          } catch (reason) {
            if (!wasTold(reason)) throw reason
            isTurnedAway ||= await wasTurnedAway(reason)
          }
        }),
      )
    } finally {
      $tips.hideLoading()
    }
    take?.(addresses.filter(Boolean))
    missing = missing.filter((at) => !addresses[at])
    if (files.length === 1 || !missing.length || isTurnedAway || hasGone(page)) break
    const content = missing.map((at) => `第${at + 1}张：${refused[at] ?? '没有传完'}`).join('\n')
    missing = missing.filter((at) => !refused[at])
    const again = missing.length ? { confirmText: '重新上传' } : { showCancel: false }
    if (!(await $tips.showModal({ title: '有图片没有上传', content, ...again })).confirm) break
  }
  return addresses.filter(Boolean)
}

/** Uploads a file as it is, such as a video, and gives its address; `progress` hears the share that has left, 0 to 1. */
export async function uploadFile(file: File, progress?: (share: number) => void): Promise<string> {
  const url = $api.upload.file
  const { 'content-type': _, ...headers } = requestHeaders(url)
  const page = topPage.value
  const form = new FormData()
  form.append('file', file, file.name)
  // Some back ends ask for a name beside the file, and make up their own.
  form.append('file_name', '')
  const reply = await new Promise<{ status: number; text: string } | undefined>((resolve) => {
    // fetch can't tell how much of a body has left.
    const call = new XMLHttpRequest()
    call.open('POST', url)
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    let limit: ReturnType<typeof setTimeout>
    const movedOn = () => {
      clearTimeout(limit)
      limit = setTimeout(() => call.abort(), STANDSTILL)
    }
    call.upload.onprogress = ({ loaded, total }) => {
      movedOn()
      progress?.(total ? loaded / total : 0)
    }
    call.onloadend = () => {
      clearTimeout(limit)
      resolve(call.status ? { status: call.status, text: call.responseText } : undefined)
    }
    movedOn()
    call.send(form)
  })
  if (!reply) return fail('文件没有传完，请检查网络后重试', '错误')
  const { code, msg, data } = readReply<{ url: string }>(reply, url, { headers, page, method: 'post' }, 'toast')
  return code === 0 ? addressIn(data) : fail(msg)
}
