import { $tips } from '@/core/base/dialogs'

export type PictureSource = 'album' | 'camera'

/**
 * Opens the phone's own chooser. Closed without a file it gives an empty list, and on browsers before 2023 no answer at
 * all: nothing may be locked until one comes.
 */
function chooseFiles(accept: string, { multiple = false, capture = '' } = {}): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple, hidden: true })
    if (capture) input.setAttribute('capture', capture)
    input.onchange = input.oncancel = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    // Some iPhones don't tell what was chosen while the field is not in the document.
    document.body.append(input)
    input.click()
  })
}

/** Lets the visitor take or pick pictures, at most `count`. Phones offer camera and album themselves. */
export async function chooseImages({ count = 9, source }: { count?: number; source?: PictureSource } = {}): Promise<File[]> {
  if (count < 1) return []
  const files = await chooseFiles('image/*', { multiple: count > 1, capture: source === 'camera' ? 'environment' : '' })
  if (files.length > count) $tips.showToast(`最多还能添加${count}张，其余没有添加`)
  return files.slice(0, count)
}

export const chooseVideo = async (): Promise<File | undefined> => (await chooseFiles('video/*'))[0]

/** Enough to read a receipt on a photo, and less than any phone's canvas can hold. */
const MAX_PIXELS = 4_000_000
const MAX_SIDE = 8192

export function fitPicture(width: number, height: number) {
  const scale = Math.min(1, MAX_SIDE / Math.max(width, height), Math.sqrt(MAX_PIXELS / (width * height)))
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) }
}

/** Drawings keep their transparency; everything that a camera writes goes as JPEG. */
export const uploadType = (fileType: string) =>
  /^image\/(png|gif|webp)$/.test(fileType) ? fileType.replace('gif', 'png') : 'image/jpeg'

/** A file's picture in a sensible size, photos upright and on white paper; undefined when the browser can't read it. */
export async function drawPicture(file: Blob, paper = '#fff'): Promise<HTMLCanvasElement | undefined> {
  const image = new Image()
  const address = URL.createObjectURL(file)
  try {
    image.src = address
    await image.decode()
  } catch {
    return undefined
  } finally {
    URL.revokeObjectURL(address)
  }
  const canvas = document.createElement('canvas')
  Object.assign(canvas, fitPicture(image.naturalWidth, image.naturalHeight))
  const pen = canvas.getContext('2d')
  if (pen) {
    pen.fillStyle = paper
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(image, 0, 0, canvas.width, canvas.height)
  }
  return canvas
}

/** Drawings are shorter. A photo that comes as PNG, as iPhones' pictures of their screen do, is ten times as long as it has to be. */
const MOST = 3_000_000

/** Goods that were cut out of their photo lie on whatever a page has there. */
function isCutOut(picture: HTMLCanvasElement): boolean {
  const { data } = picture.getContext('2d')!.getImageData(0, 0, picture.width, picture.height)
  return new Uint32Array(data.buffer).some((dot) => dot >>> 24 < 128)
}

/** The picture as a data URL. */
export async function encodePicture(file: Blob): Promise<string | undefined> {
  const type = uploadType(file.type)
  // A JPEG can't be transparent, and would turn black.
  const picture = await drawPicture(file, type === 'image/jpeg' ? undefined : 'transparent')
  const data = picture?.toDataURL(type, 0.86)
  // Without its type, the file counts as a photo. Safari writes no WebP, and PNG in its place.
  if (type !== 'image/jpeg' && data && data.length > MOST && !isCutOut(picture!)) return encodePicture(new Blob([file]))
  // A canvas that ran out of memory gives an empty address.
  return data?.startsWith('data:image/') ? data : undefined
}
