import { siteInfo } from '@/core/base/site'

declare const takes: unique symbol
declare const answers: unique symbol
declare const calledBy: unique symbol

export type Method = 'get' | 'post'

/** A back-end address that knows what it takes, what it answers and by which method it is called. */
export type Route<Data = unknown, Reply = unknown, By extends Method = any> = string & {
  readonly [takes]?: Data
  readonly [answers]?: Reply
  readonly [calledBy]?: (method: By) => void
}

/**
 * What of a record was on the screen of whoever changes it. When somebody else has changed that meanwhile, the back end
 * refuses and tells the news. A back end that does not know the field takes the change.
 */
export type Seen<Shown> = { seen?: Partial<Shown> }

/** What a change is answered with: the record as it is by now, or no more than success. `useLoad` takes either. */
export type Changed<Reply> = Partial<Reply> | null

/** A route that only reads, such as "goods/detail", as a full address. */
/* @__NO_SIDE_EFFECTS__ */
export function route<Data = unknown, Reply = unknown, By extends Method = 'get'>(text: string) {
  return `${siteInfo.apiroot}&r=${text}` as Route<Data, Reply, By>
}

const records = new Set<string>()

/**
 * A route that reads one record, such as "order/detail": an empty answer says that there is none. From any other that reads,
 * it is an empty list, or settings that nobody has made.
 *
 * It notes the route and counts as free of side effects all the same: the build drops the call only where nobody asks for that route.
 */
/* @__NO_SIDE_EFFECTS__ */
export function record<Data = unknown, Reply = unknown>(text: string) {
  records.add(text)
  return route<Data, Reply>(text)
}
export const isRecordRoute = (text: string) => records.has(text)

/** A route that changes something. */
/* @__NO_SIDE_EFFECTS__ */
export const post = route as <Data = unknown, Reply = unknown>(text: string) => Route<Data, Reply, 'post'>

/** The route text of an address, without what a caller appended; "" when it names none. */
export const routeText = (url: string) => /[?&]r=([^&#]*)/.exec(url)?.[1] ?? ''

/** Whether a call is for a merchant: by its name, so that the request layer needs no list of such routes. */
export const isMerchantRoute = (text: string) => text.startsWith('mch/')

/** Whether only the mall's administrators may make a call. */
export const isOwnerRoute = (text: string) => text.startsWith('app_admin/')
