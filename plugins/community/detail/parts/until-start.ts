import type { TimeLeft } from '@/core/use/countdown'

/** Such as 2天5分; the last seconds count as a minute. */
export function untilStart(left: Pick<TimeLeft, 'total'> | undefined): string {
  const minutes = Math.ceil((left?.total ?? 0) / 60_000)
  const parts: [number, string][] = [[Math.floor(minutes / 1440), '天'], [Math.floor(minutes / 60) % 24, '时'], [minutes % 60, '分']]
  return parts.map(([count, unit]) => (count ? `${count}${unit}` : '')).join('')
}
