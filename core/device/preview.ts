import { openPage, topPage } from '@/core/screens/stack'

export interface Preview {
  urls: string[]
  /** The picture to begin with: its address or its index. */
  current?: string | number
  /** Stands under the pictures while they show. */
  hint?: string
}

/** What the preview page takes from the page below it. */
export interface OfferedPreview {
  urls: string[]
  start: number
  hint?: string
}

/** Shows pictures over the whole screen, to be swiped and enlarged; "back" closes them. */
export function previewImage({ urls, current = 0, hint }: Preview) {
  const list = urls.filter(Boolean)
  // The same picture may stand there several times.
  const start = typeof current === 'number' ? urls.slice(0, current).filter(Boolean).length : list.indexOf(current)
  if (!list.length || !topPage.value) return
  const preview: OfferedPreview = { urls: list, start: Math.max(0, start), hint }
  topPage.value.lent = { ...topPage.value.lent, preview }
  openPage('/preview-image')
}
