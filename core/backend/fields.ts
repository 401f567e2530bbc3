import { wholeNumber } from '@/core/base/id'
import { asset } from '@/core/base/site'
import fields from './fields.json'

/**
 * Fields that are numbers in every record. Some back ends write them as text, and "0" would then count as set. The linter
 * knows them too.
 */
export const numberField = new RegExp(`^(?:${fields.numbers.join('|')})$`)

/** Further names are words in some records and numbers in others; digits are never meant as text there either. */
const isNumeric = (name: string) => numberField.test(name) || fields.digits.includes(name)

/** Texts in every record. Some back ends write those that hold digits alone without quotes. */
const textFields = new Set(fields.texts)

/** Lists in every record. Some back ends write null for an empty one, which has no length and can't be gone through. */
export const listFields = new Set(fields.lists)

/**
 * Records that may be missing. Some back ends write an empty list for one that is not there, and that would count as a
 * record without its fields.
 */
export const recordFields = new Set(fields.records)

/** Some back ends write an empty list for an amount or a number that is not there, and that would count as one. */
const isAmount = (name: string) =>
  ['discount', 'sales', 'stock'].includes(name) || (numberField.test(name) && !listFields.has(name) && !fields.numbersOrLists.includes(name))

/** Where null says something: that there is no answer, or that no coupon was chosen. */
const speakingNulls = new Set(fields.nulls)

/** What every record has that has a certain other field. Some back ends leave out what is empty. */
const beside = Object.entries(fields.beside).map(([mark, empty]) => [mark, Object.entries(empty)] as const)

/** Under these names stand people's pictures. */
const faces = ['avatar', 'user_avatar', 'initiator_avatar']

const read = (value: unknown, name: string, age: number): unknown => {
  if (value === null) return listFields.has(name) ? [] : value
  if (Array.isArray(value) && !value.length && (recordFields.has(name) || isAmount(name))) return null
  if (typeof value === 'object') return readFields(value, name, age)
  if (age && name === 'end_prepayment_time' && Number(value) > 0) return Math.max(0, Number(value) - age)
  if (typeof value === 'number' && textFields.has(name)) return String(value)
  return typeof value === 'string' && wholeNumber.test(value) && isNumeric(name) ? Number(value) : value
}

/**
 * Makes these fields what the records say that they are, wherever they stand in a reply; a list's values go by its name.
 * What is missing is not there afterwards, however it was written. Since a reply of some `age`, in seconds, sales have less time left.
 */
export function readFields<Reply>(reply: Reply, name = '', age = 0): Reply {
  if (Array.isArray(reply)) reply.forEach((value, index) => (reply[index] = value === null ? value : read(value, name, age)))
  else if (reply && typeof reply === 'object') {
    const record = reply as Record<string, unknown>
    for (const key in record) record[key] = read(record[key], key, age)
    for (const [mark, others] of beside) {
      if (!(mark in record)) continue
      for (const [key, empty] of others) record[key] ??= typeof empty === 'number' ? empty : Array.isArray(empty) ? [] : {}
    }
    // Many people have no picture of themselves. Whose options lack one may have it beside them.
    if (name !== 'options') for (const key of faces) if (key in record) record[key] ||= asset('/static/image/user-default-avatar.png')
    for (const key in record) if (record[key] === null && !speakingNulls.has(key)) delete record[key]
  }
  return reply
}
