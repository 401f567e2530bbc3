export const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** The fields in which a record differs from one of its earlier states. */
export const changedFields = <T extends object>(now: T, ...earlier: (T | undefined)[]) =>
  Object.fromEntries(Object.entries(now).filter(([key, value]) => earlier.some((one) => !isSame(value, one?.[key as keyof T])))) as Partial<T>

/** What somebody has seen under what they typed, when they loaded the record as `before`; elsewhere it is as it is by now. */
export function seenUnder<T extends object>(typed: T, before: T, now: T): T {
  const names = Object.keys(changedFields(typed, now)).filter((name) => name in before)
  return { ...now, ...Object.fromEntries(names.map((name) => [name, before[name as keyof T]])) }
}

/** Whether somebody has typed anything since the record was loaded as `before`. */
export const hasTyped = <T extends object>(now: T, before: T) => Object.keys(changedFields(now, before)).length > 0

/** The record as it is stored by now, with the fields that somebody has typed since they loaded it as `before`. */
export const withTyped = <T extends object>(typed: T, before: T, now: T): T => ({ ...now, ...changedFields(typed, before) })
