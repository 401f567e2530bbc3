import type { OpenPage } from './stack'

export const SIGN_IN = '/pages/registered/sign'
export const REGISTER = '/pages/registered/index'
export const MERCHANT_SIGN_IN = '/plugins/mch/mch/login/login'
/** The notice that the mall is closed. */
export const DISABLED = '/pages/disabled/disabled'

/** The sign-in and account pages and the web page stand outside the page frame: no tab bar, login modal or
 *  must-login rule applies to them, or a mall that requires sign-in could not be entered. */
export const isFrameless = (route: string) => route.startsWith('/pages/registered/') || route === '/pages/web/web'

/** A large picture, a map or the scanner lies over the page that has opened it, and belongs to whoever that belongs to. */
export const isFramePage = (route: string) => !/^\/(pages|plugins)\//.test(route)

/** Pages that the mall's owner and the merchants share. A merchant's shop stands in the query. */
const sharedByOffices = /^\/pages\/(share\/cash|goods-edit)\//

/** A merchant's back office has a sign-in of its own; who shops on the same phone does not matter there. */
export const isMerchantPage = ({ route, query }: Pick<OpenPage, 'route' | 'query'>) =>
  route.startsWith('/plugins/mch/mch/') || (sharedByOffices.test(route) && Number(query.mch_id) > 0)
