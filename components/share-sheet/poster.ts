import { toBase64 } from '@/core/screens/address'
import type { Page } from '@/core/screens/page'

/** Opens the page that draws an item's poster. It takes the two back-end routes in Base64. */
export const openPoster = (page: Page, posterConfig = '', posterGenerate = '') =>
  page.open('/pages/poster/goods', { poster_config: toBase64(posterConfig), poster_generate: toBase64(posterGenerate) })
