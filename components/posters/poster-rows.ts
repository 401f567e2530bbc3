import type { PosterChoice } from '@/core/records/poster'

export interface PosterOption {
  value: number
  label: string
  picture?: string
  /** A CSS background. */
  swatch?: string
}

/** One thing that can be chosen, with its options. */
export interface PosterRow {
  name: keyof PosterChoice
  label: string
  options: PosterOption[]
}

/** What is on offer arrives as text, what is tapped is a number. */
export const isChosenOption = (chosen: number | string | undefined, value: number | string) =>
  chosen !== undefined && Number(chosen) === Number(value)

/** The options that the back end offers. */
export const offeredOptions = (options: PosterOption[], offered: (number | string)[]) =>
  options.filter(({ value }) => offered.some((one) => isChosenOption(one, value)))

const names = ['一', '二', '三', '四', '五', '六']
export const styleOptions = (count: number): PosterOption[] => names.slice(0, count).map((name, index) => ({ value: index + 1, label: `样式${name}` }))
