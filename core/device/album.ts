import { $tips } from '@/core/base/dialogs'
import { topPage } from '@/core/screens/stack'
import { previewImage } from './preview'
import { isInWechat, systemInfo } from './system'

async function fetchFile(address: string): Promise<File> {
  const response = await fetch(address)
  if (!response.ok) throw new Error(`HTTP ${response.status}`)
  const content = await response.blob()
  const ending = /^(?:image|video)\/(\w+)/.exec(content.type)?.[1]
  if (!ending) throw new Error(`No picture: ${content.type}`)
  return new File([content], `${Date.now()}.${ending}`, { type: content.type })
}

function download(file: File) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 10_000)
}

/** iPhones put downloads among the files; only their share sheet leads to the album. It fails when the tap was long ago. */
async function save(files: File[]): Promise<'saved' | 'left'> {
  if (systemInfo().platform !== 'ios' || !navigator.canShare?.({ files })) {
    files.forEach(download)
    return 'saved'
  }
  try {
    await navigator.share({ files })
    return 'saved'
  } catch (error) {
    if ((error as DOMException).name === 'AbortError') return 'left'
    throw error
  }
}

async function saveAll(addresses: string[]) {
  // WeChat drops downloads without a word.
  if (isInWechat()) return 'by hand'
  return Promise.all(addresses.map(fetchFile)).then(save).catch(() => 'by hand')
}

/**
 * Saves pictures on the phone and resolves once that is done. Where the browser can't fetch or hand them on, they show in
 * full and the visitor is told how to keep them, which films can't be; that rejects, as does leaving the share sheet.
 * Who has gone on meanwhile is shown nothing.
 */
export async function batchSave(addresses: string | string[], kind: 'pictures' | 'films' = 'pictures'): Promise<void> {
  const list = [addresses].flat().filter(Boolean)
  const page = topPage.value
  const outcome = list.length ? await saveAll(list) : 'none'
  if (outcome === 'none') $tips.showToast('没有可以保存的图片')
  if (outcome === 'left' && kind === 'pictures') $tips.showToast('图片没有保存')
  if (outcome === 'by hand' && kind === 'pictures' && topPage.value === page) previewImage({ urls: list, hint: '请长按图片保存' })
  if (outcome !== 'saved') throw outcome
}
