import { ref } from 'vue'
import { openedWith } from '@/core/screens/open-with'
import type { Page } from '@/core/screens/page'

export interface Applicant {
  name: string
  mobile: string
}

/**
 * Who applies, as the distribution centre knows it. What that hands over may go out as it is. An address can come from anybody,
 * so what it says only fills in the form, which then shows; and one to which somebody comes back may be the last person's.
 */
export function useApplicant(page: Page) {
  const known = openedWith<Partial<Applicant>>(page)
  const { name = '', mobile = '' } = known ?? (page.isReopened ? {} : page.query)
  return { person: ref<Applicant>({ name, mobile }), isKnown: Boolean(known && name && mobile) }
}
