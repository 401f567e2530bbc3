/** Typed and pasted numbers come with blanks, dashes and the country's code. */
export const phoneDigits = (text: string) => text.replace(/\D/g, '').replace(/^86(?=1\d{10}$)/, '')

/** What was pasted or filled in by the phone becomes the bare mobile number; anything else stays as typed. */
export const bareMobile = (text: string) => (/^1\d{10}$/.test(phoneDigits(text)) ? phoneDigits(text) : text)
