import { ref } from 'vue'
import type { Page } from '@/core/screens/page'

export interface Applicant {
  name: string
  mobile: string
}

/**
 * Who applies, as the distribution centre knows it. What it lends may go out as it is. An address can come from anybody, so
 * what that says only fills in the form, which then shows.
 */
export function useApplicant(page: Page) {
  const { name = '', mobile = '' } = page.offered<Partial<Applicant>>('applicant') ?? {}
  const isKnown = Boolean(name && mobile)
  const person = ref<Applicant>(isKnown ? { name, mobile } : { name: page.query.name ?? '', mobile: page.query.mobile ?? '' })
  return { person, isKnown }
}
