/** A picture's address as a CSS value; an address that somebody configured can't break out of it. */
export function cssUrl(address: string | undefined): string {
  if (!address) return 'none'
  return `url("${address.replace(/["\\\n\r\f]/g, encodeURIComponent)}")`
}
