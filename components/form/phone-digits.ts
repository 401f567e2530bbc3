/** Typed and pasted numbers come with blanks, dashes and the country's code. */
export const phoneDigits = (text: string) => text.replace(/\D/g, '').replace(/^86(?=1\d{10}$)/, '')

/** Whether somebody can be called so: a mobile number has eleven digits, those of landlines differ from town to town. */
export const isPhone = (text: string) => /^(1\d{10}|[02-9]\d{6,11})$/.test(phoneDigits(text))

/** What was pasted or filled in by the phone becomes the bare mobile number; anything else stays as typed. */
export const bareMobile = (text: string) => (/^1\d{10}$/.test(phoneDigits(text)) ? phoneDigits(text) : text)

/** What is searched for, or an account's name: a mobile number as phones copy it, with blanks or dashes, finds somebody as the bare one does. */
export const searchWords = (words: string) => (/^\d+$|\p{L}/u.test(words) ? words : bareMobile(words))
