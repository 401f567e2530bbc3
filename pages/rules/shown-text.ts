type Reply = Record<string, unknown> | null | undefined

const textIn = (record: unknown, name: string) => {
  const value = (record as Reply)?.[name]
  return typeof value === 'string' ? value : ''
}

/**
 * Finds the rules in a reply: under `key`, or under two names, one inside the other.
 * Undefined when the outer record is missing, which means that the reply is another one than expected.
 */
export function shownText(data: Reply, keys: unknown, key = ''): string | undefined {
  if (!Array.isArray(keys)) return textIn(data, key)
  if (keys.length !== 2) return ''
  return data?.[keys[0]] ? textIn(data[keys[0]], keys[1]) : undefined
}
