export type OpenType =
  | 'navigate'
  | 'redirect'
  | 'reLaunch'
  | 'back'
  | 'app_admin'
  | 'tel'
  | 'web'
  | 'app'
  | 'clear_cache'
  | 'map'
  | 'reload'
  | 'share'
  | 'video_number'
  | 'customer_service'

export interface LinkParam {
  key: string
  value: string | number
}

/** A link as buttons and blocks carry it. */
export interface JumpLink {
  open_type?: OpenType | '' | (string & {})
  url?: string
  /** Older records hold the text `""` for no parameters. */
  params?: LinkParam[] | string
  number?: string
  appId?: string
  path?: string
  latitude?: string | number
  longitude?: string | number
  address?: string
  id?: string | number
  /** Queue the tap's form id before dispatching. */
  form?: boolean
  e?: { detail?: { formId?: string } } | Event
}

/** A link as the back end stores it: where it leads stands under one of several names. */
export interface LinkRecord extends Omit<JumpLink, 'e'> {
  openType?: string
  new_link_url?: string
  link_url?: string
  value?: string
  page_url?: string
}
