import { $api } from '@/core/backend/api'
import { refuse, serve, type Session } from '../frame'
import { paint } from '../media'

interface Kept {
  type: string
  bytes: Uint8Array
}

const MOST_FILES = 300
const MOST_BYTES = 50 * 1024 * 1024

/** What visitors uploaded since the start, the oldest first. */
const files = new Map<string, Kept>()
let lastId = 0

function store(file: Kept, host: string) {
  if (!/^(image\/(png|jpeg|webp|gif)|(video|audio)\/[\w.-]+)$/.test(file.type)) refuse('只能上传图片、视频或语音')
  if (!file.bytes.length) refuse('文件是空的')
  if (file.bytes.length > MOST_BYTES) refuse('文件不能超过50MB')
  const name = crypto.randomUUID()
  files.set(name, file)
  if (files.size > MOST_FILES) files.delete(files.keys().next().value!)
  return { id: ++lastId, url: `${host}/demo-upload/${name}` }
}

serve($api.upload.file, (data, { files: sent, host }) => {
  const { database } = data as { database?: string }
  if (database === undefined) return store(sent.get('file') ?? refuse('没有收到文件'), host)
  const [, type, text] = /^data:([\w/+.-]+);base64,(.*)$/s.exec(database) ?? refuse('图片无法读取')
  return store({ type, bytes: Buffer.from(text, 'base64') }, host)
})

/** The whole address counts: behind an upload's name, or before it, anything else could be called. */
export function isUploaded(address: unknown, host: string, type: string): boolean {
  const [, name = ''] = String(address).split(`${host}/demo-upload/`)
  return address === `${host}/demo-upload/${name}` && files.get(name)?.type.startsWith(type) === true
}

/** Whether an address is that of a picture which was uploaded here. */
export const isUploadedPicture = (address: unknown, host: string) => isUploaded(address, host, 'image/')

/**
 * Refuses pictures that somebody sends from another host: the phones of all who look at them would call it. What stands
 * in `known` was handed out by the mall itself.
 */
export function checkPictures(addresses: unknown[], { host }: Session, known: unknown = '', isFine = isUploadedPicture) {
  const given = JSON.stringify(known)
  const isForeign = (address: unknown) => !isFine(address, host) && !given.includes(JSON.stringify(address))
  if (addresses.filter(Boolean).some(isForeign)) refuse('图片或视频无效，请重新上传')
}

/** The same for the answers of a form. */
export function checkAnswered(answers: { key: string; value?: unknown }[], session: Session, known?: unknown) {
  const sent = (...keys: string[]) => answers.flatMap(({ key, value }) => (keys.includes(key) ? value : []))
  checkPictures(sent('img_upload', 'uimage'), session, known)
  checkPictures(sent('uvideo'), session, known, (address, host) => isUploaded(address, host, 'video/'))
}

paint((url, response) => {
  const file = files.get(url.pathname.replace('/demo-upload/', ''))
  if (!file) return false
  response.setHeader('content-type', file.type)
  response.setHeader('x-content-type-options', 'nosniff')
  response.end(file.bytes)
  return true
})
