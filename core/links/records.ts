import type { JumpLink, LinkParam, LinkRecord } from '@/core/records/link'

const addressFields = ['url', 'new_link_url', 'link_url', 'value', 'page_url'] as const

/**
 * Makes the one kind of link that buttons and the dispatcher take. `first` names the field that a place
 * prefers for the address; the others stand in when it is empty.
 */
export function jumpLink(record: LinkRecord | null | undefined, first: (typeof addressFields)[number] = 'url'): JumpLink {
  if (!record) return { url: '', params: [] }
  const { openType, new_link_url: _new, link_url: _link, value: _value, page_url: _page, ...link } = record
  const field = [first, ...addressFields].find((name) => record[name])
  return {
    ...link,
    open_type: record.open_type || openType,
    url: field ? record[field] : '',
    params: record.params ?? [],
  }
}

/** The parameters as a list: older records write the text `""` for none. */
export const paramsOf = ({ params }: JumpLink): LinkParam[] => (Array.isArray(params) ? params : [])

/** Only these lead out of the mall; "javascript:" and the like lead nowhere. */
export const isOutside = (address: unknown) => /^https?:\/\//i.test(String(address))
