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
  const start = typeof current === 'number' ? urls[current] : current
  if (!list.length || !topPage.value) return
  const preview: OfferedPreview = { urls: list, start: Math.max(0, list.indexOf(start)), hint }
  topPage.value.lent = { ...topPage.value.lent, preview }
  openPage('/preview-image')
}
