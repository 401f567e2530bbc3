import fields from './number-fields.json'

/**
 * Yes and no, codes, counts and ids by which screens decide. They are numbers in every record; some back ends write them
 * as text, and "0" would then count as set. The linter knows them too.
 */
export const numberField = new RegExp(`^(?:${fields.join('|')})$`)

/** No leading zeros, and no more digits than a number gives back. */
const wholeNumber = /^-?(0|[1-9]\d{0,14})$/

/** Turns these fields into numbers, wherever they stand in a reply. */
export function withNumbers<Reply>(reply: Reply): Reply {
  if (Array.isArray(reply)) reply.forEach(withNumbers)
  else if (reply && typeof reply === 'object') {
    const record = reply as Record<string, unknown>
    for (const name in record) {
      const value = record[name]
      if (typeof value === 'object') withNumbers(value)
      else if (typeof value === 'string' && wholeNumber.test(value) && numberField.test(name)) record[name] = Number(value)
    }
  }
  return reply
}
