import type { BargainDetail } from '@/core/records/bargain'

/** How far the price was cut, as the bar between the full and the lowest price shows it. */
export interface Progress {
  /** The filled part, 0 to 100. */
  width: number
  /** "start" stands at the bar's beginning, with a mark where the line ends. */
  at: 'start' | 'end' | 'done'
  label: string
  isShort: boolean
}

export function bargainProgress({ bargain_price_per, bargain_price }: Partial<Pick<BargainDetail, 'bargain_price_per' | 'bargain_price'>>): Progress {
  const width = Math.min(100, Math.max(0, Number(bargain_price_per) || 0))
  const cut = bargain_price || 0
  const at = width < 5 ? 'start' : width < 100 ? 'end' : 'done'
  return { width, at, label: at === 'done' ? '已完成' : `已砍${cut}`, isShort: Number(cut) < 4 }
}
