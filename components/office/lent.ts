import { $utils } from '@/core/base/utils'
import { onLoad, usePage } from '@/core/screens/page'

/**
 * Copies of the records that the opener lends, for a page that hands back what became of them, or nothing. Loaded
 * anew without its opener, the page has nothing to work on and goes back.
 */
export function useLent<Records extends Record<string, unknown>>(...names: (keyof Records & string)[]): Records | undefined {
  const page = usePage()
  const lent = Object.fromEntries(names.map((name) => [name, $utils.deepClone(page.offered(name))])) as Records
  if (lent[names[0]!] !== undefined) return lent
  onLoad(() => page.back())
  return undefined
}
