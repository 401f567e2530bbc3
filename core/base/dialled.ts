/** A whole number, and its extension; many shops write a second number behind it. */
const WHOLE = /^(?:[^*#+,;]*?[^\d*#+,;])??(\D*(?:86\D?)?(?:1(?:[^\d:：]?\d){10}|[48]00(?:\D?\d){7}|0[1-9]\d{1,2}(?:\D?\d){6,7}\d))(?:\s*[-转]\s*(\d{1,6})(?!-))?(?![\d,;]).*/s

/**
 * What a phone dials of a text; nothing where it is a code, such as "**21*…#": that one diverts all calls of whoever
 * dials it.
 */
export function dialled(text: string | number | undefined): string {
  const signs = String(text ?? '')
    .replace(/7\s*\*\s*24(?!\d)/, '')
    .replace(WHOLE, (_, number: string, extension?: string) => (extension ? `${number},${extension}` : number))
    .replace(/[^\d+*#,;-]/g, '')
  return /^[^*#]*\d/.test(signs) ? signs : ''
}

/** The link that dials a number; undefined where the phone would dial nothing. */
export function phoneLink(text: string | number | undefined): string | undefined {
  const signs = dialled(text)
  return signs ? `tel:${signs.replaceAll('#', '%23')}` : undefined
}
