import { siteInfo } from '@/core/base/site'

declare const takes: unique symbol
declare const answers: unique symbol

/** A back-end address that knows what it takes and what it answers. */
export type Route<Data = unknown, Reply = unknown> = string & {
  readonly [takes]?: Data
  readonly [answers]?: Reply
}

/** A back-end route such as "goods/detail" as a full address. */
export const route = <Data = unknown, Reply = unknown>(text: string) =>
  `${siteInfo.apiroot}&r=${text}` as Route<Data, Reply>

/** The route text of an address, without what a caller appended; "" when it names none. */
export const routeText = (url: string) => /[?&]r=([^&#]*)/.exec(url)?.[1] ?? ''
