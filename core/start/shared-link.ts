import { HOME, sharedAddress } from '@/core/screens/address'
import { addressOfPage, learnPages, openPage, rewriteAddress, topPage } from '@/core/screens/stack'

/** Shared links lead through the home page. Whoever comes by one sees at once what it names; the home page waits below. */
export async function openSharedPage() {
  const home = topPage.value
  if (home?.route !== HOME || home.query.scene !== 'share') return
  const address = sharedAddress(home.query.params)
  if (!address) return
  // Neither "back" nor a reload may open the shared page a second time.
  delete home.query.scene
  delete home.query.params
  rewriteAddress(addressOfPage(home))
  await openOnTop(address)
}

/** Opens a page on top of the first one before anything is drawn. */
export async function openOnTop(address: string) {
  await learnPages().catch(() => {})
  openPage(address)
}
