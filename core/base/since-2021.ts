/** Short functions for what browsers of 2021 have no word for yet. */

export const hasOwn = (record: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(record, key)

export function findLast<T>(list: readonly T[], test: (one: T) => unknown): T | undefined {
  for (let at = list.length - 1; at >= 0; at--) if (test(list[at]!)) return list[at]
  return undefined
}

/** A copy of a record as it would travel to the back end. */
export const deepClone = <T>(record: T): T => (record === undefined ? record : JSON.parse(JSON.stringify(record)))

/** A web address taken apart; nothing for text that is none. */
export function parseAddress(text: string): URL | undefined {
  try {
    return new URL(text)
  } catch {
    return undefined
  }
}
