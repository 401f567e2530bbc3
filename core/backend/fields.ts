import fields from './fields.json'

/**
 * Yes and no, codes, counts and ids by which screens decide. They are numbers in every record; some back ends write them
 * as text, and "0" would then count as set. The linter knows them too.
 */
export const numberField = new RegExp(`^(?:${fields.numbers.join('|')})$`)

/** Lists in every record. Some back ends write null for an empty one, which has no length and can't be gone through. */
export const listFields = new Set(fields.lists)

/** No leading zeros, and no more digits than a number gives back. */
const wholeNumber = /^-?(0|[1-9]\d{0,14})$/

/** Makes these fields what the records say that they are, wherever they stand in a reply. */
export function readFields<Reply>(reply: Reply): Reply {
  if (Array.isArray(reply)) reply.forEach(readFields)
  else if (reply && typeof reply === 'object') {
    const record = reply as Record<string, unknown>
    for (const name in record) {
      const value = record[name]
      if (value === null) {
        if (listFields.has(name)) record[name] = []
      } else if (typeof value === 'object') readFields(value)
      else if (typeof value === 'string' && wholeNumber.test(value) && numberField.test(name)) record[name] = Number(value)
    }
  }
  return reply
}
