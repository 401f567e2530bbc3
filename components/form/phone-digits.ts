/** Typed and pasted numbers come with blanks, dashes and the country's code. */
export const phoneDigits = (text: string) => text.replace(/\D/g, '').replace(/^86(?=1\d{10}$)/, '')
