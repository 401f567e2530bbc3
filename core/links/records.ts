import type { JumpLink, LinkParam, LinkRecord } from '@/core/records/link'

const addressFields = ['url', 'new_link_url', 'link_url', 'value', 'page_url'] as const

/**
 * Makes the one kind of link that buttons and the dispatcher take. `first` names the field that a place
 * prefers for the address; the others stand in when it is empty.
 */
export function jumpLink(record: LinkRecord | undefined, first: (typeof addressFields)[number] = 'url'): JumpLink {
  if (!record) return { url: '', params: [] }
  const { open_type, openType, params = [], number, appId, path, latitude, longitude, address, id, form } = record
  const field = [first, ...addressFields].find((name) => record[name])
  // Records carry titles and pictures too, which are none of the link's business.
  return { open_type: open_type || openType, url: field ? record[field] : '', params, number, appId, path, latitude, longitude, address, id, form }
}

/** What the link of a button does. Back ends leave that out, or write null or "", for one that opens a page. */
export const kindOf = ({ open_type }: Pick<JumpLink, 'open_type'>) => open_type || 'navigate'

/** The parameters as a list: older records write the text `""` for none. */
export const paramsOf = ({ params }: JumpLink): LinkParam[] => (Array.isArray(params) ? params : [])
