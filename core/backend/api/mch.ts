import { route, routeText } from './route'

/** Calls that act for a signed-in merchant; they carry the merchant's own token. */
export const mch = {
  setting: route<unknown, Record<string, any>>('mch/setting'),
}

const merchantRoutes = new Set(Object.values(mch).map(routeText))

export const isMerchantRoute = (text: string) => merchantRoutes.has(text)
