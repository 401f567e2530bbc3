import sharp from 'sharp'
import { $api } from '@/core/backend/api'
import { asker, refuse, serve, SHARED, type Session } from './frame'
import { paint, sendInParts } from './media'

interface Kept {
  type: string
  bytes: Uint8Array
  /** Who keeps it; undefined for all guests together. */
  owner?: unknown
}

const MB = 1024 * 1024
const MOST_BYTES = 50 * MB
/** Few bytes can be a picture that fills the memory of whoever looks at it. */
const MOST_POINTS = 50_000_000
/** For all files together. */
const ROOM = 500 * MB
/** Small files take more than their bytes. */
const LEAST = 10 * 1024

/** What visitors uploaded since the start, by address, the oldest first. */
const files = new Map<string, Kept>()
let lastId = 0

/** Anybody can make copies of the mall, each with people of its own: all these count as guests. */
const ownerOf = (session: Session) => (session.mall.id === SHARED ? asker(session) : undefined)

const sizeOf = ({ bytes }: Kept) => Math.max(bytes.length, LEAST)

/** Forgets the oldest files of whoever keeps most until all fit, but never the latest. */
export function makeRoom(room = ROOM) {
  let full = 0
  const kept = new Map<unknown, number>()
  for (const file of files.values()) {
    full += sizeOf(file)
    kept.set(file.owner, (kept.get(file.owner) ?? 0) + sizeOf(file))
  }
  if (full <= room) return
  const earlier = [...files].slice(0, -1).map(([address, file]) => {
    // So much its owner keeps once all their older files are gone.
    const most = kept.get(file.owner)!
    kept.set(file.owner, most - sizeOf(file))
    return { address, size: sizeOf(file), most }
  })
  for (const { address, size } of earlier.sort((a, b) => b.most - a.most)) {
    files.delete(address)
    full -= size
    if (full <= room) return
  }
}

async function checkPoints(bytes: Uint8Array) {
  const { width, height } = await sharp(bytes, { limitInputPixels: false }).metadata().catch(() => refuse('图片无法读取'))
  if (width * height > MOST_POINTS) refuse('图片尺寸太大，请缩小后再上传')
}

async function storeFile({ type, bytes }: Kept, session: Session) {
  if (!/^(image\/(png|jpeg|webp|gif)|(video|audio)\/[\w.-]{1,40})$/.test(type)) refuse('只能上传图片、视频或语音')
  if (!bytes.length) refuse('文件是空的')
  if (bytes.length > MOST_BYTES) refuse('文件不能超过50MB')
  if (type.startsWith('image/')) await checkPoints(bytes)
  const url = `/demo-upload/${crypto.randomUUID()}`
  // Copies: parts of what was sent would hold on to all of it.
  files.set(url, { type: Buffer.from(type).toString(), bytes: new Uint8Array(bytes), owner: ownerOf(session) })
  makeRoom()
  return { id: ++lastId, url }
}

serve($api.upload.file, (data, session) => {
  const { database } = data as { database?: string }
  if (database === undefined) return storeFile(session.files.get('file') ?? refuse('没有收到文件'), session)
  const [, type, text] = /^data:([\w/+.-]+);base64,(.*)$/s.exec(database) ?? refuse('图片无法读取')
  return storeFile({ type, bytes: Buffer.from(text, 'base64') }, session)
})

/** Whether an address is that of a file which was uploaded here. What a guest uploaded belongs to whoever sends it in. */
export function takeUpload(address: unknown, type: 'image/' | 'video/' | 'audio/', session: Session): boolean {
  const file = files.get(address as string)
  if (!file?.type.startsWith(type)) return false
  file.owner ??= ownerOf(session)
  return true
}

/**
 * Refuses pictures that somebody sends from another host: the phones of all who look at them would call it. `known` are
 * those that stood there before; texts of the same record may say anything.
 */
export function checkPictures(addresses: unknown[], session: Session, known: unknown[] = [], type: 'image/' | 'video/' = 'image/') {
  const isForeign = (address: unknown) => !takeUpload(address, type, session) && !known.includes(address)
  if (addresses.filter(Boolean).some(isForeign)) refuse('图片或视频无效，请重新上传')
}

type Answers = { key: string; value?: unknown }[]
const filesIn = (answers: Answers, ...keys: string[]) => answers.flatMap(({ key, value }) => (keys.includes(key) ? value : []))

/** The same for the answers of a form. */
export function checkAnswered(answers: Answers, session: Session, known: Answers = []) {
  checkPictures(filesIn(answers, 'img_upload', 'uimage'), session, filesIn(known, 'img_upload', 'uimage'))
  checkPictures(filesIn(answers, 'uvideo'), session, filesIn(known, 'uvideo'), 'video/')
}

paint((url, response) => {
  const file = files.get(url.pathname)
  if (!file) return false
  response.setHeader('x-content-type-options', 'nosniff')
  sendInParts(response, file.type, file.bytes)
  return true
})
