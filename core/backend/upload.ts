import { $tips, dialogs } from '@/core/device/dialogs'
import { chooseImages, encodePicture, type PictureSource } from '@/core/device/pictures'
import { topPage } from '@/core/screens/stack'
import { wasTold } from '@/core/use/action'
import { $api } from './api'
import { pictureUpload } from './api/upload'
import { $request, readReply, requestHeaders } from './request'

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

const addressIn = (data: { url?: string } | null) => data?.url || fail('文件没有保存，请重试')

/** Uploads a picture in a sensible size, without the place where it was taken, and gives its address. Failures are told and reject. */
export async function uploadPicture(file: Blob): Promise<string> {
  const database = await encodePicture(file)
  if (!database) return fail('这张图片无法读取，请换一张')
  const { code, msg, data } = await $request({ url: pictureUpload, method: 'post', header, data: { database } })
  return code === 0 ? addressIn(data) : fail(msg)
}

/**
 * Lets the visitor choose pictures and uploads them; gives the addresses of those that arrived. The screen is locked
 * while they are on their way. Don't lock anything before: a closed chooser may never answer.
 */
export async function addPictures({ count = 1, source }: { count?: number; source?: PictureSource } = {}): Promise<string[]> {
  const files = await chooseImages({ count, source })
  if (!files.length) return []
  $tips.showLoading({ title: '上传中...', mask: true })
  try {
    const addresses = await Promise.all(
      files.map((file) =>
        uploadPicture(file).catch((reason) => {
          if (!wasTold(reason)) throw reason
        }),
      ),
    )
    return addresses.filter((address) => address !== undefined)
  } finally {
    $tips.hideLoading()
  }
}

/** An upload that has not moved on for so long has stopped for good. */
const STANDSTILL = 60_000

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
