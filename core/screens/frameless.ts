export const SIGN_IN = '/pages/registered/sign'
export const REGISTER = '/pages/registered/index'

/** The sign-in and account pages and the web page stand outside the page frame: no tab bar, login modal or
 *  must-login rule applies to them, or a mall that requires sign-in could not be entered. */
export const isFrameless = (route: string) => route.startsWith('/pages/registered/') || route === '/pages/web/web'
