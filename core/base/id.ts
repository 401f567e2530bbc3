/** No leading zeros, and no more digits than a number gives back. */
export const wholeNumber = /^-?(0|[1-9]\d{0,14}|[1-8]\d{15})$/

/** An id out of an address or a record, as replies have it: a number, or text where none can hold it; 0 for none. */
export const readId = (id: number | string | undefined) =>
  (wholeNumber.test(String(id)) ? Number(id) : Number(id) ? id : 0) as number

/**
 * Some back ends write digits without quotes, also the 19 of a bank card, of which a number keeps 16. A quote behind a letter
 * and before a colon ends a field's name: within a text it would follow a backslash.
 */
export const quoteLongNumbers = (json: string) => json.replace(/(\w":\s*)(9\d{15}|\d{17,})(?=[\s,}])/g, '$1"$2"')
