/** Every back-end route, by group and name. Each page's code takes only the groups along that it names. */
export * as $api from './groups'

export type { Changed, Method, Route } from './route'
