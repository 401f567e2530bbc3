import { ref } from 'vue'
import type { Page } from '@/core/screens/page'
import { openedWith } from '@/core/store/open-with'

export interface Applicant {
  name: string
  mobile: string
}

/**
 * Who applies. What the distribution centre hands over is certain (`isKnown`), and may be sent without a form. What an address
 * says can come from anybody, so it only fills in the form. Where somebody comes back to the address, it may name the person who
 * was here before, and counts for nothing.
 */
export function useApplicant(page: Page) {
  const known = openedWith<Partial<Applicant>>(page)
  const { name = '', mobile = '' } = known ?? (page.isReopened ? {} : page.query)
  return { person: ref<Applicant>({ name, mobile }), isKnown: Boolean(known && name && mobile) }
}
