import { $api } from '@/core/backend/api'
import { refuse, serve } from '../frame'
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

/** Whether an address is that of a picture which was uploaded here. */
export const isUploadedPicture = (address: string, host: string) =>
  address.startsWith(`${host}/demo-upload/`) && files.get(address.split('/').at(-1)!)?.type.startsWith('image/') === true

paint((url, response) => {
  const file = files.get(url.pathname.replace('/demo-upload/', ''))
  if (!file) return false
  response.setHeader('content-type', file.type)
  response.setHeader('x-content-type-options', 'nosniff')
  response.end(file.bytes)
  return true
})
