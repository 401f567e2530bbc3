import { $api } from '@/core/backend/api'
import type { officeRoutes } from '@/core/backend/api/office'
import type { Theme } from '@/core/records/mall'
import { isMerchantPage } from '@/core/screens/frameless'
import { usePage } from '@/core/screens/page'

/** Whose back office a screen belongs to. The mall's owner and each merchant see the same screens. */
export interface Office {
  isOwner: boolean
  /** Its colours; `themeStyle` hands them to whatever is drawn with the mall's elsewhere. */
  theme: Pick<Theme, 'color' | 'background' | 'border' | 'main_text'>
  /** The routes that both have, each under a group of its own. */
  api: ReturnType<typeof officeRoutes>
  /** The route of one of its pages, such as "order-detail". */
  page: (name: string) => string
}

const pagesIn = (folder: string) => (name: string) => `/${folder}/${name}/${name}`

const themeOf = (color: string) => ({ color, background: color, border: color, main_text: '#ffffff' })

const owner: Office = { isOwner: true, theme: themeOf('#446dfd'), api: $api.app_admin, page: pagesIn('pages/app_admin') }
const merchant: Office = { isOwner: false, theme: themeOf('#ff4544'), api: $api.mch, page: pagesIn('plugins/mch/mch') }

/** The back office that the page belongs to. */
export const useOffice = (): Office => (isMerchantPage(usePage()) ? merchant : owner)
