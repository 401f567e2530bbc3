/**
 * What a phone dials of a text; nothing where it is a code, such as "**21*…#": that one diverts all calls of whoever
 * dials it.
 */
export function dialled(text: string | number | undefined): string {
  const signs = String(text ?? '').replace(/[^\d+*#,;-]/g, '')
  return /^[^*#]*\d/.test(signs) ? signs : ''
}

/** The link that dials a number; undefined where the phone would dial nothing. */
export function phoneLink(text: string | number | undefined): string | undefined {
  const signs = dialled(text)
  return signs ? `tel:${signs.replaceAll('#', '%23')}` : undefined
}
