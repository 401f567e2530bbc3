import { parseAddress } from '@/core/base/since-2021'
import { readAddress } from '@/core/screens/address'

const pages = ['/pages/order/clerk/clerk', '/pages/card/clerk/clerk']

/**
 * The page that a scanned write-off code leads to; undefined for codes of others, and for all other pages. `home` is the
 * mall's address; a code may name the host alone, which leads on to the mall.
 */
export function pageInCode(text: string, home: string) {
  const [code, mall] = [text, home].map(parseAddress)
  if (!code || code.origin !== mall?.origin || !['/', mall.pathname].includes(code.pathname)) return undefined
  const address = readAddress(code.hash)
  return pages.includes(address.route) ? address : undefined
}
