import { callPhone } from '@/core/device/call'
import { $jump } from '@/core/links/jump'
import type { MallSetting } from '@/core/records/mall'
import { buildAddress } from '@/core/screens/address'

/** The ways to reach the shop: a call, a web page, the customer-service link. */
export type Contact = 'contact_tel' | 'contact_web' | 'contact_qy'

export const contactText = (contact: Contact) => (contact === 'contact_tel' ? '联系电话' : '客服')

/** What each leads to. Where the mall has left that empty, it offers no such way. */
const ends = { contact_tel: 'contact_tel', contact_web: 'web_service_url', contact_qy: 'contact_customer' } as const
const isOffered = (contact: Contact, setting: Partial<MallSetting>) => {
  const end = setting[ends[contact]]
  return typeof end === 'object' ? Object.values(end).some(Boolean) : Boolean(end)
}

/** The buttons of goods whose price is on request: the phone first, then the service. */
export function contactsOf(setting: Partial<MallSetting>): Contact[] {
  const { new_good_negotiable = [], contact_type } = setting
  const contacts: Contact[] = []
  if (new_good_negotiable.includes('contact_tel')) contacts.push('contact_tel')
  if (new_good_negotiable.includes('contact') && (contact_type === 'contact_web' || contact_type === 'contact_qy')) contacts.push(contact_type)
  return contacts.filter((contact) => isOffered(contact, setting))
}

const services: Record<string, Contact> = { 2: 'contact_web', 3: 'contact_tel', 4: 'contact_qy' }
/** The one service entry of the bottom bar, if the mall has any. */
export function serviceOf(setting: Partial<MallSetting>): Contact | undefined {
  const service = services[String(setting.show_contact_type)]
  return service && isOffered(service, setting) ? service : undefined
}

export function openContact(contact: Contact, { contact_tel, web_service_url, contact_customer }: Partial<MallSetting>) {
  if (contact === 'contact_tel') return callPhone(contact_tel)
  if (contact === 'contact_web')
    return web_service_url ? $jump({ open_type: 'web', url: buildAddress('/pages/web/web', { url: web_service_url }) }) : undefined
  if (!contact_customer) return
  const { url, enterprise_id, id } = contact_customer
  $jump({ open_type: 'customer_service', params: [{ key: 'url', value: url }, { key: 'enterprise_id', value: enterprise_id }], id })
}
