import { refuse } from './frame'

/** Forms send numbers as text, and "nothing" as an empty list, an empty text or null. */
const isNothing = (value: unknown) => value == null || (Array.isArray(value) && !value.length)
const textOf = (value: unknown) => JSON.stringify([value], (_, one) => (isNothing(one) ? '' : one)).replaceAll('"', '')

/**
 * Refuses, with the news, a change that rests on an older picture of a record. `seen` holds the fields that were on the
 * screen, in JSON. What has become as it is `wanted`, maybe by the same change whose answer got lost, is no news.
 */
export function checkSeen<Shown extends object>(
  seen: string | undefined,
  now: Shown,
  news: (now: Shown) => string,
  wanted: Partial<Record<keyof Shown, unknown>> = {},
) {
  const fields = Object.entries(JSON.parse(seen || '{}')) as [keyof Shown, unknown][]
  if (fields.some(([field, value]) => ![value, wanted[field]].map(textOf).includes(textOf(now[field])))) refuse(`没有生效：${news(now)}`)
}
